#include "assets/assetservices.h"
#include "container/containerprotocolmessagehandler.h"
#include "game/gameactionrouter.h"
#include "gamewindow/depot/stashdialogcontroller.h"
#include "gamewindow/dialogwindow.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "played/playedgame.h"

using namespace velmo;
using namespace velmo::gamewindow;
using namespace velmo::input;

namespace {

/// One of the dialogs that open with what the server sends.
struct TAskingDialog {
    std::unique_ptr<TRefreshedDialog> dialog;
    /// The player wants something that the server answers.
    std::function<void()> ask;
    std::function<void()> answer;
};

struct LateAnswers : DialogWindow {
    LateAnswers() { game.enterWorld(); }

    void publish(const std::shared_ptr<IGameAction>& action)
    {
        game.session->getGameActionRouter()->handleGameAction(action);
    }
    std::function<void()> publisherOf(std::shared_ptr<IGameAction> action)
    {
        return [this, action] { publish(action); };
    }

    template <typename TDialog, typename... TArguments>
    std::unique_ptr<TDialog> make(TArguments&&... arguments)
    {
        auto dialog = std::make_unique<TDialog>(std::forward<TArguments>(arguments)...);
        dialog->setGameSession(game.session);
        return dialog;
    }

    TAskingDialog stash()
    {
        const auto& assets = TPlayedGame::assets();
        const auto handler = game.session->getContainerProtocolMessageHandler();
        return {make<TStashDialogController>(nullptr, assets.appearancesManager, assets.traderStorage, options,
                                             view.engine(), window.root()),
                publisherOf(makeGameAction<TGameActionStashRetrieve>(quint16(100), 1u, 0)),
                [=] { emit handler->requestShowOrRefreshStashDialog(); }};
    }

    TPlayedGame game{options};
};

}

TEST_F(LateAnswers, OpenNothingThatThePlayerHasClosed)
{
    const std::pair<const char*, TAskingDialog (LateAnswers::*)()> cases[] = {
        {"stash", &LateAnswers::stash},
    };
    const std::shared_ptr<IGameAction> otherWaysToOpen[] = {
        makeGameAction<TGameActionUse>(std::make_shared<TLocationInventoryGameActionContext>(quint8(3)),
                                       std::make_shared<TObjectApperanceTypeGameActionContext>(100)),
        makeGameAction<TGameActionSendChatMessageToNpc>("trade", "Aldric", 42)};
    for (const auto& [name, make] : cases) {
        SCOPED_TRACE(name);
        const auto& [dialog, ask, answer] = (this->*make)();
        answer();
        EXPECT_TRUE(dialog->isShown()) << "opened by the server";
        ask();
        dialog->close();
        answer();
        EXPECT_FALSE(dialog->isShown());
        answer();
        EXPECT_TRUE(dialog->isShown()) << "opened by the server once more";

        for (const auto& otherWay : otherWaysToOpen) {
            ask();
            dialog->close();
            publish(otherWay);
            answer();
            EXPECT_TRUE(dialog->isShown()) << "the first answer has never come, and something else has opened it";
        }
    }
}

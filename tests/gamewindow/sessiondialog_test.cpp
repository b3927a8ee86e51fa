#include "dialogwindow.h"
#include "game/servermodaldialogprotocolmessagehandler.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"
#include "testsession.h"

using namespace velmo::gamewindow;
using velmo::game::TServerModalDialogData;
using velmo::game::TServerModalDialogProtocolMessageHandler;

namespace {

/// Shows the title of whatever the server asks.
class TFollowingDialog : public TSessionDialog<TMessageDialogController> {
public:
    using TSessionDialog::TSessionDialog;

    void showTitle(const TServerModalDialogData& data)
    {
        if (data.title.isEmpty())
            throw std::runtime_error("A question without a title.");
        showMessage(data.title, "?", createOkMessageDialogButtons());
    }

    bool stays = false;

private:
    void onGameSessionChanged() override
    {
        if (gameSession)
            follow(gameSession->getServerModalDialogProtocolMessageHandler(),
                   &TServerModalDialogProtocolMessageHandler::openModalDialog, this, &TFollowingDialog::showTitle);
    }
    bool outlastsSession() const override { return stays; }
};

class SessionDialog : public DialogWindow {
protected:
    static std::shared_ptr<TTestSession> createSession()
    {
        const auto session = std::make_shared<TTestSession>();
        session->serverModalDialogProtocolMessageHandler = std::make_shared<TServerModalDialogProtocolMessageHandler>();
        return session;
    }
    static void ask(const TTestSession& session, const QString& title)
    {
        TServerModalDialogData question;
        question.title = title;
        emit session.serverModalDialogProtocolMessageHandler->openModalDialog(question);
    }

    TFollowingDialog dialog{view.engine(), window.root()};
};

}

TEST_F(SessionDialog, HearsOnlyTheSessionThatIsPlayed)
{
    const auto old = createSession();
    dialog.setGameSession(old);
    ask(*old, {});
    EXPECT_FALSE(dialog.isShown());
    ask(*old, "Old");
    EXPECT_TRUE(dialog.isShown());

    const auto next = createSession();
    dialog.setGameSession(next);
    EXPECT_FALSE(dialog.isShown());
    ask(*old, "Late");
    EXPECT_FALSE(dialog.isShown());
    ask(*next, "New");
    EXPECT_TRUE(dialog.isShown());

    dialog.stays = true;
    dialog.setGameSession(nullptr);
    EXPECT_TRUE(dialog.isShown());
    dialog.setGameSession(next);
    EXPECT_FALSE(dialog.isShown());
    EXPECT_EQ(old.use_count(), 1);
}

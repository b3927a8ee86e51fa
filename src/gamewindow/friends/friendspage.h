#pragma once

#include "friends/friendsprotocolmessagehandler.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/idialogtabpage.h"
#include "gamewindow/loadingtext.h"
#include "input/gameaction.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::gamewindow {

/// What the pages of the friend system have in common: the session's storages, and the way to the server.
class TFriendsPage : public IDialogTabPage {
    Q_OBJECT
    Q_PROPERTY(bool showLoadingComponent READ isLoading NOTIFY showLoadingComponentChanged)
    Q_PROPERTY(QString loadingText READ getLoadingText NOTIFY showLoadingComponentChanged)

public:
    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void hideDialogTab() override;

    virtual bool isLoading() const { return answers.isLastOnTheWay(); }
    virtual QString getLoadingText() const { return loadingText(answers); }

signals:
    void showLoadingComponentChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

protected:
    using THandler = friends::TFriendsProtocolMessageHandler;

    /// The request is forgotten when the session ends before the player has chosen.
    template <typename TRequest>
    TContextMenuEntryItem* addMenuEntry(const QString& text, TRequest request)
    {
        TContextMenuEntryItem* const entry = TContextMenuController::instance->addEntry(text);
        connect(entry, &TContextMenuEntryItem::triggered, this, [this, asked = std::weak_ptr(handler), request] {
            if (handler && handler == asked.lock())
                request(*handler);
        });
        return entry;
    }
    /// False without a session, or when there is no menu.
    bool beginMenu() const;

    // For pages that show what the server knows

    /// Call it once the page is shown. It requests.
    void beginLoading();
    virtual void request() {}
    /// Call it whenever the server has told what was requested.
    void endLoading();
    /// Call it after each change that the player makes.
    void awaitChange() { changes.ask(); }

    // Empty without a session.
    std::shared_ptr<game::IGameSession> gameSession;
    std::shared_ptr<friends::TFriendsStorage> storage;
    std::shared_ptr<THandler> handler;
    /// Only while the page is shown.
    shared::TQtConnectionManager connections;
    shared::TAwaitedAnswers<> answers{[this] { emit showLoadingComponentChanged(); }};

private:
    shared::TShownChanges changes{[this] { request(); }};
};

}

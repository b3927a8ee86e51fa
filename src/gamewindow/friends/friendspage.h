#pragma once

#include "friends/friendsprotocolmessagehandler.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/idialogtabpage.h"
#include "input/gameaction.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::gamewindow {

/// What the pages of the friend system have in common: the session's storages, and the way to the server.
class TFriendsPage : public IDialogTabPage {
    Q_OBJECT
    /// The server was asked for what the page lists, and hasn't answered yet.
    Q_PROPERTY(bool isLoading MEMBER isLoading NOTIFY isLoadingChanged)

public:
    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void hideDialogTab() override { connections.disconnectAll(); }

signals:
    void isLoadingChanged();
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

    /// For a shown page.
    void beginLoading();
    void endLoading();

    // Empty without a session.
    std::shared_ptr<friends::TFriendsStorage> storage;
    std::shared_ptr<THandler> handler;
    /// Only while the page is shown.
    shared::TQtConnectionManager connections;

private:
    bool isLoading = false;
};

}

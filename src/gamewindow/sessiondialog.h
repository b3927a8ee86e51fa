#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "shared/qtconnectionmanager.h"

#include <memory>

namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

/// Makes a dialog belong to the session: it closes with it, or at the latest when another one begins, and hears nothing
/// more of the old one. A derived class says in onGameSessionChanged what it hears of the new one; questions of its own
/// it closes in close(). TDialog is the dialog that it extends.
template <typename TDialog = TDialogControllerBase>
class TSessionDialog : public TDialog {
public:
    using TDialog::TDialog;

    /// May be empty.
    void setGameSession(std::shared_ptr<game::IGameSession> session)
    {
        const bool stays = !session && outlastsSession();
        if (!stays && !this->closeAndSurvive())
            return;
        sessionConnections.disconnectAll();
        gameSession = std::move(session);
        onGameSessionChanged();
    }

protected:
    /// gameSession is new or empty. Forget here what the old one has told, and follow the new one.
    virtual void onGameSessionChanged() {}
    /// Keeps an open dialog until the next session.
    virtual bool outlastsSession() const { return false; }

    /// Connects until the session changes; see TQtConnectionManager::follow.
    template <typename... TArguments>
    void follow(const TArguments&... senderSignalReceiverSlot)
    {
        sessionConnections.follow(senderSignalReceiverSlot...);
    }

    std::shared_ptr<game::IGameSession> gameSession;
    shared::TQtConnectionManager sessionConnections;
};

}

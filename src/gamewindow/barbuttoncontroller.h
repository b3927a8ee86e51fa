#pragma once

#include "input/gameaction.h"

namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

/// A button of the button bar that its feature drives: it can call the player to something new, and decides what a
/// click does. Hand it to TButtonBarController's addButton, or that of the store to setStoreButton.
class TBarButtonController : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool highlighted READ isHighlighted NOTIFY changed)

public:
    virtual bool isHighlighted() const = 0;
    virtual void click() = 0;
    /// May be empty.
    virtual void connectToGameSession(const std::shared_ptr<game::IGameSession>& session) = 0;

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void changed();
};

}

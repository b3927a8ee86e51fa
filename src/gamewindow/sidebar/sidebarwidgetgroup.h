#pragma once

#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"

#include <vector>

namespace velmo::gamewindow {

/// Owns the widgets of a kind of which several can be open, such as containers. It opens, places and closes them
/// itself; TSidebarWidgetsManager hands it the session, the game actions and the frames, and saves where they stand.
class TSidebarWidgetGroup : public QObject {
    Q_OBJECT

public:
    struct TOpenWidget {
        EWidgetType type;
        /// Tells it from the others of its type, and comes back in the game action that restores it.
        int instance;
        TSidebarWidgetControllerBase* widget;
    };

    /// The widgets of the last session go, without saving their options. May be empty.
    virtual void setGameSession(std::shared_ptr<game::IGameSession> session) = 0;
    virtual void handleGameAction(const std::shared_ptr<input::IGameAction>& action) = 0;
    /// Once for each frame.
    virtual void triggerUpdate() = 0;

    /// Whether the player opens and closes one of this type with TGameActionToggleWidget.
    virtual bool canToggle(EWidgetType) const { return false; }
    virtual std::vector<TOpenWidget> openWidgets() const = 0;
    /// A stored layout is about to be built: no widget may stay in a sidebar.
    virtual void beginRestore() = 0;
    virtual void endRestore() {}

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    /// For the buttons that show whether a widget is open.
    void widgetVisible(velmo::shared::EWidgetType type);
    void widgetHidden(velmo::shared::EWidgetType type);
    /// The layout is to be saved.
    void widgetRemoved();
};

}

#pragma once

#include "gamewindow/sidebar/sidebarwidgetgroup.h"

#include <functional>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class TPremiumTimeStorage;
}
namespace velmo::input {
class TMouseInputToGameActionMapper;
}
namespace velmo::keyboard {
class TEventFilterManager;
}

namespace velmo::gamewindow {

class TSidebarManager;

/// What the client has for widgets, whatever the session.
struct TWidgetServices {
    QQmlEngine* engine = nullptr;
    QQuickItem* gameWindowItem = nullptr;
    std::shared_ptr<TSidebarManager> sidebarManager = nullptr;
    std::shared_ptr<config::TClientOptions> clientOptions = nullptr;
    std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper = nullptr;
    std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager = nullptr;
    std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage = nullptr;
    /// What the dialogs of widgets cover.
    QQuickItem* dialogParent = nullptr;
};

using TCreateWidget = std::function<std::unique_ptr<TSidebarWidgetControllerBase>(const TWidgetServices&)>;

/// A widget that the player opens and closes, and that a layout remembers. There is at most one of each type.
struct TToggledWidgetKind {
    EWidgetType type;
    TCreateWidget create;
    bool closesWhenPremiumEnds = false;
    /// Doesn't open on other worlds.
    bool isForTournamentWorlds = false;
};

/// What a session says about one of the widgets that the server opens.
class TWidgetRequests : public QObject {
    Q_OBJECT

signals:
    void open();
    void close();
};

/// A widget that the server opens, and that no layout remembers.
struct TRequestedWidgetKind {
    TCreateWidget create;
    /// Connects the signals of the session's handler to those of the requests.
    std::function<void(const game::IGameSession&, TWidgetRequests*)> listen;
    /// Otherwise a request for a widget that is open is ignored.
    bool isReplacedByNewRequest = false;
    bool savesOptionsWhenClosed = false;
};

/// All that TSidebarWidgetsManager can open. For a type without a row, nothing opens.
struct TWidgetCatalog {
    std::vector<TToggledWidgetKind> toggled = {};
    std::vector<TRequestedWidgetKind> requested = {};
    std::vector<std::function<std::unique_ptr<TSidebarWidgetGroup>(const TWidgetServices&)>> groups = {};
};

/// The client's own.
TWidgetCatalog makeWidgetCatalog();

}

#pragma once

#include "gamewindow/widgets/widgetcatalog.h"

#include <map>

namespace velmo::config {
class TCharacterConfigurationManager;
struct TSidebarWidgetsManagerOptions;
}

namespace velmo::gamewindow {

class TWidgetSlot;

/// Opens and closes the movable widgets that the catalog knows, and keeps the layout of each character: how many
/// sidebars there are and which widget stands where. TSidebarManager does the placing.
class TSidebarWidgetsManager : public QObject {
    Q_OBJECT

public:
    explicit TSidebarWidgetsManager(TWidgetServices services, TWidgetCatalog catalog = makeWidgetCatalog());
    ~TSidebarWidgetsManager() override;

    /// Closes all widgets and leaves one sidebar; the layout follows when the character's files have been read.
    void setGameSession(std::shared_ptr<game::IGameSession> session);
    /// Toggles widgets, and hands every action to the open ones and to the groups.
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);
    /// Once for each frame.
    void triggerUpdate();

    /// Whether a widget of this type exists that the player opens and closes.
    bool canToggle(EWidgetType type) const;
    void toggleWidget(EWidgetType type, TSidebarID targetSidebar = shared::AnySidebar);
    /// Null while it is closed, and for the widgets of a TSidebarWidgetGroup.
    TSidebarWidgetControllerBase* findWidget(EWidgetType type) const;

    void saveCurrentOpenWidgets();
    /// Layout and sizes are stored a moment after they change. This doesn't wait, for a session that ends.
    void savePendingChanges();
    /// The widgets are opened by game actions, which have to come back to handleGameAction at once. A window that is
    /// too narrow for the stored sidebars gets only the first.
    void restoreSidebarConfigurationFromOptions();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void widgetVisible(velmo::shared::EWidgetType type);
    void widgetHidden(velmo::shared::EWidgetType type);

private:
    using TLayout = config::TSidebarWidgetsManagerOptions;

    struct TToggledWidget {
        TToggledWidgetKind kind;
        TWidgetSlot* slot;
    };
    struct TRequestedWidget {
        TRequestedWidgetKind kind;
        TWidgetSlot* slot;
        /// Of the current session.
        std::unique_ptr<TWidgetRequests> requests = nullptr;
    };

    TWidgetSlot* addSlot(TCreateWidget create);
    void addGroup(std::unique_ptr<TSidebarWidgetGroup> group);
    void listenToRequests(TRequestedWidget& widget);
    void tellWidgets(void (TSidebarWidgetControllerBase::*what)(EWidgetType), EWidgetType type);
    void closeWidget(EWidgetType type, bool saveOptions);
    void closeToggledWidgets();
    void closePremiumWidgets();
    bool isForOtherWorlds(const TToggledWidgetKind& kind) const;
    TLayout collectOpenWidgets() const;
    void openSidebarsFor(const TLayout& layout);

    const TWidgetServices services;
    std::shared_ptr<game::IGameSession> gameSession;
    /// Empty without a session.
    std::shared_ptr<config::TCharacterConfigurationManager> configuration;
    shared::TQtConnectionManager sessionConnections;
    bool restoringConfiguration = false;

    std::vector<std::unique_ptr<TWidgetSlot>> widgetSlots;
    std::map<EWidgetType, TToggledWidget> toggledWidgets;
    std::vector<TRequestedWidget> requestedWidgets;
    std::vector<std::unique_ptr<TSidebarWidgetGroup>> groups;
};

}

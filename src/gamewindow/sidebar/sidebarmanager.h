#pragma once

#include "shared/sidebartypes.h"

#include <map>
#include <memory>
#include <QPointer>
#include <QQuickItem>
#include <QTimer>
#include <vector>

class QQmlEngine;

namespace velmo::gamewindow {

using shared::TSidebarID;

class TSidebarController;
class TSidebarPanelControllerBase;
class TSidebarWidgetControllerBase;

enum class ESidebarSide { Right, Left };

/// The sidebars on both sides of the map. It opens and closes them and puts panels and widgets into them, but owns
/// neither: TSidebarPanelsManager and TSidebarWidgetsManager do, and save the arrangement when they hear of a change.
class TSidebarManager : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool canOpenSidebar READ canOpenSidebar NOTIFY sidebarMangerOptionsChanged FINAL)
    Q_PROPERTY(bool canCloseRightSidebar READ canCloseRightSidebar NOTIFY sidebarMangerOptionsChanged FINAL)
    Q_PROPERTY(bool canCloseLeftSidebar READ canCloseLeftSidebar NOTIFY sidebarMangerOptionsChanged FINAL)

public:
    static constexpr int SidebarWidth = 176;

    /// Opens the first right-hand sidebar, which always stays. The placeholders take the sidebars of their side, the
    /// manager items are the buttons that add and remove them.
    TSidebarManager(QQmlEngine* engine, QQuickItem* rightPlaceholder, QQuickItem* rightManagerItem,
                    QQuickItem* leftPlaceholder, QQuickItem* leftManagerItem);
    ~TSidebarManager() override;

    QQmlEngine* qmlEngine() const { return engine; }

    int numberOfSidebars(ESidebarSide side) const;
    /// The count is cut to what the side can have.
    void setNumberOfSidebars(ESidebarSide side, int count);
    /// The right-hand ones first.
    std::vector<TSidebarID> sidebarIds() const;
    bool isValidSidebarId(TSidebarID id) const { return sidebars.contains(id); }

    // The position is "left" or "right".
    Q_INVOKABLE void openAdditionalSidebar(const QString& position);
    Q_INVOKABLE void closeSidebarClosestToGamewindow(const QString& position);
    bool canOpenSidebar() const { return unusedWidth >= SidebarWidth; }
    bool canCloseRightSidebar() const { return numberOfSidebars(ESidebarSide::Right) > 1; }
    bool canCloseLeftSidebar() const { return numberOfSidebars(ESidebarSide::Left) > 0; }

    // A widget goes below the others, and leaves the place that it had.
    /// Into the default sidebar when that one is not open.
    void addWidget(TSidebarID id, TSidebarWidgetControllerBase* widget);
    /// Into the first sidebar with enough room, else into one beside the map.
    void addWidgetToDefaultSidebar(TSidebarWidgetControllerBase* widget);
    /// False when that sidebar is not open.
    bool addWidgetToSidebar(TSidebarID id, TSidebarWidgetControllerBase* widget);
    void removeWidget(TSidebarWidgetControllerBase* widget);

    void addPanel(TSidebarPanelControllerBase* panel);
    /// Moves the panel below the others.
    void renumberPanel(TSidebarPanelControllerBase* panel);

    /// The width that the map could give away, in pixels.
    void onUnusedWidthChanged(int width);
    void enqueuePanelConfigurationChangedToBeEmitted() { panelConfigurationTimer.start(); }
    void enqueueWidgetConfigurationChangedToBeEmitted() { widgetConfigurationTimer.start(); }

signals:
    void sidebarMangerOptionsChanged();
    /// Of both sides together.
    void numberOfSidebarsChanged(size_t number);
    // Once, shortly after the last of several changes.
    void panelConfigurationChanged();
    void widgetConfigurationChanged();

private:
    /// Of the sidebar nearest the map.
    TSidebarID innermostId(ESidebarSide side) const;
    void onWidgetWantsToMoveToSidebar(TSidebarID target, TSidebarWidgetControllerBase* widget);
    void onWidgetDragChanged(TSidebarID start, bool isDragging);
    void setControllerOfButtons(QObject* controller);

    QQmlEngine* const engine;
    const QPointer<QQuickItem> rightPlaceholder;
    const QPointer<QQuickItem> rightManagerItem;
    const QPointer<QQuickItem> leftPlaceholder;
    const QPointer<QQuickItem> leftManagerItem;
    QTimer panelConfigurationTimer;
    QTimer widgetConfigurationTimer;
    std::map<TSidebarID, std::unique_ptr<TSidebarController>> sidebars;
    int unusedWidth = 0;
};

}

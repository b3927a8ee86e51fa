#include "gamewindow/sidebar/sidebarmanager.h"

#include "gamewindow/sidebar/sidebarcontroller.h"
#include "gamewindow/sidebar/sidebarpanelcontrollerbase.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"

#include <algorithm>
#include <utility>

namespace velmo::gamewindow {

using shared::FirstLeftSidebar;
using shared::FirstRightSidebar;

namespace {

constexpr int ConfigurationSettleMilliseconds = 100;

ESidebarSide sideOf(const QString& position)
{
    return position == QLatin1String("left") ? ESidebarSide::Left : ESidebarSide::Right;
}

}

TSidebarManager::TSidebarManager(QQmlEngine* engine, QQuickItem* rightPlaceholder, QQuickItem* rightManagerItem,
                                 QQuickItem* leftPlaceholder, QQuickItem* leftManagerItem)
    : engine(engine)
    , rightPlaceholder(rightPlaceholder)
    , rightManagerItem(rightManagerItem)
    , leftPlaceholder(leftPlaceholder)
    , leftManagerItem(leftManagerItem)
{
    for (QTimer* timer : {&panelConfigurationTimer, &widgetConfigurationTimer}) {
        timer->setSingleShot(true);
        timer->setInterval(ConfigurationSettleMilliseconds);
    }
    connect(&panelConfigurationTimer, &QTimer::timeout, this, &TSidebarManager::panelConfigurationChanged);
    connect(&widgetConfigurationTimer, &QTimer::timeout, this, &TSidebarManager::widgetConfigurationChanged);
    setNumberOfSidebars(ESidebarSide::Right, 1);
    setControllerOfButtons(this);
}

TSidebarManager::~TSidebarManager()
{
    setControllerOfButtons(nullptr);
    // Who hears that a sidebar closes finds none that is half gone.
    std::exchange(sidebars, {});
}

void TSidebarManager::setControllerOfButtons(QObject* controller)
{
    for (QQuickItem* buttons : {rightManagerItem.data(), leftManagerItem.data()}) {
        if (buttons)
            buttons->setProperty("controller", QVariant::fromValue(controller));
    }
}

int TSidebarManager::numberOfSidebars(ESidebarSide side) const
{
    const auto firstLeft = sidebars.lower_bound(FirstLeftSidebar);
    return int(side == ESidebarSide::Left ? std::distance(firstLeft, sidebars.end())
                                          : std::distance(sidebars.begin(), firstLeft));
}

TSidebarID TSidebarManager::innermostId(ESidebarSide side) const
{
    return TSidebarID((side == ESidebarSide::Left ? FirstLeftSidebar : FirstRightSidebar) + numberOfSidebars(side) - 1);
}

void TSidebarManager::setNumberOfSidebars(ESidebarSide side, int count)
{
    const bool isLeft = side == ESidebarSide::Left;
    count = isLeft ? std::clamp(count, 0, shared::NoSidebar - FirstLeftSidebar)
                   : std::clamp(count, 1, FirstLeftSidebar - FirstRightSidebar);
    if (count == numberOfSidebars(side))
        return;

    while (numberOfSidebars(side) < count) {
        const TSidebarID id = innermostId(side) + 1;
        sidebars[id] = std::make_unique<TSidebarController>(id, engine, isLeft ? leftPlaceholder : rightPlaceholder);
    }
    // Out of the list first: its widgets are closed while it goes.
    while (numberOfSidebars(side) > count)
        sidebars.extract(innermostId(side));

    enqueueWidgetConfigurationChangedToBeEmitted();
    emit numberOfSidebarsChanged(sidebars.size());
    emit sidebarMangerOptionsChanged();
}

std::vector<TSidebarID> TSidebarManager::sidebarIds() const
{
    std::vector<TSidebarID> ids;
    for (const auto& [id, sidebar] : sidebars)
        ids.push_back(id);
    return ids;
}

void TSidebarManager::openAdditionalSidebar(const QString& position)
{
    setNumberOfSidebars(sideOf(position), numberOfSidebars(sideOf(position)) + 1);
}

void TSidebarManager::closeSidebarClosestToGamewindow(const QString& position)
{
    setNumberOfSidebars(sideOf(position), numberOfSidebars(sideOf(position)) - 1);
}

void TSidebarManager::onUnusedWidthChanged(int width)
{
    if (std::exchange(unusedWidth, width) != width)
        emit sidebarMangerOptionsChanged();
}

void TSidebarManager::addWidget(TSidebarID id, TSidebarWidgetControllerBase* widget)
{
    if (!addWidgetToSidebar(id, widget))
        addWidgetToDefaultSidebar(widget);
}

void TSidebarManager::addWidgetToDefaultSidebar(TSidebarWidgetControllerBase* widget)
{
    removeWidget(widget);
    const int needed = widget->initialHeight();
    const auto roomy = std::ranges::find_if(
        sidebars, [needed](const auto& entry) { return entry.second->remainingHeight() >= needed; });
    const TSidebarID besideMap = innermostId(canCloseLeftSidebar() ? ESidebarSide::Left : ESidebarSide::Right);
    addWidgetToSidebar(roomy != sidebars.end() ? roomy->first : besideMap, widget);
    // Below the edge of a full sidebar, it would seem not to have opened.
    if (QQuickItem* item = widget->widgetQuickItem())
        QMetaObject::invokeMethod(item, "reveal");
}

bool TSidebarManager::addWidgetToSidebar(TSidebarID id, TSidebarWidgetControllerBase* widget)
{
    if (!isValidSidebarId(id))
        return false;

    using TWidget = TSidebarWidgetControllerBase;
    connect(widget, &TWidget::widgetWantsToMoveToSidebar, this, &TSidebarManager::onWidgetWantsToMoveToSidebar,
            Qt::UniqueConnection);
    connect(widget, &TWidget::widgetDragChanged, this, &TSidebarManager::onWidgetDragChanged, Qt::UniqueConnection);
    connect(widget, &TWidget::positionInSidebarChanged, this,
            &TSidebarManager::enqueueWidgetConfigurationChangedToBeEmitted, Qt::UniqueConnection);
    removeWidget(widget);
    sidebars.at(id)->addWidget(widget);
    enqueueWidgetConfigurationChangedToBeEmitted();
    return true;
}

void TSidebarManager::removeWidget(TSidebarWidgetControllerBase* widget)
{
    if (const auto sidebar = sidebars.find(widget->parentSidebarId()); sidebar != sidebars.end())
        sidebar->second->removeWidget(widget);
}

void TSidebarManager::onWidgetWantsToMoveToSidebar(TSidebarID target, TSidebarWidgetControllerBase* widget)
{
    if (isValidSidebarId(widget->parentSidebarId()))
        addWidgetToSidebar(target, widget);
}

void TSidebarManager::onWidgetDragChanged(TSidebarID start, bool isDragging)
{
    for (const auto& [id, sidebar] : sidebars)
        sidebar->setAcceptsWidgetDrops(isDragging && id != start);
}

void TSidebarManager::addPanel(TSidebarPanelControllerBase* panel)
{
    connect(panel, &TSidebarPanelControllerBase::positionInSidebarChanged, this,
            &TSidebarManager::enqueuePanelConfigurationChangedToBeEmitted, Qt::UniqueConnection);
    sidebars.at(FirstRightSidebar)->addPanel(panel);
    enqueuePanelConfigurationChangedToBeEmitted();
}

void TSidebarManager::renumberPanel(TSidebarPanelControllerBase* panel)
{
    sidebars.at(FirstRightSidebar)->renumberPanel(panel);
}

}

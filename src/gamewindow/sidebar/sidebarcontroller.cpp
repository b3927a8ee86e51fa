#include "gamewindow/sidebar/sidebarcontroller.h"

#include "gamewindow/sidebar/sidebarpanelcontrollerbase.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"
#include "qmlcomponents/quickitems.h"

#include <utility>

namespace velmo::gamewindow {

TSidebarController::TSidebarController(TSidebarID id, QQmlEngine* engine, QQuickItem* parentItem)
    : sidebarId(id)
    , sidebarItem(qmlcomponents::createQuickItemFromUrl(QUrl("qrc:/qml/sidebar.qml"), engine, parentItem, this,
                                                        {{"controller", QVariant::fromValue<QObject*>(this)}}))
    , upperPane(sidebarItem->findChild<QQuickItem*>("sidebarUpperPane"))
    , lowerPane(sidebarItem->findChild<QQuickItem*>("sidebarLowerPane"))
{
}

TSidebarController::~TSidebarController()
{
    emit closing();
    delete sidebarItem;
}

void TSidebarController::addWidget(TSidebarWidgetControllerBase* widget)
{
    connect(this, &TSidebarController::closing, widget, &TSidebarWidgetControllerBase::onSidebarDestroyed);
    widget->setParentSidebarId(TSidebarID(sidebarId));
    if (QQuickItem* item = widget->widgetQuickItem()) {
        item->setProperty("identifier", nextWidgetIdentifier++);
        item->setParentItem(lowerPane);
    }
}

bool TSidebarController::removeWidget(TSidebarWidgetControllerBase* widget)
{
    if (widget->parentSidebarId() != sidebarId)
        return false;

    disconnect(widget);
    widget->setInitialContentHeight(widget->maximizedContentHeight());
    widget->resetParentSidebarId();
    if (QQuickItem* item = widget->widgetQuickItem())
        item->setParentItem(nullptr);
    return true;
}

void TSidebarController::addPanel(TSidebarPanelControllerBase* panel)
{
    connect(this, &TSidebarController::closing, panel, &TSidebarPanelControllerBase::onSidebarDestroyed);
    renumberPanel(panel);
    if (QQuickItem* item = panel->getPanelQuickItem())
        item->setParentItem(upperPane);
}

void TSidebarController::renumberPanel(TSidebarPanelControllerBase* panel)
{
    if (QQuickItem* item = panel->getPanelQuickItem())
        item->setProperty("identifier", nextPanelIdentifier++);
}

int TSidebarController::remainingHeight() const
{
    return sidebarItem->property("remainingHeight").toInt();
}

void TSidebarController::setAcceptsWidgetDrops(bool accepts)
{
    if (std::exchange(acceptsWidgetDrops, accepts) != accepts)
        emit acceptsWidgetDropsChanged();
}

}

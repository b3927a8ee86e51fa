#include "gamewindow/sidebar/sidebarpanelcontrollerbase.h"

#include "qmlcomponents/quickitems.h"

namespace velmo::gamewindow {

TSidebarPanelControllerBase::~TSidebarPanelControllerBase()
{
    TSidebarPanelControllerBase::releasePanelQuickItem();
}

void TSidebarPanelControllerBase::createPanelItem(const QString& documentUrl, QQmlEngine* engine)
{
    setPanelQuickItem(qmlcomponents::createQuickItemFromUrl(
        documentUrl, engine, nullptr, this, {{"panelController", QVariant::fromValue<QObject*>(this)}}));
}

void TSidebarPanelControllerBase::setPanelQuickItem(QQuickItem* item)
{
    panelQuickItem = item;
    item->setProperty("panelController", QVariant::fromValue<QObject*>(this));
    connect(item, SIGNAL(positionInSidebarChanged()), this, SIGNAL(positionInSidebarChanged()));
}

void TSidebarPanelControllerBase::releasePanelQuickItem()
{
    delete panelQuickItem;
}

void TSidebarPanelControllerBase::hide()
{
    if (panelQuickItem)
        panelQuickItem->setVisible(false);
}

void TSidebarPanelControllerBase::show()
{
    if (panelQuickItem)
        panelQuickItem->setVisible(true);
}

int TSidebarPanelControllerBase::identifier() const
{
    return panelQuickItem ? panelQuickItem->property("identifier").toInt() : -1;
}

void TSidebarPanelControllerBase::onSidebarDestroyed()
{
    releasePanelQuickItem();
    emit requestClose();
}

}

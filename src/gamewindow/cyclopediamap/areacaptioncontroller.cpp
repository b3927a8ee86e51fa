#include "gamewindow/cyclopediamap/areacaptioncontroller.h"

#include <QQmlComponent>

namespace velmo::qmlcomponents {

TAreaCaptionController::TAreaCaptionController(const cyclopedia::TAreaData& area, QQmlComponent& component,
                                               QQuickItem* mapItem)
    : area(area), mapItem(mapItem)
{
    incubator.setInitialProperties({{"controller", QVariant::fromValue<QObject*>(this)}});
    component.create(incubator);
    incubator.callbackOnReady = [this] { updateItem(); };
}

TAreaCaptionController::~TAreaCaptionController()
{
    incubator.clear();
    if (item)
        item->setVisible(false);
    deleteQuickItemLater(item);
}

void TAreaCaptionController::show(const QString& name, const worldmap::TAreaCaptionLook& newLook, const QRect& newPlace,
                                  qreal newOpacity)
{
    const bool isNew = name != caption || newLook != look;
    caption = name;
    look = newLook;
    place = newPlace;
    opacity = newOpacity;
    updateItem();
    if (isNew)
        emit propertyChanged();
}

void TAreaCaptionController::updateItem()
{
    if (!item && incubator.isReady()) {
        item = qobject_cast<QQuickItem*>(incubator.object());
        item->setParent(mapItem);
        item->setParentItem(mapItem);
    }
    if (!item)
        return;
    item->setPosition(place.topLeft());
    item->setSize(place.size());
    item->setOpacity(opacity);
}

}

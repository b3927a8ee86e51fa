#include "gamewindow/minimap/minimapmarkeroverlaycontroller.h"

#include "gamewindow/minimap/minimaprenderproviders.h"
#include "gamewindow/minimap/minimapvisiblearea.h"
#include "qmlcomponents/quickitems.h"

namespace velmo::minimap {

/// The item of one marker, from the start of its making on.
class TMinimapMarkerController {
public:
    TMinimapMarkerController(QQmlComponent& component, QQuickItem* overlayItem, const TMinimapMarker& marker)
        : overlayItem(overlayItem)
    {
        renderInfo.setMarker(marker);
        incubator.setInitialProperties({{"minimapMarkerInfo", QVariant::fromValue<QObject*>(&renderInfo)},
                                        {"overlay", QVariant::fromValue(overlayItem)}});
        component.create(incubator);
        incubator.callbackOnReady = [this] { onIncubatorReady(); };
    }

    ~TMinimapMarkerController()
    {
        incubator.clear();
        if (item)
            item->setVisible(false);
        qmlcomponents::deleteQuickItemLater(item);
    }

    void update(const TMinimapMarker& marker, QPoint middle)
    {
        renderInfo.setMarker(marker);
        position = middle;
        onIncubatorReady();
    }

private:
    void onIncubatorReady()
    {
        constexpr QPoint HalfItem(6, 6);

        if (!item && incubator.isReady()) {
            item = qobject_cast<QQuickItem*>(incubator.object());
            item->setParent(overlayItem);
            item->setParentItem(overlayItem);
        }
        if (item)
            item->setPosition(position - HalfItem);
    }

    QQuickItem* const overlayItem;
    TMinimapMarkerQmlRenderInfo renderInfo;
    qmlcomponents::TQmlIncubatorWithCallbackOnReady incubator;
    QPoint position;
    QPointer<QQuickItem> item;
};

void TMinimapMarkerQmlRenderInfo::setMarker(const TMinimapMarker& next)
{
    const TMinimapMarker old = std::exchange(marker, next);
    if (old.description != marker.description)
        emit tooltiptextChanged();
    if (old.symbol != marker.symbol)
        emit symbolChanged();
    if (old.lastModified != marker.lastModified)
        emit lastModifiedTimestampChanged();
}

QString TMinimapMarkerQmlRenderInfo::symbol() const
{
    return QStringLiteral("image://minimap-markers/%1").arg(marker.symbol);
}

TMinimapMarkerOverlayController::TMinimapMarkerOverlayController(
    QQuickItem* overlayItem, std::shared_ptr<const TMinimapMarkerRenderProvider> markerRenderProvider,
    std::shared_ptr<const TMinimapVisibleArea> visibleArea)
    : overlayItem(overlayItem)
    , markerRenderProvider(std::move(markerRenderProvider))
    , visibleArea(std::move(visibleArea))
    , component(qmlEngine(overlayItem), QUrl(QStringLiteral("qrc:/qmlcomponents/MinimapMarker.qml")))
{
    if (component.isError())
        throw std::runtime_error(component.errorString().toStdString());
}

TMinimapMarkerOverlayController::~TMinimapMarkerOverlayController() = default;

void TMinimapMarkerOverlayController::refreshMinimapMarkers()
{
    auto outOfSight = std::exchange(markerControllers, {});
    if (!overlayItem)
        return;
    for (const auto& marker : markerRenderProvider->getVisibleMarkers()) {
        const worldmap::TWorldMapCoordinate& field = marker->coordinate;
        markerControllers.insert(outOfSight.extract(field));
        auto& controller = markerControllers[field];
        if (!controller)
            controller = std::make_unique<TMinimapMarkerController>(component, overlayItem, *marker);
        controller->update(*marker, visibleArea->mapCoordinateToPixel(field.x, field.y));
    }
}

}

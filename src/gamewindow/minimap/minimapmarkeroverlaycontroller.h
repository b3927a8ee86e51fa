#pragma once

#include "minimap/minimapmarkerstorage.h"

#include <QPointer>
#include <QQmlComponent>
#include <unordered_map>

class QQuickItem;

namespace velmo::minimap {

class TMinimapMarkerController;
class TMinimapMarkerRenderProvider;
class TMinimapVisibleArea;

/// A marker as its item in QML reads it.
class TMinimapMarkerQmlRenderInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString tooltiptext READ tooltiptext NOTIFY tooltiptextChanged)
    Q_PROPERTY(QString symbol READ symbol NOTIFY symbolChanged)
    Q_PROPERTY(QDateTime lastModifiedTimestamp READ lastModifiedTimestamp NOTIFY lastModifiedTimestampChanged)

public:
    const TMinimapMarker& getMarker() const { return marker; }
    void setMarker(const TMinimapMarker& marker);

    QString tooltiptext() const { return marker.description; }
    /// The address of its picture.
    QString symbol() const;
    QDateTime lastModifiedTimestamp() const { return marker.lastModified; }

signals:
    void tooltiptextChanged();
    void symbolChanged();
    void lastModifiedTimestampChanged();

private:
    TMinimapMarker marker;
};

/// Keeps an item on the minimap for each marker in sight. Making one may take several frames.
class TMinimapMarkerOverlayController {
public:
    /// Throws std::runtime_error when the marker's document has errors.
    TMinimapMarkerOverlayController(QQuickItem* overlayItem,
                                    std::shared_ptr<const TMinimapMarkerRenderProvider> markerRenderProvider,
                                    std::shared_ptr<const TMinimapVisibleArea> visibleArea);
    ~TMinimapMarkerOverlayController();

    void refreshMinimapMarkers();

private:
    const QPointer<QQuickItem> overlayItem;
    const std::shared_ptr<const TMinimapMarkerRenderProvider> markerRenderProvider;
    const std::shared_ptr<const TMinimapVisibleArea> visibleArea;
    QQmlComponent component;
    std::unordered_map<worldmap::TWorldMapCoordinate, std::unique_ptr<TMinimapMarkerController>> markerControllers;
};

}

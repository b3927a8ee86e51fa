#pragma once

#include "qmlcomponents/worldmapcoordinateqmltype.h"
#include "renderer/worldmapcamera.h"

#include <memory>

/// The two cameras as QML documents steer them. Points are pixels of the item that shows the view. The places that they
/// return are new objects, which the QML engine owns, but for topLeftSubfieldCoordinate; a null place moves nothing.
namespace velmo::qmlcomponents {

/// Steers the camera of an item.
class TWorldMapCameraQmlType : public QObject {
    Q_OBJECT
    Q_PROPERTY(velmo::qmlcomponents::TWorldMapSubfieldCoordinateQmlType* topLeftSubfieldCoordinate READ
                   topLeftSubfieldCoordinate WRITE setTopLeftSubfieldCoordinate NOTIFY cameraViewportChanged)
    Q_PROPERTY(float scaleFactor READ scaleFactor WRITE setScaleFactor NOTIFY cameraViewportChanged)
    Q_PROPERTY(QPoint referencePoint READ referencePoint WRITE setReferencePoint NOTIFY cameraViewportChanged)

public:
    explicit TWorldMapCameraQmlType(std::shared_ptr<renderer::TWorldMapCamera> camera, QObject* parent = nullptr);

    const std::shared_ptr<renderer::TWorldMapCamera>& getCamera() const { return camera; }

    /// Always the same object; writing to it moves the camera.
    TWorldMapSubfieldCoordinateQmlType* topLeftSubfieldCoordinate();
    void setTopLeftSubfieldCoordinate(const TWorldMapSubfieldCoordinateQmlType* coordinate);
    float scaleFactor() const { return camera->getScaleFactor(); }
    void setScaleFactor(float factor) { camera->setScaleFactor(factor); }
    QPoint referencePoint() const { return camera->getReferencePoint(); }
    void setReferencePoint(QPoint point) { camera->setReferencePoint(point); }

    Q_INVOKABLE velmo::qmlcomponents::TWorldMapCoordinateQmlType* coordinateAtPoint(QPoint Value) const;
    /// The view stays over the same world pixels.
    Q_INVOKABLE void changeLayerWithIsometricProjection(int NewLayer);
    /// The distance counts from where the view was when the reference point was set.
    Q_INVOKABLE void moveDistanceRelativeToReferencePoint(QPoint Distance);
    Q_INVOKABLE void
    centerAtSubfieldCoordinateDelayed(velmo::qmlcomponents::TWorldMapSubfieldCoordinateQmlType* pSubfieldCoordinate);

public slots:
    void onTopLeftCoordinateChanged();

signals:
    void cameraViewportChanged();

private:
    std::shared_ptr<renderer::TWorldMapCamera> camera;
    TWorldMapSubfieldCoordinateQmlType topLeft;
};

/// A camera of the document's own, anchored at the centre of the view.
class TWorldMapCameraViewportQmlType : public QObject {
    Q_OBJECT
    Q_PROPERTY(float scaleFactor READ scaleFactor WRITE setScaleFactor NOTIFY viewportChanged)
    Q_PROPERTY(QSize size READ size WRITE setSize NOTIFY viewportChanged)
    Q_PROPERTY(velmo::qmlcomponents::TWorldMapSubfieldCoordinateQmlType* centerSubfieldCoordinate READ
                   centerSubfieldCoordinate WRITE setCenterSubfieldCoordinate NOTIFY viewportChanged)
    Q_PROPERTY(velmo::qmlcomponents::TWorldMapSubfieldCoordinateQmlType* centerLayerTopLeftSubfieldCoordinate READ
                   centerLayerTopLeftSubfieldCoordinate NOTIFY viewportChanged)
    Q_PROPERTY(velmo::qmlcomponents::TWorldMapSubfieldCoordinateQmlType* centerLayerBottomRightSubfieldCoordinate READ
                   centerLayerBottomRightSubfieldCoordinate NOTIFY viewportChanged)
    Q_PROPERTY(velmo::qmlcomponents::TWorldMapCuboidQmlType* volume READ volume NOTIFY viewportChanged)
    Q_PROPERTY(int topLayer READ topLayer WRITE setTopLayer NOTIFY viewportChanged)
    Q_PROPERTY(int bottomLayer READ bottomLayer WRITE setBottomLayer NOTIFY viewportChanged)

public:
    explicit TWorldMapCameraViewportQmlType(QObject* parent = nullptr);

    const std::shared_ptr<renderer::TWorldMapCameraViewport>& getViewport() const { return viewport; }

    float scaleFactor() const { return viewport->getScaleFactor(); }
    void setScaleFactor(float factor) { viewport->setScaleFactor(factor); }
    QSize size() const { return viewport->getItemSize(); }
    /// The conversions of points follow with the next change of scale or centre.
    void setSize(QSize size) { viewport->setItemSize(size.isEmpty() ? QSize(0, 0) : size); }
    TWorldMapSubfieldCoordinateQmlType* centerSubfieldCoordinate() const;
    void setCenterSubfieldCoordinate(const TWorldMapSubfieldCoordinateQmlType* coordinate);
    TWorldMapSubfieldCoordinateQmlType* centerLayerTopLeftSubfieldCoordinate() const;
    TWorldMapSubfieldCoordinateQmlType* centerLayerBottomRightSubfieldCoordinate() const;
    TWorldMapCuboidQmlType* volume() const;
    int topLayer() const { return viewport->getTopFloor(); }
    void setTopLayer(int floor) { viewport->setVisibleFloorRange(floor, bottomLayer()); }
    int bottomLayer() const { return viewport->getBottomFloor(); }
    void setBottomLayer(int floor) { viewport->setVisibleFloorRange(topLayer(), floor); }

    Q_INVOKABLE velmo::qmlcomponents::TWorldMapSubfieldCoordinateQmlType*
    convertToWorldMapSubfieldCoordinate(QPoint StretchedPixelCoordinate) const;
    /// These two answer (-1, -1) for null.
    Q_INVOKABLE QPoint convertCoordinateToStretchedPixelCoordinate(
        velmo::qmlcomponents::TWorldMapCoordinateQmlType* WorldMapCoordinate) const;
    Q_INVOKABLE QPoint convertSubfieldCoordinateToStretchedPixelCoordinate(
        velmo::qmlcomponents::TWorldMapSubfieldCoordinateQmlType* WorldMapSubfieldCoordinate) const;
    /// What lies under the point stays there.
    Q_INVOKABLE void zoomAtPoint(float ScaleFactor, QPoint StretchedPixelCoordinate);
    Q_INVOKABLE void moveWorldMapSubfieldCoordinateToStretchedPixelCoordinate(
        velmo::qmlcomponents::TWorldMapSubfieldCoordinateQmlType* WorldMapSubfieldCoordinate, QPoint PixelCoordinate);
    /// The view stays over the same world pixels.
    Q_INVOKABLE void translateToLayer(int NewLayer);
    Q_INVOKABLE void setAdditionalColumnsAndRows(int AdditionalColumsLeft, int AdditionalColumsRight,
                                                 int AdditionalRowsTop, int AdditionalRowsBottom);

signals:
    void viewportChanged();

private:
    void moveCenter(QPoint distance, int floor);

    std::shared_ptr<renderer::TWorldMapCameraViewport> viewport = std::make_shared<renderer::TWorldMapCameraViewport>();
};

}

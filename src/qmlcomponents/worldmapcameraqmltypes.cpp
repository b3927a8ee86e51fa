#include "qmlcomponents/worldmapcameraqmltypes.h"

#include "renderer/projection.h"

#include <QQmlEngine>

namespace velmo::qmlcomponents {

using namespace renderer;

namespace {

constexpr QPoint NoPixel(-1, -1);

}

TWorldMapCameraQmlType::TWorldMapCameraQmlType(std::shared_ptr<TWorldMapCamera> camera, QObject* parent)
    : QObject(parent), camera(std::move(camera))
{
    using T = TWorldMapCameraQmlType;
    QQmlEngine::setObjectOwnership(&topLeft, QQmlEngine::CppOwnership);
    // Bindings that read a property of the corner must not be the first to hear that it has moved.
    connect(this->camera.get(), &TWorldMapCamera::cameraViewportChanged, this, &T::topLeftSubfieldCoordinate);
    connect(this->camera.get(), &TWorldMapCamera::cameraViewportChanged, this, &T::cameraViewportChanged);
    connect(&topLeft, &TWorldMapSubfieldCoordinateQmlType::coordinateChanged, this, &T::onTopLeftCoordinateChanged);
}

TWorldMapSubfieldCoordinateQmlType* TWorldMapCameraQmlType::topLeftSubfieldCoordinate()
{
    topLeft.setCoordinate(camera->getTopLeftSubfieldCoordinate());
    return &topLeft;
}

void TWorldMapCameraQmlType::setTopLeftSubfieldCoordinate(const TWorldMapSubfieldCoordinateQmlType* coordinate)
{
    if (coordinate)
        camera->setTopLeftSubfieldCoordinate(coordinate->coordinate());
}

TWorldMapCoordinateQmlType* TWorldMapCameraQmlType::coordinateAtPoint(QPoint point) const
{
    return createWorldMapCoordinateQmlObject(fieldOf(camera->coordinateAtPoint(point)));
}

void TWorldMapCameraQmlType::changeLayerWithIsometricProjection(int floor)
{
    const auto topLeft = camera->getTopLeftSubfieldCoordinate();
    // Documents hear of it also when that floor is shown already.
    if (topLeft.z == floor)
        emit camera->cameraViewportChanged();
    else
        camera->setTopLeftSubfieldCoordinate(subfieldAt(toWorldPixel(topLeft), floor));
}

void TWorldMapCameraQmlType::moveDistanceRelativeToReferencePoint(QPoint distance)
{
    const auto reference = camera->getReferenceCoordinate();
    const QPoint way =
        toWorldPixel(camera->coordinateAtPoint(distance)) - toWorldPixel(camera->getTopLeftSubfieldCoordinate());
    camera->moveSubfieldCoordinateToPoint(subfieldAt(toWorldPixel(reference) + way, reference.z), referencePoint());
}

void TWorldMapCameraQmlType::centerAtSubfieldCoordinateDelayed(TWorldMapSubfieldCoordinateQmlType* coordinate)
{
    if (coordinate)
        camera->centerOnSubfieldCoordinate(coordinate->coordinate());
}

void TWorldMapCameraQmlType::onTopLeftCoordinateChanged()
{
    if (topLeft.coordinate() == camera->getTopLeftSubfieldCoordinate())
        return;
    camera->setTopLeftSubfieldCoordinate(topLeft.coordinate());
    emit cameraViewportChanged();
}

TWorldMapCameraViewportQmlType::TWorldMapCameraViewportQmlType(QObject* parent) : QObject(parent)
{
    connect(viewport.get(), &TWorldMapCameraViewport::viewportChanged, this,
            &TWorldMapCameraViewportQmlType::viewportChanged);
}

TWorldMapSubfieldCoordinateQmlType* TWorldMapCameraViewportQmlType::centerSubfieldCoordinate() const
{
    return createWorldMapSubfieldCoordinateQmlObject(viewport->getCenterSubfieldCoordinate());
}

void TWorldMapCameraViewportQmlType::setCenterSubfieldCoordinate(const TWorldMapSubfieldCoordinateQmlType* coordinate)
{
    if (coordinate)
        viewport->setCenterSubfieldCoordinate(coordinate->coordinate());
}

TWorldMapSubfieldCoordinateQmlType* TWorldMapCameraViewportQmlType::centerLayerTopLeftSubfieldCoordinate() const
{
    return convertToWorldMapSubfieldCoordinate({0, 0});
}

TWorldMapSubfieldCoordinateQmlType* TWorldMapCameraViewportQmlType::centerLayerBottomRightSubfieldCoordinate() const
{
    return convertToWorldMapSubfieldCoordinate({size().width(), size().height()});
}

TWorldMapCuboidQmlType* TWorldMapCameraViewportQmlType::volume() const
{
    auto* const cuboid = new TWorldMapCuboidQmlType(viewport->calculateVisibleCuboid());
    QQmlEngine::setObjectOwnership(cuboid, QQmlEngine::JavaScriptOwnership);
    return cuboid;
}

TWorldMapSubfieldCoordinateQmlType*
TWorldMapCameraViewportQmlType::convertToWorldMapSubfieldCoordinate(QPoint point) const
{
    return createWorldMapSubfieldCoordinateQmlObject(viewport->convertToWorldMapSubfieldCoordinate(point));
}

QPoint
TWorldMapCameraViewportQmlType::convertCoordinateToStretchedPixelCoordinate(TWorldMapCoordinateQmlType* field) const
{
    return field ? viewport->getTransformationMatrix().map(toWorldPixel(field->coordinate())) : NoPixel;
}

QPoint TWorldMapCameraViewportQmlType::convertSubfieldCoordinateToStretchedPixelCoordinate(
    TWorldMapSubfieldCoordinateQmlType* place) const
{
    return place ? viewport->getTransformationMatrix().map(toWorldPixel(place->coordinate())) : NoPixel;
}

void TWorldMapCameraViewportQmlType::zoomAtPoint(float factor, QPoint point)
{
    const auto anchor = viewport->convertToWorldMapSubfieldCoordinate(point);
    viewport->setScaleFactor(factor);
    moveCenter((viewport->getTransformationMatrix().map(toWorldPixel(anchor)) - point) / factor, anchor.z);
}

void TWorldMapCameraViewportQmlType::moveWorldMapSubfieldCoordinateToStretchedPixelCoordinate(
    TWorldMapSubfieldCoordinateQmlType* place, QPoint point)
{
    if (!place)
        return;
    const auto underPoint = viewport->convertToWorldMapSubfieldCoordinate(point);
    moveCenter({place->subfieldX() - underPoint.x, place->subfieldY() - underPoint.y}, place->z());
}

void TWorldMapCameraViewportQmlType::translateToLayer(int floor)
{
    viewport->setCenterSubfieldCoordinate(subfieldAt(toWorldPixel(viewport->getCenterSubfieldCoordinate()), floor));
}

void TWorldMapCameraViewportQmlType::setAdditionalColumnsAndRows(int left, int right, int top, int bottom)
{
    viewport->setAdditionalColumnsAndRows({left, top, right, bottom});
}

void TWorldMapCameraViewportQmlType::moveCenter(QPoint distance, int floor)
{
    const auto center = viewport->getCenterSubfieldCoordinate();
    viewport->setCenterSubfieldCoordinate({center.x + distance.x(), center.y + distance.y(), floor});
}

}

#include "renderer/worldmapcamera.h"

#include "renderer/projection.h"

#include <QTimer>

namespace velmo::renderer {

using namespace worldmap;

void TWorldMapCamera::setTopLeftSubfieldCoordinate(const TWorldMapSubfieldCoordinate& coordinate)
{
    if (coordinate == topLeft)
        return;
    topLeft = coordinate;
    updateMatrices();
}

void TWorldMapCamera::setScaleFactor(float factor)
{
    if (factor == scale)
        return;
    const auto anchor = coordinateAtPoint(referencePoint);
    scale = factor;
    updateMatrices();
    moveSubfieldCoordinateToPoint(anchor, referencePoint);
}

void TWorldMapCamera::setReferencePoint(QPoint point)
{
    referencePoint = point;
    referenceCoordinate = coordinateAtPoint(point);
}

void TWorldMapCamera::setItemSize(QSize size)
{
    itemSize = size;
    if (!std::exchange(geometryInitialized, true))
        emit geometryIntialized();
}

QPointF TWorldMapCamera::mapToItem(QPoint worldPixel) const
{
    return QPointF(worldPixel - toWorldPixel(topLeft)) * scale;
}

TWorldMapSubfieldCoordinate TWorldMapCamera::coordinateAtPoint(QPoint point) const
{
    return subfieldAt(matrix.inverted().map(point), topLeft.z);
}

void TWorldMapCamera::moveSubfieldCoordinateToPoint(const TWorldMapSubfieldCoordinate& coordinate, QPoint point)
{
    const QPoint fromCorner = matrix.inverted().map(point) - toWorldPixel(topLeft);
    setTopLeftSubfieldCoordinate({coordinate.x - fromCorner.x(), coordinate.y - fromCorner.y(), coordinate.z});
}

void TWorldMapCamera::centerOnSubfieldCoordinate(const TWorldMapSubfieldCoordinate& coordinate)
{
    QTimer::singleShot(0, this, [this, coordinate] {
        moveSubfieldCoordinateToPoint(coordinate, QPoint(itemSize.width(), itemSize.height()) * 0.5);
    });
}

TWorldMapCuboid TWorldMapCamera::getVisibleCuboid() const
{
    const auto first = fieldOf(topLeft);
    const auto end = fieldOf(coordinateAtPoint({itemSize.width(), itemSize.height()}));
    return {first, end.x - first.x, end.y - first.y};
}

TWorldMapCuboid TWorldMapCamera::getSurfaceCuboid() const
{
    const auto visible = getVisibleCuboid();
    return {fieldAt(toWorldPixel(visible.highestTopLeftCoordinate), GroundFloor), visible.extent};
}

QRect TWorldMapCamera::mapCuboidToRect(const TWorldMapCuboid& cuboid) const
{
    // The end lies a floor deeper, too, so that a single field gives a rectangle of two by two.
    const QPoint first = matrix.map(toWorldPixel(cuboid.highestTopLeftCoordinate));
    const QPoint end = matrix.map(toWorldPixel(cuboid.lowestBottomRightCoordinate));
    return {first, end - QPoint(1, 1)};
}

void TWorldMapCamera::updateMatrices()
{
    matrix = viewMatrix(toWorldPixel(topLeft), scale);
    // Also where another floor leaves the matrix as it was.
    emit cameraViewportChanged();
}

void TWorldMapCameraViewport::setScaleFactor(float factor)
{
    if (factor == scale)
        return;
    scale = factor;
    updateTransformationMatrix();
    emit viewportChanged();
}

void TWorldMapCameraViewport::setCenterSubfieldCoordinate(TWorldMapSubfieldCoordinate coordinate)
{
    coordinate.z = std::clamp(coordinate.z, topFloor, bottomFloor);
    if (coordinate == center)
        return;
    center = coordinate;
    updateTransformationMatrix();
    emit viewportChanged();
}

void TWorldMapCameraViewport::setVisibleFloorRange(int first, int last)
{
    topFloor = std::clamp(first, HighestFloor, DeepestFloor);
    bottomFloor = std::clamp(last, topFloor, DeepestFloor);
    setCenterSubfieldCoordinate(center);
    emit viewportChanged();
}

void TWorldMapCameraViewport::setAdditionalColumnsAndRows(const QMargins& fields)
{
    additionalFields = fields;
    emit viewportChanged();
}

TWorldMapSubfieldCoordinate TWorldMapCameraViewport::convertToWorldMapSubfieldCoordinate(QPoint point) const
{
    return subfieldAt(transform.inverted().map(point), center.z);
}

TWorldMapCuboid TWorldMapCameraViewport::calculateVisibleCuboid() const
{
    const auto cuboid = uncheckedVisibleCuboid();
    return cuboid.isValid() ? cuboid : TWorldMapCuboid();
}

void TWorldMapCameraViewport::updateTransformationMatrix()
{
    const QPointF middle = QPointF(toWorldPixel(center)) * scale;
    // Between two pixels, the software renderer would leave gaps between the fields.
    const QPoint offset = (QPointF(itemSize.width(), itemSize.height()) / 2 - middle).toPoint();
    transform.setToIdentity();
    transform.translate(float(offset.x()), float(offset.y()));
    transform.scale(scale);
}

TWorldMapCuboid TWorldMapCameraViewport::uncheckedVisibleCuboid() const
{
    const auto fieldsUpTo = [](int subfields) { return subfields / FieldPixels + (subfields % FieldPixels > 0); };

    const QMatrix4x4 toWorld = transform.inverted();
    const auto first = fieldAt(toWorld.map(QPoint(0, 0)), topFloor);
    const auto end = subfieldAt(toWorld.map(QPoint(itemSize.width(), itemSize.height())), topFloor);
    const int left = first.x - additionalFields.left();
    const int top = first.y - additionalFields.top();
    const int right = fieldsUpTo(end.x) + additionalFields.right();
    const int bottom = fieldsUpTo(end.y) + additionalFields.bottom();
    return {{left, top, topFloor}, {right - left, bottom - top, bottomFloor - topFloor + 1}};
}

}

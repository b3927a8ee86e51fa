#pragma once

#include "worldmap/protocolareas.h"
#include "worldmap/worldmapcuboid.h"

#include <QMatrix4x4>
#include <QObject>

namespace velmo::renderer {

/// Maps world pixels to the pixels of an item by saying which point of the world lies in the item's top-left corner.
/// For a view that is anchored at its centre there is TWorldMapCameraViewport.
class TWorldMapCamera : public QObject {
    Q_OBJECT

public:
    const QMatrix4x4& getMatrix() const { return matrix; }

    const worldmap::TWorldMapSubfieldCoordinate& getTopLeftSubfieldCoordinate() const { return topLeft; }
    void setTopLeftSubfieldCoordinate(const worldmap::TWorldMapSubfieldCoordinate& coordinate);

    float getScaleFactor() const { return scale; }
    /// What lies under the reference point stays there.
    void setScaleFactor(float factor);

    QPoint getReferencePoint() const { return referencePoint; }
    /// What lay under the reference point when it was set.
    const worldmap::TWorldMapSubfieldCoordinate& getReferenceCoordinate() const { return referenceCoordinate; }
    void setReferencePoint(QPoint point);

    /// Invalid until the item has told it.
    QSize getItemSize() const { return itemSize; }
    void setItemSize(QSize size);

    /// Where a world pixel lies in the item. Exact also far from the world's origin, where the floats of the matrix
    /// would make what follows the camera tremble.
    QPointF mapToItem(QPoint worldPixel) const;
    /// On the camera's floor.
    worldmap::TWorldMapSubfieldCoordinate coordinateAtPoint(QPoint point) const;
    /// The camera changes to the coordinate's floor.
    void moveSubfieldCoordinateToPoint(const worldmap::TWorldMapSubfieldCoordinate& coordinate, QPoint point);
    /// In the next turn of the event loop, when a new item has got its size.
    void centerOnSubfieldCoordinate(const worldmap::TWorldMapSubfieldCoordinate& coordinate);

    /// On the camera's floor.
    worldmap::TWorldMapCuboid getVisibleCuboid() const;
    /// The fields of the ground floor that lie under the view.
    worldmap::TWorldMapCuboid getSurfaceCuboid() const;
    QRect mapCuboidToRect(const worldmap::TWorldMapCuboid& cuboid) const;

signals:
    void cameraViewportChanged();
    /// Once, with the first size.
    void geometryIntialized();

private:
    void updateMatrices();

    QMatrix4x4 matrix;
    worldmap::TWorldMapSubfieldCoordinate topLeft;
    QPoint referencePoint;
    worldmap::TWorldMapSubfieldCoordinate referenceCoordinate;
    float scale = 1;
    QSize itemSize;
    bool geometryInitialized = false;
};

/// Maps world pixels to the pixels of an item by saying which point of the world lies in the item's centre. Serves
/// views that move freely over a range of floors, such as the preview of a house.
class TWorldMapCameraViewport : public QObject {
    Q_OBJECT

public:
    const QMatrix4x4& getTransformationMatrix() const { return transform; }

    float getScaleFactor() const { return scale; }
    void setScaleFactor(float factor);

    QSize getItemSize() const { return itemSize; }
    /// The matrix follows with the next change of scale or centre.
    void setItemSize(QSize size) { itemSize = size; }

    const worldmap::TWorldMapSubfieldCoordinate& getCenterSubfieldCoordinate() const { return center; }
    /// The floor is kept within the visible ones.
    void setCenterSubfieldCoordinate(worldmap::TWorldMapSubfieldCoordinate coordinate);

    int getTopFloor() const { return topFloor; }
    int getBottomFloor() const { return bottomFloor; }
    void setVisibleFloorRange(int first, int last);

    /// Widens the visible cuboid, in fields.
    void setAdditionalColumnsAndRows(const QMargins& fields);

    /// On the centre's floor.
    worldmap::TWorldMapSubfieldCoordinate convertToWorldMapSubfieldCoordinate(QPoint point) const;
    worldmap::TWorldMapExtent calculateVisibleExtent() const { return uncheckedVisibleCuboid().extent; }
    /// Without fields when it would begin west of the world.
    worldmap::TWorldMapCuboid calculateVisibleCuboid() const;

signals:
    void viewportChanged();

private:
    void updateTransformationMatrix();
    worldmap::TWorldMapCuboid uncheckedVisibleCuboid() const;

    float scale = 1;
    QSize itemSize;
    QMatrix4x4 transform;
    worldmap::TWorldMapSubfieldCoordinate center;
    int topFloor = worldmap::HighestFloor;
    int bottomFloor = worldmap::DeepestFloor;
    QMargins additionalFields;
};

}

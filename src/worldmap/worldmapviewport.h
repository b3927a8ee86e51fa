#pragma once

#include "worldmap/worldmapcuboid.h"

#include <QObject>

namespace velmo::worldmap {

/// The fields that the map window covers: a visible area around a centre that moves smoothly with the player, and
/// a margin beside it, so that a step brings in only fields that are already known.
class TWorldMapViewport : public QObject {
    Q_OBJECT

public:
    void setCenter(const TWorldMapSubfieldCoordinate& center);
    /// The north-west corner of the field becomes the centre.
    void setCenter(const TWorldMapCoordinate& field);
    /// Of the map window. The volume is moved only by the next setCenter.
    void setSizeInPixels(quint32 width, quint32 height);

    /// Its columns and rows are those on the centre's floor, not on the highest one as in other boxes.
    TWorldMapCuboid getWorldMapVolume() const;
    /// On the centre's floor.
    TWorldMapCuboid getVisibleCuboid() const;
    TWorldMapSubfieldCoordinate getVisibleTopLeftSubfieldCoordinate() const;
    TWorldMapSubfieldCoordinate getCenter() const { return center; }
    TWorldMapCoordinate getCenterCoordinate() const;
    int getCenterFloor() const { return center.z; }
    /// The centre less half the visible area, on the centre's floor.
    TWorldMapSubfieldCoordinate getCameraTopLeftSubfieldCoordinate() const;

    /// In fields. Both also reset the visible area to its usual size.
    void setHorizontalMargins(int left, int right);
    void setVerticalMargins(int top, int bottom);

signals:
    void worldMapVolumeChanged();

private:
    int visibleWidth() const { return extent.x - rightMargin - leftMargin; }
    int visibleHeight() const { return extent.y - bottomMargin - topMargin; }
    void resetVolume();

    int leftMargin = 1;
    int rightMargin = 2;
    int topMargin = 1;
    int bottomMargin = 2;
    TWorldMapCoordinate topLeft{0, 0, 0};
    TWorldMapExtent extent{18, 14, 8};
    TWorldMapSubfieldCoordinate center{256, 192, 4};
};

}

#pragma once

#include "worldmap/light.h"
#include "worldmap/worldmapcoordinate.h"

#include <QImage>
#include <QVector3D>
#include <vector>

namespace velmo::worldmap {

struct TWorldMapLightSource {
    /// The north-west corner of the field that gets the most of it.
    TWorldMapSubfieldCoordinate position;
    TLight light;
};

/// The light that a map has without any source, and the player's options for it.
struct TLightConditions {
    QColor ambientColor;
    /// From 0 to 1: how far darkness is lifted.
    float ambientLevel = 0;
    /// What is left of light that comes from a lower floor, or falls where no ground is.
    float separatorFactor = 1;
    /// What the shadow of a cloud leaves of the daylight; a roof leaves the square of it.
    float cloudFactor = 1;
    /// In milliseconds; moves the clouds.
    qint64 timestamp = 0;
};

/// One colour for each field in view, by which the drawn map is multiplied. Fields of all floors that are drawn at the
/// same place share a cell. TLightMapBuilder fills it in every frame, from the deepest floor up.
class TLightMap {
public:
    /// Red, green and blue from 0 to 255.
    using TColor = QVector3D;

    enum class ELevel { Underground, Surface };

    /// The origin is the field of the first cell, on the player's floor. All cells get the ambient light of that floor.
    void reset(const TWorldMapCoordinate& newOrigin, QSize fields, const TLightConditions& newConditions);

    const TWorldMapCoordinate& getOrigin() const { return origin; }
    QSize getSize() const { return size; }
    ELevel getOwnLevel() const;

    /// Null outside the map.
    TColor* getColorAt(const TWorldMapCoordinate& field);
    const TColor* getColorAt(const TWorldMapCoordinate& field) const;
    /// From 0 to 255; 0 outside the map.
    int getLightnessAt(const TWorldMapCoordinate& field) const;
    float getInterpolatedLightness(const TWorldMapSubfieldCoordinate& point) const;
    /// One pixel for each cell.
    QImage toImage() const;

    /// The field gets the ambient light of the level, whatever it had; that of the surface less clouds or a roof.
    void applyLevelColor(const TWorldMapCoordinate& field, ELevel level, bool openSky);
    /// Dims all that is there.
    void applySeparator();
    /// The flags tell for each cell, row by row, whether the source's floor has ground there.
    void addLightSource(const TWorldMapLightSource& source, const std::vector<bool>& ground);
    /// For a first column or row whose fields the server hasn't told.
    void duplicateSecondColumn();
    void duplicateSecondRow();

private:
    TColor getAmbientLevelColor(ELevel level) const;
    float getAttenuation(const TWorldMapCoordinate& field, bool openSky) const;
    void moveClouds();
    TColor& cell(int column, int row) { return cells[std::size_t(row * size.width() + column)]; }

    TWorldMapCoordinate origin;
    QSize size;
    TLightConditions conditions;
    TColor undergroundColor;
    TColor surfaceColor;
    std::vector<TColor> cells;
    /// The columns and rows that the floors from the ground up show, and what the clouds leave of the light in each.
    QRect cloudArea;
    std::vector<float> clouds;
};

/// The greater value of each channel.
inline TLightMap::TColor brighter(const TLightMap::TColor& a, const TLightMap::TColor& b)
{
    return {std::max(a.x(), b.x()), std::max(a.y(), b.y()), std::max(a.z(), b.z())};
}

}

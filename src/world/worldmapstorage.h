#pragma once

#include "minimap/iminimapfieldsource.h"
#include "world/worldmapfield.h"
#include "worldmap/worldmapcuboid.h"

#include <map>
#include <QMargins>

namespace velmo::shared {
class IClockService;
}
namespace velmo::creatures {
class TCreatureMovementSpeedCalculator;
}
namespace velmo::minimap {
class TWaypointCostMap;
}

namespace velmo::worldmap {

/// The client's picture of the map: the fields inside one box, which moves with the player. It also moves creatures
/// from field to field and starts their steps. The fields lie in a grid, so that finding one is a little arithmetic.
class TWorldMapStorage : public QObject, public minimap::IMinimapFieldSource {
    Q_OBJECT

public:
    using TFieldPointer = std::shared_ptr<TWorldMapField>;

    TWorldMapStorage(std::shared_ptr<const creatures::TCreatureMovementSpeedCalculator> speedCalculator,
                     std::shared_ptr<shared::IClockService> clock);

    // The box. It has no fields at first.
    const TWorldMapCuboid& getStoredVolume() const final { return volume; }
    bool isInsideStoredVolume(const TWorldMapCoordinate& coordinate) const { return volume.contains(coordinate); }
    /// Adds the margins, and drops the fields outside.
    void setStoredVolume(const TWorldMapCuboid& wanted);
    /// Both take effect with the next volume.
    void setHorizontalMargins(int left, int right);
    void setVerticalMargins(int top, int bottom);

    // The fields
    /// Null when there is none. For a look at once; who keeps the field takes getField.
    const TWorldMapField* findField(const TWorldMapCoordinate& coordinate) const
    {
        const auto index = volume.indexOf(coordinate);
        return index ? fields[*index].get() : nullptr;
    }
    bool hasField(const TWorldMapCoordinate& coordinate) const final { return findField(coordinate) != nullptr; }
    TFieldPointer getField(const TWorldMapCoordinate& coordinate) const;
    /// Empty outside the volume.
    TFieldPointer getOrCreateField(const TWorldMapCoordinate& coordinate);
    /// An empty pointer removes the field. Does nothing outside the volume.
    void setField(const TWorldMapCoordinate& coordinate, TFieldPointer field);
    /// Calls visit(const TFieldPointer&) in the order of coordinates, and allocates nothing. It must not add or remove
    /// fields.
    template <typename Visitor>
    void forEachFieldInside(const TWorldMapCuboid& cuboid, Visitor&& visit) const;
    std::vector<std::pair<TWorldMapCoordinate, TFieldPointer>> getFieldsInside(const TWorldMapCuboid& cuboid) const;
    /// Empty when nothing is there.
    TWorldMapField::TInstance getAppearanceInstance(const TWorldMapCoordinate& coordinate, quint8 stackPosition) const;
    void advanceAnimations(qint64 now);

    // The creatures. Getting, placing and moving one throws std::runtime_error when it or its field isn't there.
    std::vector<std::shared_ptr<creatures::TCreature>> getCreaturesInside(const TWorldMapCuboid& cuboid) const;
    TWorldMapField::TPlaceholder getCreatureInstance(const TWorldMapCoordinate& coordinate, quint8 stackPosition) const;
    /// Doesn't take it from where it was.
    void placeCreature(const TWorldMapField::TPlaceholder& placeholder, const TWorldMapCoordinate& coordinate);
    /// Whatever goes wrong afterwards, the creature leaves its old field, as it does for the server.
    void moveCreature(const TWorldMapCoordinate& from, quint8 stackPosition, const TWorldMapCoordinate& to);
    /// Shows a step, beginning now. For anything but a single step the creature stands still at once.
    void startCreatureMovement(creatures::TCreature& creature, const TWorldMapCoordinate& from,
                               const TWorldMapCoordinate& to, quint8 fromElevation, quint8 toElevation);

    // What TWorldMapField tells. Where no field is there is nothing, and no way.
    quint8 getElevation(const TWorldMapCoordinate& coordinate) const;
    quint16 getGroundWaypoints(const TWorldMapCoordinate& coordinate) const;
    EWalkability getWalkability(const TWorldMapCoordinate& coordinate) const;
    bool hasUnpassableObject(const TWorldMapCoordinate& coordinate) const;
    bool hasGround(const TWorldMapCoordinate& coordinate) const;
    bool hasTranslucentObject(const TWorldMapCoordinate& coordinate) const;
    /// No roof keeps the shadows of the clouds from it.
    bool isUnderOpenSky(const TWorldMapCoordinate& coordinate) const;

    // For the minimap and for finding ways
    minimap::TMinimapDataOfOneField getMinimapDataOfField(const TWorldMapCoordinate& coordinate) const final;
    std::map<TWorldMapCoordinate, minimap::TMinimapDataOfOneField> getMinimapDataOfFloor(int floor) const final;
    /// The costs of the first field's floor. Of the fields to be avoided, only the two given ones have any.
    std::shared_ptr<minimap::TWaypointCostMap> createWaypointCostMap(const TWorldMapCoordinate& from,
                                                                     const TWorldMapCoordinate& to) const;

signals:
    /// A field came or went, or its stack changed.
    void informationAtWorldMapCoordinateHasChanged(const velmo::worldmap::TWorldMapCoordinate& Coordinate);
    /// Before the fields that it has left behind are announced.
    void storedVolumeHasChanged(const velmo::worldmap::TWorldMapCuboid& NewStoredVolume);

private:
    void onFieldAppearanceInstancesChanged(const TWorldMapField* field);
    int firstCoveringFloor(int x, int y) const;

    const std::shared_ptr<const creatures::TCreatureMovementSpeedCalculator> speedCalculator;
    const std::shared_ptr<shared::IClockService> clock;
    QMargins margins;
    TWorldMapCuboid volume;
    /// By TWorldMapCuboid::indexOf of the volume; empty where no field is.
    std::vector<TFieldPointer> fields;
};

template <typename Visitor>
void TWorldMapStorage::forEachFieldInside(const TWorldMapCuboid& cuboid, Visitor&& visit) const
{
    const TWorldMapCoordinate& first = cuboid.highestTopLeftCoordinate;
    const TWorldMapCoordinate& end = cuboid.lowestBottomRightCoordinate;
    const int deepestLayer = cuboid.extent.z - 1;
    for (int x = first.x - deepestLayer; x < end.x; ++x) {
        for (int y = first.y - deepestLayer; y < end.y; ++y) {
            // The layers on which the sheared box holds this column.
            const int firstLayer = std::max({0, first.x - x, first.y - y});
            const int endLayer = std::min({cuboid.extent.z, end.x - x, end.y - y});
            for (int layer = firstLayer; layer < endLayer; ++layer) {
                const auto index = volume.indexOf({x, y, first.z + layer});
                if (index && fields[*index])
                    visit(fields[*index]);
            }
        }
    }
}

}

#pragma once

#include "project/projectfolders.h"
#include "shared/coordinate.h"
#include "things/thingtable.h"

#include <optional>
#include <QMargins>
#include <QRect>

namespace localworld {

/// An object as it lies on a field.
struct TMapObject {
    int id = 0;
    /// Pieces, or the number of the liquid.
    int amount = 1;
};

/// Somebody who lives on the map.
struct TMapPerson {
    QString name;
    /// An outfit of the tables.
    QString outfit;
    velmo::shared::TCoordinate position;
};

/// A house that can be rented.
struct TMapHouse {
    int id = 0;
    QString name;
    QString town;
    /// "house", "guild hall" or "shop".
    QString kind;
    QString description;
    /// In gold.
    int rent = 0;
    int beds = 0;
    /// The highest floor's north-western corner, and the size in fields and floors.
    velmo::shared::TCoordinate corner;
    velmo::shared::TCoordinate size;
    velmo::shared::TCoordinate entrance;
};

/// A large part of the world.
struct TMapRegion {
    int id = 0;
    QString name;
    bool takesGold = false;
};

/// A part of a region. On the ground a field belongs to the nearest middle; beneath it a district is a rectangle.
struct TMapDistrict {
    int id = 0;
    QString name;
    int region = 0;
    QString alias;
    std::vector<QPoint> middles = {};
    QRect cellar = {};
    int floor = 0;
    /// Of its name on maps, if that isn't its middle.
    std::optional<QPoint> namePlace = {};
};

/// The world of the local game server: a village by a lake with its surroundings, made from a plan. Positions are those
/// of the game: floor 7 is the ground, smaller numbers lie above it. What changes while somebody plays is the server's
/// business.
class TLocalMap {
public:
    static constexpr int GroundFloor = 7;

    /// Throws std::runtime_error for a plan that isn't understood or names what the tables don't have.
    explicit TLocalMap(const TThingTable& things,
                       const QString& plan = velmo::project::sourcePath("localworld/map/village.txt"));

    /// From the bottom of the stack to its top. Around the land lies the sea.
    const std::vector<TMapObject>& objects(const velmo::shared::TCoordinate& position) const;
    bool isWalkable(const velmo::shared::TCoordinate& position) const;
    /// Goes through the whole map: from the highest floor down, row by row.
    std::vector<velmo::shared::TCoordinate> fieldsWith(int objectId) const;

    /// In fields; the same on every floor.
    QRect area() const { return fieldArea; }
    int highestFloor() const { return floors.begin()->first; }
    int lowestFloor() const { return floors.rbegin()->first; }

    /// Where players begin.
    velmo::shared::TCoordinate start() const { return startPosition; }
    /// Where they wake up after a death.
    velmo::shared::TCoordinate temple() const { return templePosition; }
    const std::vector<TMapPerson>& persons() const { return allPersons; }
    const std::vector<TMapHouse>& houses() const { return allHouses; }
    const std::vector<TMapRegion>& regions() const { return allRegions; }
    const std::vector<TMapDistrict>& districts() const { return allDistricts; }
    /// What stands above the ground belongs to the district beneath. Null for unnamed places under the ground.
    const TMapDistrict* districtAt(const velmo::shared::TCoordinate& field) const;

private:
    friend class TMapBuilder;

    struct TField {
        std::vector<TMapObject> objects;
        bool walkable = false;
    };

    /// What is kept of the sea: the fields onto which the land runs out, and then one that repeats itself for ever.
    static constexpr QMargins Shore{2, 2, 2, 2};

    /// Null above and below the map.
    const TField* fieldAt(const velmo::shared::TCoordinate& position) const;

    QRect fieldArea;
    std::map<int, std::vector<TField>> floors;
    velmo::shared::TCoordinate startPosition;
    velmo::shared::TCoordinate templePosition;
    std::vector<TMapPerson> allPersons;
    std::vector<TMapHouse> allHouses;
    std::vector<TMapRegion> allRegions;
    std::vector<TMapDistrict> allDistricts;
};

}

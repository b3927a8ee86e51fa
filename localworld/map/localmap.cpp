#include "map/localmap.h"

#include "map/mapbuilder.h"

#include <algorithm>

namespace localworld {

TLocalMap::TLocalMap(const TThingTable& things, const QString& plan)
{
    TMapBuilder(things, *this).build(plan);
}

const TLocalMap::TField* TLocalMap::fieldAt(const velmo::shared::TCoordinate& position) const
{
    const auto floor = floors.find(position.z);
    if (floor == floors.end())
        return nullptr;
    const QRect kept = fieldArea.marginsAdded(Shore);
    const int x = std::clamp(position.x, kept.left(), kept.right()) - kept.left();
    const int y = std::clamp(position.y, kept.top(), kept.bottom()) - kept.top();
    return &floor->second[std::size_t(y * kept.width() + x)];
}

const std::vector<TMapObject>& TLocalMap::objects(const velmo::shared::TCoordinate& position) const
{
    static const std::vector<TMapObject> None;
    const TField* const field = fieldAt(position);
    return field ? field->objects : None;
}

std::vector<velmo::shared::TCoordinate> TLocalMap::fieldsWith(int objectId) const
{
    std::vector<velmo::shared::TCoordinate> found;
    for (int z = highestFloor(); z <= lowestFloor(); ++z) {
        for (int y = fieldArea.top(); y <= fieldArea.bottom(); ++y) {
            for (int x = fieldArea.left(); x <= fieldArea.right(); ++x) {
                if (std::ranges::count(objects({x, y, z}), objectId, &TMapObject::id) > 0)
                    found.push_back({x, y, z});
            }
        }
    }
    return found;
}

bool TLocalMap::isWalkable(const velmo::shared::TCoordinate& position) const
{
    const TField* const field = fieldAt(position);
    return field && field->walkable;
}

const TMapDistrict* TLocalMap::districtAt(const velmo::shared::TCoordinate& field) const
{
    const QPoint place(field.x, field.y);
    const TMapDistrict* nearest = nullptr;
    int shortest = std::numeric_limits<int>::max();
    for (const TMapDistrict& district : allDistricts) {
        if (field.z > GroundFloor && district.floor == field.z && district.cellar.contains(place))
            return &district;
        for (const QPoint middle : district.middles) {
            const QPoint way = middle - place;
            if (field.z <= GroundFloor && QPoint::dotProduct(way, way) < shortest) {
                shortest = QPoint::dotProduct(way, way);
                nearest = &district;
            }
        }
    }
    return nearest;
}

}

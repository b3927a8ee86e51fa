#include "encyclopedia.h"

#include "velmoprotobuf/map.pb.h"
#include "velmoprotobuf/staticdata.pb.h"

#include <QPainter>

namespace localworld {

namespace mapfile = velmo::protobuf::map;
namespace protocol = velmo::protobuf::protocol;
namespace staticdata = velmo::protobuf::staticdata;

namespace {

template <class Coordinate>
void setCoordinate(Coordinate& target, const velmo::shared::TCoordinate& position)
{
    target.set_x(uint(position.x));
    target.set_y(uint(position.y));
    target.set_z(uint(position.z));
}

QByteArray serialized(const google::protobuf::MessageLite& message)
{
    return QByteArray::fromStdString(message.SerializeAsString());
}

void setMonster(staticdata::Monster& monster, const TThing& thing, int outfitId)
{
    monster.set_race_id(uint(thing.id));
    monster.set_name(thing.name.toStdString());
    monster.mutable_outfit()->set_look_type(uint(outfitId));
}

void setHouse(staticdata::House& house, const TMapHouse& source)
{
    house.set_house_id(uint(source.id));
    house.set_name(source.name.toStdString());
    house.set_description(source.description.toStdString());
    house.set_rent(source.rent);
    house.set_beds(uint(source.beds));
    setCoordinate(*house.mutable_position(),
                  source.corner + velmo::shared::TCoordinate(source.size.x / 2, source.size.y / 2, source.size.z - 1));
    house.set_size(uint(source.size.x * source.size.y * source.size.z));
    house.set_town(source.town.toStdString());
    house.set_is_guild_hall(source.kind == QLatin1String("guild hall"));
    house.set_is_shop(source.kind == QLatin1String("shop"));
}

protocol::MapField fieldOf(const std::vector<TMapObject>& objects, const TAppearancesWriter& looks)
{
    protocol::MapField field;
    for (const TMapObject& source : objects) {
        auto& object = *field.add_objects();
        object.set_type_id(uint(source.id));
        if (looks.flags(source.id).cumulative())
            object.MutableExtension(protocol::CumulativeObject::extension)->set_count(uint(source.amount));
    }
    return field;
}

/// Adds a picture of these fields and tells where it lies.
mapfile::MapFile& addMapPicture(TAssetsFolder& folder, mapfile::Map& file, const QString& name, const QImage& picture,
                                const QRect& fields, int floor)
{
    folder.addUnlisted(name, pngOf(picture));
    auto& entry = *file.add_resource_files();
    entry.set_file_name(name.toStdString());
    setCoordinate(*entry.mutable_top_left_coordinate(), {fields.x(), fields.y(), floor});
    entry.set_fields_width(uint(fields.width()));
    entry.set_fields_height(uint(fields.height()));
    entry.set_scale_factor(double(picture.width()) / fields.width());
    return entry;
}

void addTiles(TAssetsFolder& folder, mapfile::Map& file, const TLocalMap& map, const TAppearancesWriter& looks)
{
    for (const int scale : {1, 4}) {
        TMapPainter painter(map, looks, scale);
        for (int floor = map.highestFloor(); floor <= map.lowestFloor(); ++floor) {
            const QString ending = QStringLiteral("-%1-%2.png").arg(floor).arg(scale);
            addMapPicture(folder, file, "satellite" + ending, painter.drawOneFloor(map.area(), floor), map.area(),
                          floor)
                .set_file_type(mapfile::MAP_FILE_TYPE_SATELLITE);
            addMapPicture(folder, file, "minimap" + ending, painter.drawMinimap(map.area(), floor), map.area(), floor)
                .set_file_type(mapfile::MAP_FILE_TYPE_MINIMAP);
        }
    }
}

/// The smallest rectangle around a district, and in it the fields that belong to it.
std::pair<QRect, QImage> maskOf(const TLocalMap& map, const TMapDistrict& district)
{
    QImage mask = transparentPicture(map.area().size());
    const int floor = std::max(district.floor, TLocalMap::GroundFloor);
    for (int y = 0; y < mask.height(); ++y) {
        for (int x = 0; x < mask.width(); ++x) {
            if (map.districtAt({map.area().x() + x, map.area().y() + y, floor}) == &district)
                mask.setPixelColor(x, y, Qt::white);
        }
    }
    const QRect visible = visibleRect(mask);
    return {visible.translated(map.area().topLeft()), mask.copy(visible)};
}

}

void addStaticData(TAssetsFolder& folder, const TThingTable& things, const TLocalMap& map)
{
    staticdata::StaticData data;
    for (const TThing& thing : things.all("outfit")) {
        if (thing.has("race"))
            setMonster(*data.add_monsters(), thing, thing.id);
    }
    for (const TThing& boss : things.all("boss"))
        setMonster(*data.add_bosses(), boss, things.find("outfit", boss.content).id);
    for (const TThing& thing : things.all("achievement")) {
        auto& achievement = *data.add_achievements();
        achievement.set_achievement_id(uint(thing.id));
        achievement.set_name(thing.name.toStdString());
        achievement.set_description(thing.content.toStdString());
        achievement.set_grade(thing.value("grade").toUInt());
    }
    for (const TThing& thing : things.all("quest")) {
        auto& quest = *data.add_quests();
        quest.set_quest_id(uint(thing.id));
        quest.set_name(thing.name.toStdString());
    }
    for (const TMapHouse& house : map.houses())
        setHouse(*data.add_houses(), house);
    folder.add("staticdata", "staticdata.dat", serialized(data));
}

void addStaticMapData(TAssetsFolder& folder, const TLocalMap& map, const TAppearancesWriter& looks)
{
    // With the roof, the ground and what the tenant sees from the windows.
    constexpr int FieldsAround = 8;

    staticdata::StaticMapData data;
    for (const TMapHouse& house : map.houses()) {
        const velmo::shared::TCoordinate corner(house.corner.x - FieldsAround, house.corner.y - FieldsAround,
                                                house.corner.z - 1);
        const velmo::shared::TCoordinate size(house.size.x + 2 * FieldsAround, house.size.y + 2 * FieldsAround,
                                              std::max(house.corner.z + house.size.z, TLocalMap::GroundFloor + 1) -
                                                  corner.z);
        auto& entry = *data.add_house_map_areas();
        entry.set_house_id(uint(house.id));
        setCoordinate(*entry.mutable_area()->mutable_origin(), corner);
        auto& extent = *entry.mutable_area()->mutable_extent();
        extent.set_width(uint(size.x));
        extent.set_height(uint(size.y));
        extent.set_depth(uint(size.z));

        // Rows count fastest, then columns, then floors.
        protocol::MapFields fields;
        for (int i = 0; i < size.x * size.y * size.z; ++i) {
            const velmo::shared::TCoordinate offset(i / size.y % size.x, i % size.y, i / (size.x * size.y));
            *fields.add_fields() = fieldOf(map.objects(corner + offset), looks);
        }
        entry.mutable_area()->mutable_field_data()->set_serialized_fields(fields.SerializeAsString());
    }
    folder.add("staticmapdata", "staticmapdata.dat", serialized(data));
}

void addMap(TAssetsFolder& folder, const TThingTable& things, const TLocalMap& map, const TAppearancesWriter& looks)
{
    mapfile::Map file;
    const QRect area = map.area();
    setCoordinate(*file.mutable_top_left_tile_coordinate(), {area.x(), area.y(), map.highestFloor()});
    setCoordinate(*file.mutable_bottom_right_tile_coordinate(),
                  {area.x() + area.width(), area.y() + area.height(), map.lowestFloor()});

    for (const TMapRegion& region : map.regions()) {
        auto& area = *file.add_areas();
        area.set_area_id(uint(region.id));
        area.set_name(region.name.toStdString());
        area.set_area_type(mapfile::AREA_TYPE_AREA);
        area.set_reject_donations(!region.takesGold);
        for (const TMapDistrict& district : map.districts())
            if (district.region == region.id)
                area.add_subarea_ids(uint(district.id));
    }
    for (const TMapDistrict& district : map.districts()) {
        auto& subArea = *file.add_areas();
        subArea.set_area_id(uint(district.id));
        subArea.set_name(district.name.toStdString());
        subArea.set_alias(district.alias.toStdString());
        subArea.set_area_type(mapfile::AREA_TYPE_SUBAREA);
        if (const auto& place = district.namePlace)
            setCoordinate(*subArea.mutable_label_coordinate(), {place->x(), place->y(), TLocalMap::GroundFloor});

        const auto [fields, mask] = maskOf(map, district);
        auto& picture = addMapPicture(folder, file, QStringLiteral("subarea-%1.png").arg(district.id), mask, fields,
                                      std::max(district.floor, TLocalMap::GroundFloor));
        picture.set_file_type(mapfile::MAP_FILE_TYPE_SUBAREA);
        picture.set_area_id(uint(district.id));
    }
    for (const TMapPerson& person : map.persons()) {
        if (things.find("outfit", person.outfit).has("race"))
            continue;
        auto& npc = *file.add_npcs();
        npc.set_name(person.name.toStdString());
        setCoordinate(*npc.mutable_tile_coordinate(), person.position);
        if (const TMapDistrict* const district = map.districtAt(person.position))
            npc.set_subarea_id(uint(district->id));
    }
    addTiles(folder, file, map, looks);
    folder.add("map", "map.dat", serialized(file));
}

}

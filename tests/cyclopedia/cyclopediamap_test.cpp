#include "cyclopedia/cyclopediamapcharacterconfigurationstorage.h"
#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/cyclopediamapstorage.h"
#include "gamewindow/cyclopediamap/areaoutline.h"
#include "gamewindow/cyclopediamap/minimaprenderinfostorage.h"
#include "minimap/minimapmarkerstorage.h"
#include "velmoprotobuf/map.pb.h"

#include <gmock/gmock.h>
#include <QJsonObject>
#include <QSignalSpy>

using namespace velmo::cyclopedia;
using namespace velmo::worldmap;
using namespace velmo::protobuf::map;
using testing::ElementsAre;

namespace {

constexpr int Ground = 7;
constexpr quint16 Hills = 100, Wood = 1, Cave = 2;

template <typename TItem>
std::vector<QString> namesOf(const TMapItems& items)
{
    std::vector<QString> names;
    for (const auto& item : items)
        if (const auto* const named = item.as<TItem>())
            names.push_back(named->name);
    return names;
}

void place(velmo::protobuf::shared::Coordinate* coordinate, int x, int y, int z)
{
    coordinate->set_x(uint(x));
    coordinate->set_y(uint(y));
    coordinate->set_z(uint(z));
}

/// A wood of 40 x 20 fields on the ground, and a cave of 10 x 10 one floor deeper.
class CyclopediaMap : public testing::Test {
protected:
    CyclopediaMap()
    {
        Map file;
        place(file.mutable_top_left_tile_coordinate(), 1000, 1000, 0);
        place(file.mutable_bottom_right_tile_coordinate(), 1100, 1100, 15);
        addArea(file, Hills, "The Hills", AREA_TYPE_AREA);
        for (const quint16 subArea : {Wood, Cave})
            file.mutable_areas(0)->add_subarea_ids(subArea);
        addArea(file, Wood, "The Wood", AREA_TYPE_SUBAREA);
        addArea(file, Cave, "The Cave", AREA_TYPE_SUBAREA);
        addPicture(file, Wood, 1010, 1020, Ground, 40, 20);
        addPicture(file, Cave, 1020, 1050, Ground + 1, 10, 10);
        for (const double scale : {1.0, 0.5}) {
            addPicture(file, 0, 1000, 1000, Ground, 100, 100);
            auto& picture = *file.mutable_resource_files(file.resource_files_size() - 1);
            picture.set_file_type(MAP_FILE_TYPE_SATELLITE);
            picture.set_scale_factor(scale);
        }
        auto& npc = *file.add_npcs();
        npc.set_name("Pip");
        npc.set_subarea_id(Wood);
        place(npc.mutable_tile_coordinate(), 1015, 1025, Ground);
        bytes = QByteArray::fromStdString(file.SerializeAsString());
        land->loadMapData(bytes);
        map.setStaticMapData(land);
    }

    static void addArea(Map& file, quint16 id, const char* name, AREA_TYPE type)
    {
        auto& area = *file.add_areas();
        area.set_area_id(id);
        area.set_name(name);
        area.set_area_type(type);
    }
    static void addPicture(Map& file, quint16 subArea, int x, int y, int z, int width, int height)
    {
        auto& picture = *file.add_resource_files();
        picture.set_file_type(MAP_FILE_TYPE_SUBAREA);
        picture.set_area_id(subArea);
        picture.set_file_name("mask" + std::to_string(subArea));
        place(picture.mutable_top_left_coordinate(), x, y, z);
        picture.set_fields_width(uint(width));
        picture.set_fields_height(uint(height));
    }

    QByteArray bytes;
    std::shared_ptr<velmo::minimap::TMinimapMarkerStorage> markers =
        std::make_shared<velmo::minimap::TMinimapMarkerStorage>();
    std::shared_ptr<TCyclopediaMapStaticDataStorage> land = std::make_shared<TCyclopediaMapStaticDataStorage>(markers);
    TCyclopediaMapStorage map;
};

}

TEST_F(CyclopediaMap, FindsWhatLiesInAnArea)
{
    const TWorldMapCuboid west({1000, 1000, Ground}, 20, 100), east({1060, 1000, Ground}, 20, 100);
    EXPECT_THAT(namesOf<TNPCMarkerWorldMapAreaData>(land->getMarkersInExtent(west)), ElementsAre("Pip"));
    EXPECT_TRUE(land->getMarkersInExtent(east).empty());
    EXPECT_THAT(namesOf<TSubAreaWorldMapAreaData>(land->getSubAreasInExtent(west)), ElementsAre("The Wood"));

    markers->setMarker({.coordinate = {1065, 1005, Ground}, .symbol = 3, .description = "Here"});
    ASSERT_EQ(land->getMarkersInExtent(east).size(), 1u);
    markers->removeMarker({1065, 1005, Ground});
    EXPECT_TRUE(land->getMarkersInExtent(east).empty());
}

TEST(CyclopediaMapMarks, AnswerOnTheirFieldAndTheNextToTheUpperLeft)
{
    const QTemporaryDir folder;
    QImage icon(10, 10, QImage::Format_ARGB32);
    icon.fill(Qt::white);
    ASSERT_TRUE(icon.save(folder.filePath("icon.png")));
    velmo::sprites::TResourceSpritesManager icons;
    icons.registerResourceImage(folder.filePath("icon.png"), velmo::sprites::EResourceSprite::Player);

    const auto world = std::make_shared<TCyclopediaMapStorage>();
    velmo::minimap::TMinimapRenderInfoStorage view;
    view.setResourceSprites(&icons);
    view.setCyclopediaMapStorage(world);
    world->onPlayerPositionWasUpdated({1050, 1050, Ground});
    auto& camera = *view.getCamera();
    const QPoint middle(200, 150);
    camera.setItemSize({400, 300});
    // 16 pixels for a field
    camera.setScaleFactor(0.5f);
    const auto lookAt = [&](int x, int y, int floor) {
        const int half = SubfieldsPerField / 2;
        camera.moveSubfieldCoordinateToPoint({x * SubfieldsPerField + half, y * SubfieldsPerField + half, floor},
                                             middle);
    };
    const auto answersAt = [&](QPoint pixel) {
        const auto place = camera.coordinateAtPoint(pixel);
        const TWorldMapCoordinate field(place.x / SubfieldsPerField, place.y / SubfieldsPerField, place.z);
        return !view.getRenderInfosAtCoordinate(field).empty();
    };
    lookAt(1050, 1050, Ground);
    EXPECT_TRUE(answersAt(middle) && answersAt(middle - QPoint(4, 4)) && answersAt(middle + QPoint(3, 3)));
    EXPECT_TRUE(answersAt(middle + QPoint(7, 7))) << "the same field";
    EXPECT_TRUE(answersAt(middle - QPoint(20, 20))) << "the next one";
    for (const QPoint away : {QPoint(-28, 0), {12, 0}, {0, -28}, {0, 12}})
        EXPECT_FALSE(answersAt(middle + away)) << away.x() << ' ' << away.y();
    // A floor is drawn one field further to the left and up than the one below it.
    lookAt(1051, 1051, Ground - 1);
    EXPECT_TRUE(answersAt(middle));
    lookAt(1049, 1049, Ground + 1);
    EXPECT_FALSE(answersAt(middle)) << "the cave doesn't show who stands above it";
}

TEST_F(CyclopediaMap, PutsTheNamesIntoTheMiddle)
{
    EXPECT_EQ(land->getSubAreas().at(Wood).label, TWorldMapCoordinate(1030, 1030, Ground));
    EXPECT_EQ(land->getSubAreas().at(Wood).areaId, Hills);
    EXPECT_EQ(land->getAreas().at(Hills).area, TWorldMapCuboid({1010, 1020, Ground}, 40, 40));
    EXPECT_EQ(land->getAreaName(Hills), "The Hills");
    EXPECT_EQ(land->getAreaName(77), QString());
}

TEST_F(CyclopediaMap, ChoosesThePicturesThatFitTheScale)
{
    const auto scaleFor = [&](float wanted) { return land->getMapFileScaleFactor(EMapTileKind::Satellite, wanted); };
    EXPECT_FLOAT_EQ(scaleFor(0.8f), 0.5f);
    EXPECT_FLOAT_EQ(scaleFor(4.0f), 1.0f);
    EXPECT_FLOAT_EQ(scaleFor(0.1f), 0.5f) << "the coarsest there is";
}

TEST_F(CyclopediaMap, SurvivesADamagedFile)
{
    EXPECT_NO_THROW(land->loadMapData(bytes.left(bytes.size() / 2)));
    EXPECT_EQ(land->getSubAreaName(Wood), "The Wood");
}

TEST_F(CyclopediaMap, AnnouncesRaidsThatComeNearer)
{
    QSignalSpy announced(&map, &TCyclopediaMapStorage::imminentRaidAnnouncement);
    const QSignalSpy changes(&map, &TCyclopediaMapStorage::imminentRaidsChanged);
    map.updateImminentRaid(0, Wood, 1);
    ASSERT_EQ(announced.size(), 1);
    EXPECT_EQ(announced[0][0].value<TWorldMapCoordinate>(), TWorldMapCoordinate(1030, 1030, Ground));
    map.updateImminentRaid(0, Wood, 1);
    map.updateImminentRaid(0, Wood, 0);
    EXPECT_EQ(announced.size(), 1);
    map.updateImminentRaid(Hills, std::nullopt, 2);
    EXPECT_EQ(announced.size(), 2);
    EXPECT_EQ(map.getImminentRaidLevelOfArea(Hills), 2);
    EXPECT_EQ(changes.size(), 3) << "the map shows also those that are over";

    const TWorldMapCuboid everywhere({1000, 1000, Ground}, 100, 100);
    map.addActiveRaid({1030, 1030, Ground});
    EXPECT_EQ(map.getActiveRaidsInExtent(everywhere).size(), 1u);
    map.removeActiveRaid({1030, 1030, Ground});
    EXPECT_TRUE(map.getActiveRaidsInExtent(everywhere).empty());
}

TEST_F(CyclopediaMap, KeepsTheViewpointsOfOneSubArea)
{
    map.resetViewpoints(Wood, 7);
    map.setViewpoint({1011, 1021, Ground}, false);
    map.setViewpoint({1012, 1021, Ground}, true);
    map.setViewpoint({1011, 1021, Ground}, true);
    EXPECT_EQ(map.countFoundViewpoints(), 2);
    EXPECT_EQ(map.getViewpointsInExtent({{1000, 1000, Ground}, 100, 100}).size(), 2u);
    map.resetViewpoints(0, 0);
    EXPECT_EQ(map.countFoundViewpoints(), 0);
    EXPECT_TRUE(map.getViewpointsInExtent({{1000, 1000, Ground}, 100, 100}).empty());
}

TEST_F(CyclopediaMap, KnowsAPassageByTheLastThatWasTold)
{
    const TWorldMapCoordinate stairs(1030, 1030, Ground), besideThem(1031, 1030, Ground);
    map.setPassage(stairs, {Wood});
    map.setPassage(besideThem, {Wood});
    map.setPassage(stairs, {Wood, Cave});
    EXPECT_THAT(*map.findPassage(stairs), ElementsAre(Wood, Cave));
    const TMapItems shown = map.getPassagesInExtent({{1000, 1000, Ground}, 100, 100});
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_THAT(shown[0].as<TPassageMapAreaData>()->subAreaIds, ElementsAre(Wood, Cave));
    EXPECT_EQ(shown[1].area, TWorldMapCuboid(besideThem));
}

TEST_F(CyclopediaMap, ListsTheLargestGiftsFirst)
{
    map.setAreaDonations({{Hills, {false, 1200}}});
    const QString table = map.formatAreaValueTooltip();
    EXPECT_TRUE(table.contains("The Hills")) << qPrintable(table);
    EXPECT_TRUE(table.contains("1,200")) << qPrintable(table);
}

TEST(AreaOutline, RunsAroundNeighboursTogether)
{
    QImage twoFields(2, 1, QImage::Format_Alpha8), field(1, 1, QImage::Format_Alpha8);
    twoFields.fill(255);
    field.fill(255);
    // ##
    // #
    const auto lines = velmo::minimap::findOutline({{{10, 20}, twoFields}, {{10, 21}, field}});
    EXPECT_THAT(lines,
                testing::UnorderedElementsAre(QLine(10, 20, 12, 20), QLine(11, 21, 12, 21), QLine(10, 22, 11, 22),
                                              QLine(10, 20, 10, 22), QLine(11, 21, 11, 22), QLine(12, 20, 12, 21)));
    EXPECT_TRUE(velmo::minimap::findOutline({{{10, 20}, QImage()}}).empty()) << "its mask isn't there yet";
}

TEST(CyclopediaMapConfiguration, IsRemembered)
{
    using TConfiguration = TCyclopediaMapCharacterConfigurationStorage;
    TConfiguration first, second;
    first.setOn(TConfiguration::ESwitch::SurfaceView, false);
    first.setOn(TConfiguration::ESwitch::HouseMarkers, true);
    first.setSelectedMarkers({2, 5});
    first.setShadingValue(0.5f);
    first.selectPassage({1010, 1020, 7});
    second.fromJson(first.toJson());
    EXPECT_FALSE(second.isOn(TConfiguration::ESwitch::SurfaceView));
    EXPECT_TRUE(second.isOn(TConfiguration::ESwitch::HouseMarkers));
    EXPECT_THAT(second.getSelectedMarkers(), ElementsAre(2, 5));
    EXPECT_FLOAT_EQ(second.getShadingValue(), 0.5f);
    EXPECT_EQ(second.getSelection(), first.getSelection());

    first.selectArea(7);
    second.fromJson(first.toJson());
    EXPECT_EQ(second.getSelection(), TConfiguration::TSelection(quint16(7)));
    second.fromJson({{"selection", "damaged"}});
    EXPECT_FALSE(second.isOn(TConfiguration::ESwitch::SurfaceView)) << "what is missing stays";
}

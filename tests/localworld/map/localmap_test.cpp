#include "map/localmap.h"
#include "things/thingforms.h"

#include <deque>
#include <gmock/gmock.h>
#include <QFile>
#include <QTemporaryDir>

using localworld::TLocalMap;
using localworld::TMapObject;
using localworld::TThing;
using localworld::TThingTable;
using velmo::shared::TCoordinate;

namespace {

const TThingTable& things()
{
    static const TThingTable table;
    return table;
}

TLocalMap mapOf(const QByteArray& plan)
{
    QTemporaryDir folder;
    QFile file(folder.filePath("plan.txt"));
    file.open(QIODevice::WriteOnly);
    file.write("area | 100,200 9x9\nregion | 100 | World\ndistrict | 1 | All | 100 | 4,4\n" + plan);
    file.close();
    return TLocalMap(things(), file.fileName());
}

std::vector<int> idsAt(const TLocalMap& map, const TCoordinate& position)
{
    std::vector<int> ids;
    for (const TMapObject& object : map.objects(position))
        ids.push_back(object.id);
    return ids;
}

int idOf(const char* name)
{
    return things().object(name).id;
}

/// All fields that somebody can reach from the start, who opens doors and takes stairs.
std::set<std::tuple<int, int, int>> reachableFields(const TLocalMap& map)
{
    const std::map<int, int> steps = {{idOf("stairs up"), -1},         {idOf("stairs down"), 1},
                                      {idOf("ladder up"), -1},         {idOf("ladder down"), 1},
                                      {idOf("hole in the ground"), 1}, {idOf("cave entrance"), 1}};
    const std::set<int> doors = {idOf("closed door")};

    std::set<std::tuple<int, int, int>> seen;
    std::deque<TCoordinate> next = {map.start()};
    while (!next.empty()) {
        const TCoordinate field = next.front();
        next.pop_front();
        bool isPassable = map.isWalkable(field);
        int floor = field.z;
        for (const int id : idsAt(map, field)) {
            isPassable = isPassable || doors.count(id) > 0;
            if (const auto step = steps.find(id); step != steps.end()) {
                isPassable = true;
                floor += step->second;
            }
        }
        if (!isPassable || !seen.insert({field.x, field.y, field.z}).second)
            continue;
        if (floor != field.z)
            next.push_back({field.x, field.y, floor});
        for (const auto& [x, y] : {std::pair(0, -1), {1, 0}, {0, 1}, {-1, 0}})
            next.push_back({field.x + x, field.y + y, field.z});
    }
    return seen;
}

}

TEST(LocalMap, LaysObjectsInStackOrder)
{
    const auto map = mapOf("ground | sand | 0,0,7 9x9\n"
                           "ground | grass | 0,0,7 4x9\n"
                           "put | gold coin | 4,4,7 | 12\n"
                           "put | lamppost | 4,4,7\n");

    const auto& objects = map.objects({104, 204, 7});
    EXPECT_THAT(idsAt(map, {104, 204, 7}),
                testing::ElementsAre(idOf("sand"), idOf("grass edge") + 6, idOf("lamppost"), idOf("gold coin")));
    EXPECT_EQ(objects.back().amount, 12);
    EXPECT_FALSE(map.isWalkable({104, 204, 7}));
    EXPECT_TRUE(map.isWalkable({104, 203, 7}));
    EXPECT_TRUE(map.objects({104, 204, 6}).empty());
}

TEST(LocalMap, LiesInTheSea)
{
    const auto map = mapOf("ground | grass | 0,0,7 9x9\n"
                           "ground | rock | 0,0,6 9x9\n");

    EXPECT_THAT(idsAt(map, {99, 204, 7}), testing::ElementsAre(idOf("deep water"), idOf("grass edge") + 2));
    EXPECT_THAT(idsAt(map, {109, 204, 7}), testing::ElementsAre(idOf("deep water"), idOf("grass edge") + 6));
    EXPECT_THAT(idsAt(map, {0, 9999, 7}), testing::ElementsAre(idOf("deep water")));
    EXPECT_FALSE(map.isWalkable({99, 204, 7}));
    for (const int floor : {5, 6, 8})
        EXPECT_TRUE(map.objects({99, 204, floor}).empty()) << floor;
}

TEST(LocalMap, JoinsTheWallsOfARoom)
{
    const auto map = mapOf("house | 3 | Hut | 90 | 1,1,7 5x3x1 | 3,3,7\n"
                           "legend | b | bed\n"
                           "room | 1,1,7 | stone wall | planks\n"
                           "##w##\n"
                           "#..b#\n"
                           "##+##\n");

    const int wall = idOf("stone wall");
    EXPECT_THAT(idsAt(map, {101, 201, 7}), testing::Contains(wall + 2 + 4));
    EXPECT_THAT(idsAt(map, {102, 201, 7}), testing::Contains(wall + 2 + 8));
    EXPECT_THAT(idsAt(map, {101, 202, 7}), testing::Contains(wall + 1 + 4));
    EXPECT_THAT(idsAt(map, {103, 201, 7}), testing::Contains(idOf("stone wall window")));
    EXPECT_THAT(idsAt(map, {103, 203, 7}), testing::Contains(idOf("closed door")));
    EXPECT_EQ(map.houses().at(0).beds, 1);
}

TEST(LocalMap, RoofsARoomAndLetsItCastAShadow)
{
    using enum localworld::ERoofForm;
    const auto map = mapOf("ground | grass | 0,0,7 9x9\n"
                           "room | 0,0,7 | stone wall | planks | red roof\n"
                           "########\n#......#\n#......#\n#......#\n###+####\n");

    const localworld::ERoofForm roof[4][7] = {
        {NorthWest, North, North, North, North, North, NorthEastEaves},
        {West, NorthWest, North, North, North, NorthEast, EastEaves},
        {West, SouthWest, SouthRidge, SouthRidge, SouthRidge, SouthEast, EastEaves},
        {SouthWestEaves, SouthEaves, SouthEaves, SouthEaves, SouthEaves, SouthEaves, SouthEastEaves},
    };
    for (int y = 0; y < 4; ++y) {
        for (int x = 0; x < 7; ++x)
            EXPECT_THAT(idsAt(map, {101 + x, 201 + y, 6}), testing::ElementsAre(idOf("red roof") + int(roof[y][x])));
    }
    EXPECT_TRUE(map.objects({100, 201, 6}).empty());
    EXPECT_EQ(idsAt(map, {107, 202, 7}).front(), idOf("grass"));
    EXPECT_EQ(idsAt(map, {103, 204, 7}).front(), idOf("planks"));
    EXPECT_THAT(idsAt(map, {108, 205, 7}), testing::Contains(idOf("shadow") + int(localworld::EShadowForm::Corner)));
}

TEST(LocalMap, ShowsTheTopOfRockUpAndLeftOfItsFaces)
{
    using namespace localworld;
    const auto map = mapOf("ground | rock | 1,1,6 3x3\n");

    EXPECT_THAT(idsAt(map, {102, 202, 6}), testing::ElementsAre(idOf("top of rock")));
    EXPECT_THAT(idsAt(map, {101, 203, 6}), testing::ElementsAre(idOf("rock") + JoinsEast));
    EXPECT_THAT(idsAt(map, {103, 201, 6}), testing::ElementsAre(idOf("rock") + JoinsSouth));
    EXPECT_THAT(idsAt(map, {103, 203, 6}), testing::ElementsAre(idOf("rock") + JoinsNorth + JoinsWest));
}

TEST(LocalMap, TellsTheLineThatIsWrong)
{
    for (const char* plan : {"fly | 1,1,7\n", "put | gold dragon | 1,1,7\n", "put | gold coin | 9,1,7\n",
                             "put | gold coin | 1,1\n", "room | 1,1,7 | stone wall | planks\n#?#\n"}) {
        try {
            mapOf(plan);
            ADD_FAILURE() << plan;
        } catch (const std::runtime_error& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr("plan.txt:")) << plan;
        }
    }
}

TEST(LocalMap, LetsPlayersReachEveryHouseAndPersonOfTheVillage)
{
    const TLocalMap map(things());
    const auto fields = reachableFields(map);
    EXPECT_GT(fields.size(), 6000u);
    for (const auto& person : map.persons())
        EXPECT_TRUE(fields.count({person.position.x, person.position.y, person.position.z}))
            << qPrintable(person.name) << " at " << person.position.x << "," << person.position.y;
    for (const auto& house : map.houses())
        EXPECT_TRUE(fields.count({house.entrance.x, house.entrance.y, house.entrance.z})) << qPrintable(house.name);
    EXPECT_TRUE(std::any_of(fields.begin(), fields.end(), [](auto& field) { return std::get<2>(field) == 8; }));
}

TEST(LocalMap, PutsNoMoreOnAFieldThanTheGameAllows)
{
    const TLocalMap map(things());
    for (int z = map.highestFloor(); z <= map.lowestFloor(); ++z) {
        for (int y = map.area().top(); y <= map.area().bottom(); ++y) {
            for (int x = map.area().left(); x <= map.area().right(); ++x)
                EXPECT_LE(map.objects({x, y, z}).size(), 10u) << x << ',' << y << ',' << z;
        }
    }
}

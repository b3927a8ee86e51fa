#include "cyclopedia/staticdata.h"
#include "velmoprotobuf/staticdata.pb.h"

#include <gmock/gmock.h>

using namespace velmo::cyclopedia;
using velmo::protobuf::staticdata::StaticData;
using velmo::protobuf::staticdata::StaticMapData;

namespace {

template <class Message>
QByteArray bytesOf(const Message& message)
{
    return QByteArray::fromStdString(message.SerializeAsString());
}

}

TEST(StaticData, FindsRecordsById)
{
    StaticData file;
    for (const quint32 id : {70000u, 30u, 20u}) {
        auto& monster = *file.add_monsters();
        monster.set_race_id(id);
        monster.set_name("monster " + std::to_string(id));
        monster.mutable_outfit()->set_look_type(id + 1);
        monster.mutable_outfit()->set_addons(2);
    }
    file.add_bosses()->set_race_id(9);
    auto& house = *file.add_houses();
    house.set_house_id(1u << 20);
    house.set_town("Rivermouth");
    house.mutable_position()->set_z(7);
    file.add_quests()->set_quest_id(4);
    file.mutable_quests(0)->set_name("The Lost Spoon");
    setStaticContentInformation(parseStaticContentInformation(bytesOf(file)));

    EXPECT_EQ(findStaticMonsterInformation(30).lookType, 31);
    EXPECT_TRUE(findStaticMonsterInformation(30).outfit.secondAddOn);
    EXPECT_EQ(findStaticMonsterInformation(4464).name, "monster 70000");
    EXPECT_EQ(findStaticMonsterInformation(31).raceId, 0);
    EXPECT_FALSE(findStaticRaceRecord(30, staticBosses()));
    EXPECT_THAT(getStaticBossRaceIds(), testing::ElementsAre(9));
    EXPECT_EQ(findStaticHouseInformation(1u << 20).town, "Rivermouth");
    EXPECT_EQ(findStaticHouseInformation(5).houseId, 5u);
    EXPECT_EQ(findStaticAchievementInformation(5).grade, 1);
    EXPECT_EQ(getStaticQuestName(5), QString());

    // Another delivery replaces all but the names of quests.
    StaticData next;
    next.add_quests()->set_quest_id(4);
    setStaticContentInformation(parseStaticContentInformation(bytesOf(next)));
    EXPECT_TRUE(staticMonsters().empty());
    EXPECT_EQ(getStaticQuestName(4), "The Lost Spoon");
}

TEST(StaticData, KnowsTheFieldsOfHouses)
{
    StaticMapData file;
    for (const quint32 id : {2, 1}) {
        auto& house = *file.add_house_map_areas();
        house.set_house_id(id);
        house.mutable_area()->mutable_origin()->set_x(100);
        house.mutable_area()->mutable_extent()->set_width(5);
    }
    file.mutable_house_map_areas(0)->mutable_area()->mutable_field_data()->set_serialized_fields("fields");
    file.mutable_house_map_areas(1)->mutable_area()->mutable_field_data()->mutable_fields()->add_fields();
    setStaticMapData(parseStaticMapData(bytesOf(file)));

    EXPECT_EQ(findStaticHouseMapArea(2).mapFields, "fields");
    EXPECT_EQ(findStaticHouseMapArea(2).area.lowestBottomRightCoordinate.x, 105);
    EXPECT_EQ(findStaticHouseMapArea(1).mapFields, QByteArray());
    EXPECT_EQ(findStaticHouseMapArea(3).houseId, 3u);
}

TEST(StaticData, KeepsWhatCanBeReadOfADamagedFile)
{
    StaticData file;
    file.add_monsters()->set_name("Rat");
    file.add_monsters()->set_name("Cave Rat");
    const QByteArray bytes = bytesOf(file);
    const auto information = parseStaticContentInformation(bytes.left(bytes.size() - 3));
    ASSERT_FALSE(information.monsters.empty());
    EXPECT_EQ(information.monsters.front().name, "Rat");
}

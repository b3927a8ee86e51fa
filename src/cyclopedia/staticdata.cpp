#include "cyclopedia/staticdata.h"

#include "velmoprotobuf/staticdata.pb.h"

#include <algorithm>
#include <QDebug>
#include <unordered_map>

namespace velmo::cyclopedia {

namespace {

struct TTables {
    TStaticContentInformation content;
    std::vector<TStaticHouseMapArea> houseMapAreas;
    std::unordered_map<int, QString> questNames;
};

TTables& tables()
{
    static TTables instance;
    return instance;
}

template <class Record, class Id>
void sortById(std::vector<Record>& records, Id Record::*id)
{
    std::sort(records.begin(), records.end(), [id](const Record& a, const Record& b) { return a.*id < b.*id; });
}

/// Null when there is no such record.
template <class Record, class Id>
const Record* findById(const std::vector<Record>& records, Id Record::*id, Id wanted)
{
    const auto found = std::lower_bound(records.begin(), records.end(), wanted,
                                        [id](const Record& record, Id value) { return record.*id < value; });
    return found != records.end() && (*found).*id == wanted ? &*found : nullptr;
}

template <class Message>
Message parseFile(const QByteArray& file, const char* name)
{
    Message message;
    if (!message.ParseFromArray(file.constData(), file.size()))
        qWarning() << "The asset with the" << name << "is damaged; only a part of it could be read.";
    return message;
}

worldmap::TWorldMapCoordinate coordinateOf(const protobuf::protocol::Coordinate& message)
{
    return {int(message.x()), int(message.y()), int(message.z())};
}

TStaticMonsterInformation convert(const protobuf::staticdata::Monster& message)
{
    const auto& outfit = message.outfit();
    return {quint16(message.race_id()), QString::fromStdString(message.name()), quint16(outfit.look_type()),
            quint16(outfit.object_look_type()), appearances::makeOutfitConfiguration(outfit)};
}

TStaticAchievementInformation convert(const protobuf::staticdata::Achievement& message)
{
    return {quint16(message.achievement_id()), quint8(message.grade()), QString::fromStdString(message.name()),
            QString::fromStdString(message.description())};
}

TStaticHouseInformation convert(const protobuf::staticdata::House& message)
{
    TStaticHouseInformation house;
    house.houseId = message.house_id();
    house.name = QString::fromStdString(message.name());
    house.description = QString::fromStdString(message.description());
    house.size = quint16(message.size());
    house.beds = quint8(message.beds());
    house.rent = quint32(message.rent());
    house.town = QString::fromStdString(message.town());
    house.isGuildHall = message.is_guild_hall();
    house.isShop = message.is_shop();
    house.position = coordinateOf(message.position());
    return house;
}

TStaticQuestInformation convert(const protobuf::staticdata::Quest& message)
{
    return {int(message.quest_id()), QString::fromStdString(message.name())};
}

TStaticHouseMapArea convert(const protobuf::staticdata::HouseMapArea& message)
{
    const auto& area = message.area();
    const worldmap::TWorldMapExtent extent(int(area.extent().width()), int(area.extent().height()),
                                           int(area.extent().depth()));
    return {message.house_id(), worldmap::TWorldMapCuboid(coordinateOf(area.origin()), extent),
            QByteArray::fromStdString(area.field_data().serialized_fields())};
}

template <class Record, class Messages>
void convertAll(const Messages& messages, std::vector<Record>& records)
{
    records.reserve(std::size_t(messages.size()));
    for (const auto& message : messages)
        records.push_back(convert(message));
}

}

TStaticContentInformation parseStaticContentInformation(const QByteArray& file)
{
    const auto message = parseFile<protobuf::staticdata::StaticData>(file, "static data");
    TStaticContentInformation information;
    convertAll(message.monsters(), information.monsters);
    convertAll(message.bosses(), information.bosses);
    convertAll(message.achievements(), information.achievements);
    convertAll(message.houses(), information.houses);
    convertAll(message.quests(), information.quests);
    return information;
}

TStaticMapData parseStaticMapData(const QByteArray& file)
{
    const auto message = parseFile<protobuf::staticdata::StaticMapData>(file, "static map data");
    TStaticMapData data;
    convertAll(message.house_map_areas(), data.houseMapAreas);
    return data;
}

void setStaticContentInformation(TStaticContentInformation information)
{
    for (const auto& quest : information.quests)
        tables().questNames.emplace(quest.questId, quest.name);

    auto& content = tables().content;
    content = std::move(information);
    sortById(content.monsters, &TStaticMonsterInformation::raceId);
    sortById(content.bosses, &TStaticMonsterInformation::raceId);
    sortById(content.achievements, &TStaticAchievementInformation::achievementId);
    sortById(content.houses, &TStaticHouseInformation::houseId);
}

void setStaticMapData(TStaticMapData data)
{
    auto& areas = tables().houseMapAreas;
    areas = std::move(data.houseMapAreas);
    sortById(areas, &TStaticHouseMapArea::houseId);
}

const std::vector<TStaticMonsterInformation>& staticMonsters()
{
    return tables().content.monsters;
}

const std::vector<TStaticMonsterInformation>& staticBosses()
{
    return tables().content.bosses;
}

const std::vector<TStaticAchievementInformation>& staticAchievements()
{
    return tables().content.achievements;
}

const std::vector<TStaticHouseInformation>& staticHouses()
{
    return tables().content.houses;
}

TStaticMonsterInformation findStaticMonsterInformation(quint16 raceId)
{
    const auto* const monster = findStaticRaceRecord(raceId, staticMonsters());
    return monster ? *monster : TStaticMonsterInformation();
}

const TStaticMonsterInformation* findStaticRaceRecord(quint16 raceId,
                                                      const std::vector<TStaticMonsterInformation>& table)
{
    return findById(table, &TStaticMonsterInformation::raceId, raceId);
}

std::vector<quint16> getStaticBossRaceIds()
{
    std::vector<quint16> ids;
    for (const auto& boss : staticBosses())
        ids.push_back(boss.raceId);
    return ids;
}

TStaticAchievementInformation findStaticAchievementInformation(quint16 achievementId)
{
    if (const auto* const known =
            findById(staticAchievements(), &TStaticAchievementInformation::achievementId, achievementId))
        return *known;
    const QString unknown = qtTrId("dummy_unknown");
    return {achievementId, 1, unknown, unknown};
}

TStaticHouseInformation findStaticHouseInformation(quint32 houseId)
{
    const auto* const house = findById(staticHouses(), &TStaticHouseInformation::houseId, houseId);
    return house ? *house : makeUnknownStaticHouseInformation(houseId);
}

TStaticHouseInformation makeUnknownStaticHouseInformation(quint32 houseId)
{
    TStaticHouseInformation house;
    house.houseId = houseId;
    house.name = house.description = house.town = qtTrId("dummy_unknown");
    return house;
}

TStaticHouseMapArea findStaticHouseMapArea(quint32 houseId)
{
    const auto* const area = findById(tables().houseMapAreas, &TStaticHouseMapArea::houseId, houseId);
    return area ? *area : TStaticHouseMapArea{houseId, {}, {}};
}

std::vector<int> getStaticQuestIds()
{
    std::vector<int> ids;
    for (const auto& [id, name] : tables().questNames)
        ids.push_back(id);
    return ids;
}

QString getStaticQuestName(int questId)
{
    const auto& names = tables().questNames;
    const auto found = names.find(questId);
    return found == names.end() ? QString() : found->second;
}

}

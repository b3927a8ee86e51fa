#pragma once

#include "appearances/outfitconfiguration.h"
#include "worldmap/worldmapcuboid.h"

#include <QByteArray>
#include <QString>
#include <vector>

/// Game data that comes with the assets and outlives every session.
namespace velmo::cyclopedia {

/// A creature of the bestiary, or a boss. One without an object type looks like an outfit.
struct TStaticMonsterInformation {
    quint16 raceId = 0;
    QString name;
    quint16 lookType = 0;
    quint16 objectTypeId = 0;
    appearances::TOutfitConfiguration outfit;
};

struct TStaticAchievementInformation {
    quint16 achievementId = 0;
    /// 1 to 4.
    quint8 grade = 0;
    QString name;
    QString description;
};

struct TStaticHouseInformation {
    quint32 houseId = 0;
    QString name;
    QString description;
    /// In fields.
    quint16 size = 0;
    quint8 beds = 0;
    /// In gold.
    quint32 rent = 0;
    QString town;
    bool isGuildHall = false;
    bool isShop = false;
    worldmap::TWorldMapCoordinate position;
};

struct TStaticQuestInformation {
    int questId = 0;
    QString name;
};

/// The whole static data file.
struct TStaticContentInformation {
    std::vector<TStaticMonsterInformation> monsters;
    std::vector<TStaticMonsterInformation> bosses;
    std::vector<TStaticAchievementInformation> achievements;
    std::vector<TStaticHouseInformation> houses;
    std::vector<TStaticQuestInformation> quests;
};

struct TStaticHouseMapArea {
    quint32 houseId = 0;
    worldmap::TWorldMapCuboid area;
    /// A serialised MapFields message, for the preview of the house.
    QByteArray mapFields;
};

/// The whole static map data file.
struct TStaticMapData {
    std::vector<TStaticHouseMapArea> houseMapAreas;
};

/// A damaged file gives what could be read of it, and a warning.
TStaticContentInformation parseStaticContentInformation(const QByteArray& file);
TStaticMapData parseStaticMapData(const QByteArray& file);

/// These replace what the lookups below find, but for the names of quests: known ones stay.
void setStaticContentInformation(TStaticContentInformation information);
void setStaticMapData(TStaticMapData data);

/// By id.
const std::vector<TStaticMonsterInformation>& staticMonsters();
const std::vector<TStaticMonsterInformation>& staticBosses();
const std::vector<TStaticAchievementInformation>& staticAchievements();
const std::vector<TStaticHouseInformation>& staticHouses();

/// An empty record for an unknown race.
TStaticMonsterInformation findStaticMonsterInformation(quint16 raceId);
/// Null for a race that isn't in the table, which is staticMonsters() or staticBosses().
const TStaticMonsterInformation* findStaticRaceRecord(quint16 raceId,
                                                      const std::vector<TStaticMonsterInformation>& table);
std::vector<quint16> getStaticBossRaceIds();
/// These three know the id in any case; an unknown record has texts that say so.
TStaticAchievementInformation findStaticAchievementInformation(quint16 achievementId);
TStaticHouseInformation findStaticHouseInformation(quint32 houseId);
TStaticHouseInformation makeUnknownStaticHouseInformation(quint32 houseId);
/// Empty for an unknown house.
TStaticHouseMapArea findStaticHouseMapArea(quint32 houseId);
std::vector<int> getStaticQuestIds();
/// Empty for an unknown quest.
QString getStaticQuestName(int questId);

}

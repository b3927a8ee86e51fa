#include "cyclopedia/characterinfostorage.h"

#include "cyclopedia/staticdata.h"

#include <algorithm>

namespace velmo::cyclopedia {

using enum ECharacterInfoDataType;

void TAchievementStorage::addAchievement(TCharacterAchievementData achievement)
{
    if (!achievement.isSecret) {
        const TStaticAchievementInformation published = findStaticAchievementInformation(achievement.achievementId);
        achievement.name = published.name;
        achievement.description = published.description;
        achievement.grade = published.grade;
    }
    const auto known =
        std::ranges::find(achievements, achievement.achievementId, &TCharacterAchievementData::achievementId);
    if (known == achievements.end())
        achievements.push_back(std::move(achievement));
    else
        *known = std::move(achievement);
}

bool TAchievementStorage::hasAchievement(quint16 achievementId) const
{
    return std::ranges::find(achievements, achievementId, &TCharacterAchievementData::achievementId) !=
           achievements.end();
}

bool TCharacterInfoStorage::hasCategoryData(ECharacterInfoDataType category) const
{
    switch (category) {
    case BaseInformation:
        return baseInformation.has_value();
    case GeneralStats:
        return generalStatistics != nullptr;
    case CombatStats:
        return combatStatistics != nullptr;
    case RecentDeaths:
        return recentDeaths.has_value();
    case RecentPvpKills:
        return recentKills.has_value();
    case Achievements:
        return achievements->isReceived();
    case ItemSummary:
        return itemSummary.has_value();
    case OutfitsAndMounts:
        return outfits != nullptr;
    case StoreSummary:
        return storePurchases != nullptr;
    case Inspection:
        return inspection.has_value();
    case Titles:
        return titles != nullptr;
    case AccountInformation:
        return false;
    }
    return false;
}

void TCharacterInfoStorage::clearCategoryData(ECharacterInfoDataType category)
{
    switch (category) {
    case BaseInformation:
        return baseInformation.reset();
    case GeneralStats:
        return generalStatistics.reset();
    case CombatStats:
        return combatStatistics.reset();
    case RecentDeaths:
        return recentDeaths.reset();
    case RecentPvpKills:
        return recentKills.reset();
    case Achievements:
        return achievements->clear();
    case ItemSummary:
        return itemSummary.reset();
    case OutfitsAndMounts:
        return outfits.reset();
    case StoreSummary:
        return storePurchases.reset();
    case Inspection:
        return inspection.reset();
    case AccountInformation:
    case Titles:
        return;
    }
}

void TCharacterInfoStorage::clear()
{
    for (int category = int(BaseInformation); category <= int(Inspection); ++category)
        clearCategoryData(ECharacterInfoDataType(category));
    titles.reset();
}

void TCharacterInfoStorage::setBaseInformation(TCharacterInfoBaseData data)
{
    baseInformation = std::move(data);
    emit infoUpdated(BaseInformation);
}

void TCharacterInfoStorage::setGeneralStatistics(const protobuf::protocol::CharacterInfoGeneralStatistics& message)
{
    generalStatistics = std::make_shared<TGeneralPlayerStatisticsProvider>(message);
    emit infoUpdated(GeneralStats);
}

void TCharacterInfoStorage::setCombatStatistics(const protobuf::protocol::CharacterInfoCombatStatistics& message)
{
    combatStatistics = std::make_shared<TCombatPlayerStatisticsProvider>(message);
    emit infoUpdated(CombatStats);
}

void TCharacterInfoStorage::setRecentDeaths(TPagedEntries<TCharacterInfoDeathData> deaths)
{
    recentDeaths = std::move(deaths);
    emit infoUpdated(RecentDeaths);
}

void TCharacterInfoStorage::setRecentKills(TPagedEntries<TCharacterInfoKillData> kills)
{
    recentKills = std::move(kills);
    emit infoUpdated(RecentPvpKills);
}

void TCharacterInfoStorage::announceAchievements()
{
    achievements->setReceived(true);
    emit infoUpdated(Achievements);
}

void TCharacterInfoStorage::setItemSummary(std::vector<TItemInformation> items)
{
    itemSummary = std::move(items);
    emit infoUpdated(ItemSummary);
}

void TCharacterInfoStorage::setOutfitsMountsSummonSkins(TOutfitsMountsSummonSkinsStorage data)
{
    outfits = std::make_shared<TOutfitsMountsSummonSkinsStorage>(std::move(data));
    emit infoUpdated(OutfitsAndMounts);
}

void TCharacterInfoStorage::setStorePurchases(TStorePurchasesStorage data)
{
    storePurchases = std::make_shared<TStorePurchasesStorage>(std::move(data));
    emit infoUpdated(StoreSummary);
}

void TCharacterInfoStorage::setInspection(std::vector<game::TInspectObjectData> objects)
{
    inspection = std::move(objects);
    emit infoUpdated(Inspection);
}

void TCharacterInfoStorage::setAccountInformation(TAccountInfosStorage data)
{
    accountInformation = std::make_shared<TAccountInfosStorage>(std::move(data));
    emit infoUpdated(GeneralStats);
}

void TCharacterInfoStorage::setTitles(TCharacterTitlesInfoStorage data)
{
    titles = std::make_shared<TCharacterTitlesInfoStorage>(std::move(data));
    emit infoUpdated(Titles);
}

}

#pragma once

#include "cyclopedia/characterinforecords.h"
#include "cyclopedia/cyclopediatypes.h"
#include "cyclopedia/playerstatisticsproviders.h"
#include "game/inspectobjectdata.h"

#include <memory>
#include <optional>
#include <QObject>

namespace velmo::cyclopedia {

/// Why the server refuses a page. The numbers are the protocol's.
enum class ECharacterInfoErrorType { NoError, NoData, NoPermissionForCharacter, NoPermissionForInspect };

/// The achievements that a character has unlocked, in the order in which the server tells them.
class TAchievementStorage {
public:
    /// Replaces what is known of it, since a page can be answered twice. Texts and grade of one that isn't secret come
    /// from the static data.
    void addAchievement(TCharacterAchievementData achievement);
    bool hasAchievement(quint16 achievementId) const;
    void clear() { *this = {}; }

    const std::vector<TCharacterAchievementData>& getAchievements() const { return achievements; }
    quint16 getAchievementPoints() const { return points; }
    void setAchievementPoints(quint16 value) { points = value; }
    /// How many there are, unlocked or not.
    quint16 getSecretAchievementCount() const { return secretCount; }
    void setSecretAchievementCount(quint16 count) { secretCount = count; }
    bool isReceived() const { return received; }
    void setReceived(bool isReceived) { received = isReceived; }

private:
    std::vector<TCharacterAchievementData> achievements;
    quint16 points = 0;
    quint16 secretCount = 0;
    bool received = false;
};

/// A list that the server tells in pages, counted from 1.
template <typename TEntry>
struct TPagedEntries {
    std::vector<TEntry> entries;
    int currentPage = 1;
    int pageCount = 1;
};

/// The latest answers about the character that is being looked at. Most of them don't name it, so whoever shows another
/// one clears the storage first. What hasn't come is an empty pointer or optional, but for the achievements.
class TCharacterInfoStorage : public QObject {
    Q_OBJECT

public:
    /// Never for the account information.
    bool hasCategoryData(ECharacterInfoDataType category) const;
    /// Leaves the account information and the titles.
    void clearCategoryData(ECharacterInfoDataType category);
    /// Leaves the account information, which the page with the general statistics asks for anew.
    void clear();

    const std::optional<TCharacterInfoBaseData>& getBaseInformation() const { return baseInformation; }
    void setBaseInformation(TCharacterInfoBaseData data);
    std::shared_ptr<TGeneralPlayerStatisticsProvider> getGeneralStatistics() const { return generalStatistics; }
    void setGeneralStatistics(const protobuf::protocol::CharacterInfoGeneralStatistics& message);
    std::shared_ptr<TCombatPlayerStatisticsProvider> getCombatStatistics() const { return combatStatistics; }
    void setCombatStatistics(const protobuf::protocol::CharacterInfoCombatStatistics& message);
    const std::optional<TPagedEntries<TCharacterInfoDeathData>>& getRecentDeaths() const { return recentDeaths; }
    void setRecentDeaths(TPagedEntries<TCharacterInfoDeathData> deaths);
    const std::optional<TPagedEntries<TCharacterInfoKillData>>& getRecentKills() const { return recentKills; }
    void setRecentKills(TPagedEntries<TCharacterInfoKillData> kills);
    /// There from the start. Who has filled it says so with announceAchievements.
    std::shared_ptr<TAchievementStorage> getAchievements() const { return achievements; }
    void announceAchievements();
    /// By type.
    const std::optional<std::vector<TItemInformation>>& getItemSummary() const { return itemSummary; }
    void setItemSummary(std::vector<TItemInformation> items);
    std::shared_ptr<TOutfitsMountsSummonSkinsStorage> getOutfitsMountsSummonSkins() const { return outfits; }
    void setOutfitsMountsSummonSkins(TOutfitsMountsSummonSkinsStorage data);
    std::shared_ptr<TStorePurchasesStorage> getStorePurchases() const { return storePurchases; }
    void setStorePurchases(TStorePurchasesStorage data);
    const std::optional<std::vector<game::TInspectObjectData>>& getInspection() const { return inspection; }
    void setInspection(std::vector<game::TInspectObjectData> objects);
    std::shared_ptr<TAccountInfosStorage> getAccountInformation() const { return accountInformation; }
    /// Announces the general statistics, on whose page it stands.
    void setAccountInformation(TAccountInfosStorage data);
    std::shared_ptr<TCharacterTitlesInfoStorage> getTitles() const { return titles; }
    void setTitles(TCharacterTitlesInfoStorage data);

signals:
    void infoUpdated(velmo::cyclopedia::ECharacterInfoDataType Category);
    /// What is stored stays.
    void errorReceived(velmo::cyclopedia::ECharacterInfoDataType Category,
                       velmo::cyclopedia::ECharacterInfoErrorType Error);

private:
    std::optional<TCharacterInfoBaseData> baseInformation;
    const std::shared_ptr<TAchievementStorage> achievements = std::make_shared<TAchievementStorage>();
    std::shared_ptr<TGeneralPlayerStatisticsProvider> generalStatistics;
    std::shared_ptr<TCombatPlayerStatisticsProvider> combatStatistics;
    std::shared_ptr<TStorePurchasesStorage> storePurchases;
    std::shared_ptr<TOutfitsMountsSummonSkinsStorage> outfits;
    std::optional<TPagedEntries<TCharacterInfoDeathData>> recentDeaths;
    std::optional<TPagedEntries<TCharacterInfoKillData>> recentKills;
    std::optional<std::vector<TItemInformation>> itemSummary;
    std::optional<std::vector<game::TInspectObjectData>> inspection;
    std::shared_ptr<TAccountInfosStorage> accountInformation;
    std::shared_ptr<TCharacterTitlesInfoStorage> titles;
};

}

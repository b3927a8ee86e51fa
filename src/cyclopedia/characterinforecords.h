#pragma once

#include "appearances/outfitconfiguration.h"
#include "friends/accountbadge.h"

#include <QObject>
#include <QStringList>
#include <vector>

/// What the server tells the encyclopedia about a character. Points in time are seconds since 1970, durations seconds.
namespace velmo::cyclopedia {
Q_NAMESPACE

struct TCharacterInfoBaseData {
    QString name;
    QString title;
    QString vocation;
    quint16 level = 0;
    quint16 lookType = 0;
    appearances::TOutfitConfiguration outfit;
    bool isTournamentCharacter = false;
    bool isOwnCharacter = false;
};

struct TCharacterInfoDeathData {
    quint32 time = 0;
    QString description;
};

enum class EKillKind { Justified, Unjustified, GuildWar, Assisted, Arena };
Q_ENUM_NS(EKillKind)

struct TCharacterInfoKillData {
    quint32 time = 0;
    QString description;
    EKillKind kind = EKillKind::Justified;
};

struct TCharacterAchievementData {
    quint16 achievementId = 0;
    /// 0 while it is locked.
    quint32 unlockTime = 0;
    bool isSecret = false;
    QString name;
    QString description;
    /// 1 to 4.
    quint8 grade = 1;
};

/// How many pieces of one type the character has, and where.
struct TItemInformation {
    quint16 appearanceTypeId = 0;
    QString name;
    quint32 inventoryAmount = 0;
    quint32 depotAmount = 0;
    quint32 stashAmount = 0;
    quint32 inboxAmount = 0;
    quint32 storeInboxAmount = 0;
};

enum class EOutfitSource { Standard, Quest, Store };

/// A mount or a summon skin.
struct TCharacterInfoMountData {
    quint32 id = 0;
    QString name;
    quint32 storeOfferId = 0;
    EOutfitSource source = EOutfitSource::Standard;
};
using TCharacterInfoSummonSkinData = TCharacterInfoMountData;

struct TCharacterInfoPlayerOutfitData : TCharacterInfoMountData {
    /// 1 for the first and 2 for the second, added up.
    quint8 addOns = 0;
};

/// The colours are indices of the outfit palette.
struct TOutfitsMountsSummonSkinsStorage {
    std::vector<TCharacterInfoPlayerOutfitData> outfits = {};
    appearances::TOutfitConfiguration outfitColors = {};
    std::vector<TCharacterInfoMountData> mounts = {};
    appearances::TOutfitConfiguration mountColors = {};
    std::vector<TCharacterInfoSummonSkinData> summonSkins = {};
};

struct TNameAndCount {
    QString name;
    quint32 count = 0;
};

struct THouseItem {
    quint16 appearanceTypeId = 0;
    QString name;
    quint32 count = 0;
};

struct TStorePurchasesStorage {
    quint32 remainingStoreXpBoost = 0;
    quint32 remainingDailyRewardXpBoost = 0;
    quint8 preySlots = 0;
    quint8 preyWildcards = 0;
    quint8 collectionTokens = 0;
    quint8 hirelings = 0;
    bool hasCharmExpansion = false;
    QStringList hirelingJobs = {};
    std::vector<TNameAndCount> hirelingOutfits = {};
    std::vector<TNameAndCount> storeBlessings = {};
    std::vector<THouseItem> houseItems = {};
};

struct TAccountInfosStorage {
    /// The others are empty when the owner keeps them to himself.
    bool canShowAccountInfos = false;
    bool isOnline = false;
    bool isPremium = false;
    QString loyaltyTitle;
    std::vector<friends::TAccountBadge> badges = {};
};

struct TCharacterTitle {
    quint8 titleId = 0;
    QString name;
    QString description;
    /// One that isn't can be lost again, and be worn meanwhile without showing.
    bool isPermanent = false;
    bool isUnlocked = false;
};

struct TCharacterTitlesInfoStorage {
    /// 0 for none.
    quint8 currentTitleId = 0;
    std::vector<TCharacterTitle> titles = {};
};

}

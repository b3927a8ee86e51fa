#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesmanager.h"
#include "cyclopedia/characterinfostorage.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/characterinfo.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"

#include <algorithm>

namespace velmo::cyclopedia {

using namespace protobuf::protocol;

namespace {

QString text(const std::string& utf8)
{
    return QString::fromStdString(utf8);
}

TCharacterInfoBaseData read(const CharacterInfoBaseInformation& message)
{
    return {.name = text(message.name()),
            .title = text(message.title()),
            .vocation = text(message.vocation()),
            .level = quint16(message.level()),
            .lookType = quint16(message.outfit().look_type()),
            .outfit = appearances::makeOutfitConfiguration(message.outfit()),
            .isTournamentCharacter = message.is_tournament_character(),
            .isOwnCharacter = message.is_own_character()};
}

/// Here, because documents read them later.
void checkDamageTypes(const CharacterInfoCombatStatistics& message)
{
    protocol::CombatElements.toClient(message.attack_type());
    protocol::CombatElements.toClient(message.special_attack_type());
    for (const EquipmentDamageReduction& reduction : message.damage_reductions())
        protocol::CombatElements.toClient(reduction.element());
}

TPagedEntries<TCharacterInfoDeathData> readDeaths(const GameserverMessageCyclopediaCharacterInfo& message)
{
    TPagedEntries<TCharacterInfoDeathData> deaths{{}, int(message.current_page()), int(message.page_count())};
    for (const CharacterInfoDeath& death : message.deaths())
        deaths.entries.push_back({death.time(), text(death.description())});
    return deaths;
}

EKillKind readKillKind(int kind)
{
    if (kind < int(EKillKind::Justified) || kind > int(EKillKind::Arena))
        throw std::invalid_argument("Invalid enum value");
    return EKillKind(kind);
}

TPagedEntries<TCharacterInfoKillData> readKills(const GameserverMessageCyclopediaCharacterInfo& message)
{
    TPagedEntries<TCharacterInfoKillData> kills{{}, int(message.current_page()), int(message.page_count())};
    for (const CharacterInfoKill& kill : message.kills())
        kills.entries.push_back({kill.time(), text(kill.description()), readKillKind(kill.kind())});
    return kills;
}

void read(const CharacterInfoAchievements& message, TAchievementStorage& achievements)
{
    achievements.setAchievementPoints(quint16(message.first_counter()));
    achievements.setSecretAchievementCount(quint16(message.second_counter()));
    for (const AchievementData& entry : message.entries())
        achievements.addAchievement({.achievementId = quint16(entry.achievement_id()),
                                     .unlockTime = entry.unlock_time(),
                                     .isSecret = entry.is_secret(),
                                     .name = text(entry.name()),
                                     .description = text(entry.description()),
                                     .grade = quint8(entry.grade())});
}

using TItems = google::protobuf::RepeatedPtrField<CharacterInfoItemDetail>;
struct TItemPlace {
    const TItems& (CharacterInfoItemList::*items)() const;
    quint32 TItemInformation::*amount;
};
constexpr TItemPlace ItemPlaces[] = {
    {&CharacterInfoItemList::list_1, &TItemInformation::inventoryAmount},
    {&CharacterInfoItemList::list_3, &TItemInformation::stashAmount},
    {&CharacterInfoItemList::list_4, &TItemInformation::depotAmount},
    {&CharacterInfoItemList::list_5, &TItemInformation::inboxAmount},
    {&CharacterInfoItemList::list_2, &TItemInformation::storeInboxAmount},
};

std::vector<TItemInformation> read(const CharacterInfoItemList& message,
                                   const appearances::TAppearancesManager& appearances)
{
    std::vector<TItemInformation> summary;
    for (const TItemPlace& place : ItemPlaces) {
        for (const CharacterInfoItemDetail& item : (message.*place.items)()) {
            const auto type = quint16(item.object_type_id());
            auto entry = std::ranges::lower_bound(summary, type, {}, &TItemInformation::appearanceTypeId);
            if (entry == summary.end() || entry->appearanceTypeId != type) {
                const auto* known = appearances.findObjectType(type);
                entry = summary.insert(
                    entry, {.appearanceTypeId = type, .name = known ? known->name : qtTrId("dummy_unknown")});
            }
            (*entry).*place.amount += item.amount();
        }
    }
    return summary;
}

TCharacterInfoMountData read(const AvailableOutfitData& message)
{
    return {quint32(message.look_type()), text(message.name()), quint32(message.store_offer_id()),
            protocol::OutfitAvailabilities.toClient<EOutfitSource>(message.source())};
}

appearances::TOutfitConfiguration readColors(const OutfitColor& message)
{
    return {quint8(message.head()), quint8(message.torso()), quint8(message.legs()), quint8(message.detail())};
}

TOutfitsMountsSummonSkinsStorage read(const CharacterInfoOutfitsMountsSummonSkins& message)
{
    TOutfitsMountsSummonSkinsStorage storage;
    for (const AvailableOutfitData& outfit : message.outfits())
        storage.outfits.push_back({read(outfit), quint8(outfit.addons())});
    for (const AvailableOutfitData& mount : message.mounts())
        storage.mounts.push_back(read(mount));
    for (const AvailableOutfitData& skin : message.summon_skins())
        storage.summonSkins.push_back(read(skin));
    storage.outfitColors = readColors(message.outfit_colors());
    storage.mountColors = readColors(message.mount_colors());
    return storage;
}

QString hirelingJob(int job)
{
    enum { Banker = 0, Trader = 1, Cook = 2, Steward = 3 };

    switch (job) {
    case Banker:
        return qtTrId("charinfo_hireling_job_banker");
    case Trader:
        return qtTrId("charinfo_hireling_job_trader");
    case Cook:
        return qtTrId("charinfo_hireling_job_cook");
    case Steward:
        return qtTrId("charinfo_hireling_job_steward");
    default:
        return {};
    }
}

TStorePurchasesStorage read(const CharacterInfoStorePurchases& message)
{
    TStorePurchasesStorage storage{.remainingStoreXpBoost = message.remaining_store_xp_boost(),
                                   .remainingDailyRewardXpBoost = message.remaining_daily_reward_xp_boost(),
                                   .preySlots = quint8(message.prey_slots()),
                                   .preyWildcards = quint8(message.prey_wildcards()),
                                   .collectionTokens = quint8(message.collection_tokens()),
                                   .hirelings = quint8(message.hirelings()),
                                   .hasCharmExpansion = message.has_charm_expansion()};
    for (const int job : message.hireling_jobs())
        storage.hirelingJobs += hirelingJob(job);
    for (const auto& outfit : message.hireling_outfits())
        storage.hirelingOutfits.push_back({text(outfit.name()), outfit.count()});
    for (const auto& blessing : message.store_blessings())
        storage.storeBlessings.push_back({text(blessing.name()), blessing.count()});
    for (const auto& item : message.house_items())
        storage.houseItems.push_back({quint16(item.object_type_id()), text(item.name()), item.count()});
    return storage;
}

TAccountInfosStorage read(const CharacterInfoAccountInfos& message)
{
    TAccountInfosStorage storage{message.can_show_account_infos(), message.is_online(), message.is_premium(),
                                 text(message.loyalty_title())};
    for (const FriendAccountSearchBadgeInfo& badge : message.badges())
        storage.badges.push_back({badge.badge_id(), text(badge.badge_name()), {}, true, true});
    return storage;
}

TCharacterTitlesInfoStorage read(const CharacterInfoTitles& message)
{
    TCharacterTitlesInfoStorage storage{quint8(message.current_title_id())};
    for (const CharacterTitle& title : message.titles())
        storage.titles.push_back({quint8(title.title_id()), text(title.name()), text(title.description()),
                                  title.first_flag(), title.second_flag()});
    return storage;
}

}

void TCyclopediaProtocolMessageHandler::noteCharacterRequest(quint32 character, ECharacterInfoDataType type,
                                                             const QString& name)
{
    // What has had no answer for so long gets none: the next one belongs to a later request.
    constexpr qint64 LongestWait = 10 * 1000;
    const qint64 now = storages.clock->nowMilliseconds();
    std::erase_if(characterRequests, [&](const auto& request) { return now - request.time > LongestWait; });
    characterRequests.push_back({character, type, now, name});
}

bool TCyclopediaProtocolMessageHandler::isForLatestCharacter(const GameserverMessageCyclopediaCharacterInfo& answer)
{
    const auto type = ECharacterInfoDataType(answer.info_type());
    const QString name = QString::fromStdString(answer.base_information().name());
    const auto request = std::ranges::find_if(characterRequests, [&](const TCharacterRequest& request) {
        return request.type == type && (name.isEmpty() || request.name.isEmpty() || request.name == name);
    });
    if (request == characterRequests.end())
        return true;
    const bool isLatest = request->character == characterRequests.back().character;
    // Those before it are never answered.
    characterRequests.erase(characterRequests.begin(), request + 1);
    return isLatest;
}

void TCyclopediaProtocolMessageHandler::handleCyclopediaCharacterInfoMessage(
    const GameserverMessageCyclopediaCharacterInfo& message)
{
    TCharacterInfoStorage& storage = *storages.characterInfo;
    if (!isForLatestCharacter(message))
        return;
    if (message.error_code() != 0) {
        const auto error = protocol::CharacterInfoErrors.toClient<ECharacterInfoErrorType>(message.error_code());
        emit storage.errorReceived(protocol::CharacterInfoTypes.toClient<ECharacterInfoDataType>(message.info_type()),
                                   error);
        return;
    }

    switch (ECharacterInfoDataType(message.info_type())) {
    case ECharacterInfoDataType::BaseInformation:
        return storage.setBaseInformation(read(message.base_information()));
    case ECharacterInfoDataType::GeneralStats:
        return storage.setGeneralStatistics(message.general_statistics());
    case ECharacterInfoDataType::CombatStats:
        checkDamageTypes(message.combat_statistics());
        return storage.setCombatStatistics(message.combat_statistics());
    case ECharacterInfoDataType::RecentDeaths:
        return storage.setRecentDeaths(readDeaths(message));
    case ECharacterInfoDataType::RecentPvpKills:
        return storage.setRecentKills(readKills(message));
    case ECharacterInfoDataType::Achievements:
        read(message.achievements(), *storage.getAchievements());
        return storage.announceAchievements();
    case ECharacterInfoDataType::ItemSummary:
        return storage.setItemSummary(read(message.item_summary(), *storages.appearancesManager));
    case ECharacterInfoDataType::OutfitsAndMounts:
        return storage.setOutfitsMountsSummonSkins(read(message.outfits_mounts_summon_skins()));
    case ECharacterInfoDataType::StoreSummary:
        return storage.setStorePurchases(read(message.store_summary()));
    case ECharacterInfoDataType::Inspection: {
        std::vector<game::TInspectObjectData> objects;
        for (const InspectObjectInformation& entry : message.inspection())
            objects.push_back(game::readInspectedObject(entry, *storages.appearanceInstanceFactory,
                                                        storages.clock->nowMilliseconds()));
        return storage.setInspection(std::move(objects));
    }
    case ECharacterInfoDataType::AccountInformation:
        return storage.setAccountInformation(read(message.account_infos()));
    case ECharacterInfoDataType::Titles:
        return storage.setTitles(read(message.titles()));
    }
}

}

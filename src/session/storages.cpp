#include "analysers/damageinputstorage.h"
#include "analysers/gainwastestorage.h"
#include "analysers/huntingsessionstorage.h"
#include "analysers/impactstorage.h"
#include "analysers/itemtrackingstorage.h"
#include "analysers/partyhuntstorage.h"
#include "analysers/progressstorage.h"
#include "chat/chatchannelstorage.h"
#include "chat/clientchatentryfactory.h"
#include "chat/textstorage.h"
#include "config/actionbaroptions.h"
#include "config/characterconfigurationmanager.h"
#include "config/sidebaroptions.h"
#include "container/containerstorage.h"
#include "container/depotsearchdetailliststorage.h"
#include "container/objectappearanceinstanceinfostorage.h"
#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "cyclopedia/bestiarytracker.h"
#include "cyclopedia/characterinfostorage.h"
#include "cyclopedia/cyclopediamapcharacterconfigurationstorage.h"
#include "cyclopedia/cyclopediamapstorage.h"
#include "cyclopedia/housesstorage.h"
#include "cyclopedia/itempricestorage.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "dailyreward/dailyrewardstorage.h"
#include "effects/effectstorage.h"
#include "exivaoptions/exivaoptionsstorage.h"
#include "friends/friendsstorage.h"
#include "friends/vipstorage.h"
#include "game/gamesessionmetainfo.h"
#include "game/playerdata.h"
#include "game/spells/cooldownstorage.h"
#include "game/statusbarstorage.h"
#include "game/unjustifiedpoints.h"
#include "highscores/highscoresstorage.h"
#include "imbuing/imbuingstorage.h"
#include "market/marketstorage.h"
#include "prey/preyhuntingtaskstorage.h"
#include "questlog/questlogstorage.h"
#include "quickloot/quicklootblackwhiteliststorage.h"
#include "quickloot/quicklootstorage.h"
#include "session/gamesessionbase.h"
#include "shared/time/clockservice.h"
#include "store/storestorage.h"
#include "teamfinder/teamfinderstorage.h"
#include "tournament/tournamentstorages.h"
#include "trade/charactertradestorage.h"
#include "trade/npctradestorage.h"
#include "trade/playertradestorage.h"
#include "world/ambientlightstorage.h"
#include "world/worldmapstorage.h"

namespace velmo::game {

using std::make_shared;

void TGameSessionBase::createStorages(const TGameSessionMetaInfo& metaInfo)
{
    createWorldStorages(metaInfo);
    createChatStorages(metaInfo.maxChatBacklogLength);
    createTradeStorages();
    createPlayerStorages();
    createAnalyserStorages();
    createEncyclopediaStorages();
    createCharacterConfiguration();

    // Last, since it needs the sidebar's options.
    npcTradeStorage =
        make_shared<trade::TNPCTradeStorage>(playerData, containerStorage->getInventoryContainer(), sidebarOptions);
}

void TGameSessionBase::createWorldStorages(const TGameSessionMetaInfo& metaInfo)
{
    worldMapStorage = make_shared<worldmap::TWorldMapStorage>(creatureMovementSpeedCalculator, getClockService());
    ambientLightStorage = make_shared<worldmap::TAmbientLightStorage>(metaInfo.millisecondsForAmbientLightChange);
    effectStorage = make_shared<effects::TEffectStorage>(metaInfo.maximumNumberOfEffects);
    creatureStorage = make_shared<creatures::TCreatureStorage>();
    connect(creatureStorage.get(), &creatures::TCreatureStorage::playerAdded, this,
            &TGameSessionBase::onPlayerCreatureAddedToCreatureStorage);
}

void TGameSessionBase::createChatStorages(quint32 longestBacklog)
{
    textStorage = make_shared<chat::TTextStorage>(getClockService());
    connect(this, &IGameSession::playerCreatureAddedToCreatureStorage, textStorage.get(),
            &chat::TTextStorage::onPlayerCreatureAddedToGameSession);
    chatChannelStorage = make_shared<chat::TChatChannelStorage>(
        longestBacklog, make_shared<chat::TClientChatEntryFactory>(getClockService()));
    chatChannelStorage->openDefaultChannels();
    vipStorage = make_shared<creatures::TVipStorage>();
    friendsStorage = make_shared<friends::TFriendsStorage>();
    exivaOptionsStorage = make_shared<exivaoptions::TExivaOptionsStorage>();
    highscoresStorage = make_shared<highscores::THighscoresStorage>();
    teamFinderStorage = make_shared<teamfinder::TTeamFinderStorage>();
}

void TGameSessionBase::createTradeStorages()
{
    containerStorage = make_shared<container::TContainerStorage>();
    stashStorage = make_shared<container::TStashStorage>();
    objectCountStorage = make_shared<container::TObjectCountStorage>();
    depotSearchDetailListStorage = make_shared<container::TDepotSearchDetailListStorage>();
    objectAppearanceInstanceInfoStorage = make_shared<container::TObjectAppearanceInstanceInfoStorage>();
    quickLootStorage = make_shared<quickloot::TQuickLootStorage>();
    playerTradeStorage = make_shared<trade::TPlayerTradeStorage>();
    characterTradeStorage = make_shared<trade::TCharacterTradeStorage>();
    marketStorage = make_shared<market::TMarketStorage>(appearancesManager, playerData);
    imbuingStorage = make_shared<imbuing::TImbuingStorage>();
    storeStorage = make_shared<store::TStoreStorage>();
    // Only confirmed coins can be sold.
    connect(storeStorage.get(), &store::TStoreStorage::balanceChanged, marketStorage.get(),
            [this] { marketStorage->setCoinCount(storeStorage->getBalance().confirmedBalance); });
    tournamentInformationStorage = make_shared<tournament::TTournamentInformationStorage>(clock);
    tournamentLeaderboardStorage = make_shared<tournament::TTournamentLeaderboardStorage>();
    tournamentLeaderboardWidgetStorage = make_shared<tournament::TTournamentLeaderboardWidgetStorage>();
}

void TGameSessionBase::createPlayerStorages()
{
    unjustifiedPointsStorage = make_shared<TUnjustifiedPointsStorage>();
    cooldownStorage = make_shared<TCooldownStorage>();
    dailyRewardStorage = make_shared<dailyreward::TDailyRewardStorage>();
    preyStorage = make_shared<prey::TPreyStorage>();
    preyHuntingTaskStorage = make_shared<prey::TPreyHuntingTaskStorage>();
    questLogStorage = make_shared<questlog::TQuestLogStorage>();
}

void TGameSessionBase::createAnalyserStorages()
{
    progressStorage = make_shared<cyclopedia::TProgressStorage>();
    connect(playerData.get(), &TPlayerData::experienceGainedOrLost, progressStorage.get(),
            [this](qint64 delta) { progressStorage->onExperienceGained(delta, getClockService()->nowMilliseconds()); });
    huntingSessionStorage = make_shared<cyclopedia::THuntingSessionStorage>(progressStorage);
    damageInputStorage = make_shared<cyclopedia::TDamageInputStorage>();
    impactStorage = make_shared<cyclopedia::TImpactStorage>();
    gainWasteStorage =
        make_shared<cyclopedia::TGainWasteStorage>(itemPriceStorage, objectAppearanceInstanceInfoStorage);
    itemTrackingStorage = make_shared<cyclopedia::TItemTrackingStorage>(appearanceInstanceFactory, itemPriceStorage,
                                                                        clientOptions, getClockService());
    partyHuntStorage = make_shared<cyclopedia::TPartyHuntStorage>();
    connect(this, &IGameSession::playerCreatureAddedToCreatureStorage, partyHuntStorage.get(),
            [this](const std::weak_ptr<creatures::TCreature>& added) {
                const auto* const player = added.lock().get();
                const auto tellOfParty = [this, player] {
                    partyHuntStorage->setPlayerInParty(player->isPartyMember(),
                                                       getClockService()->currentDateTime().toSecsSinceEpoch());
                };
                connect(player, &creatures::TCreature::playerPartyFlagChanged, partyHuntStorage.get(), tellOfParty);
                tellOfParty();
            });
}

void TGameSessionBase::createEncyclopediaStorages()
{
    monsterRaceStorage = make_shared<cyclopedia::TMonsterRaceStorage>();
    monsterBonusEffectStorage = make_shared<cyclopedia::TMonsterBonusEffectStorage>();
    bestiaryTrackerStorage = make_shared<cyclopedia::TBestiaryTrackerStorage>();
    characterInfoStorage = make_shared<cyclopedia::TCharacterInfoStorage>();
    housesStorage = make_shared<cyclopedia::THousesStorage>(clock);
    cyclopediaMapStorage = make_shared<cyclopedia::TCyclopediaMapStorage>();
    connect(this, &IGameSession::playerCreatureAddedToCreatureStorage, cyclopediaMapStorage.get(),
            [map = cyclopediaMapStorage.get()](const std::weak_ptr<creatures::TCreature>& player) {
                connect(player.lock().get(), &creatures::TCreature::positionWasUpdated, map,
                        &cyclopedia::TCyclopediaMapStorage::onPlayerPositionWasUpdated);
            });
}

void TGameSessionBase::createCharacterConfiguration()
{
    actionBarOptions = make_shared<config::TActionBarOptions>();
    quickLootBlackWhitelistStorage = make_shared<quickloot::TQuickLootBlackWhitelistStorage>();
    cyclopediaMapCharacterConfigurationStorage = make_shared<cyclopedia::TCyclopediaMapCharacterConfigurationStorage>();
    sidebarOptions = make_shared<config::TSidebarOptions>();
    statusbarStorage = make_shared<TStatusbarStorage>();
    // clang-format off
    const std::vector<std::shared_ptr<config::ICharacterConfigurationBase>> remembered = {
        itemPriceStorage,
        quickLootBlackWhitelistStorage,
        statusbarStorage,
        sidebarOptions,
        actionBarOptions,
        progressStorage,
        damageInputStorage,
        impactStorage,
        gainWasteStorage,
        itemTrackingStorage,
        questLogStorage,
        cyclopediaMapCharacterConfigurationStorage,
    };
    // clang-format on
    characterConfigurationManager = make_shared<config::TCharacterConfigurationManager>(fileSystemHelper, remembered);
}

cyclopedia::TAnalyserStorages TGameSessionBase::analysers() const
{
    return {itemTrackingStorage, gainWasteStorage, impactStorage,
            damageInputStorage,  progressStorage,  huntingSessionStorage};
}

}

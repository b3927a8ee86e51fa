#include "analysers/gainwastestorage.h"
#include "analysers/itemtrackingstorage.h"
#include "chat/chatprotocolmessagehandler.h"
#include "config/clientoptions.h"
#include "container/containerprotocolmessagehandler.h"
#include "cyclopedia/bestiarytracker.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "dailyreward/dailyrewardprotocolmessagehandler.h"
#include "exivaoptions/exivaoptionshandlers.h"
#include "friends/friendsprotocolmessagehandler.h"
#include "friends/viphandlers.h"
#include "game/blessingsprotocolmessagehandler.h"
#include "game/edittextprotocolmessagehandler.h"
#include "game/gameactionrouter.h"
#include "game/gameprotocolmessagehandler.h"
#include "game/playerprotocolmessagehandler.h"
#include "game/premiumprotocolmessagehandler.h"
#include "game/servermodaldialogprotocolmessagehandler.h"
#include "game/unjustifiedpoints.h"
#include "highscores/highscoresprotocolmessagehandler.h"
#include "imbuing/imbuingprotocolmessagehandler.h"
#include "market/marketprotocolmessagehandler.h"
#include "network/messageconnections.h"
#include "news/newsprotocolmessagehandler.h"
#include "prey/preyhandlers.h"
#include "questlog/questloghandlers.h"
#include "quickloot/quicklootprotocolmessagehandler.h"
#include "reporting/bugreportprotocolmessagehandler.h"
#include "reporting/ruleviolationprotocolmessagehandler.h"
#include "screenshot/screenshotprotocolmessagehandler.h"
#include "session/gamesessionbase.h"
#include "store/storeprotocolmessagehandler.h"
#include "teamfinder/teamfinderprotocolmessagehandler.h"
#include "tournament/tournamentprotocolmessagehandler.h"
#include "trade/charactertradeprotocolmessagehandler.h"
#include "trade/npctradeprotocolmessagehandler.h"
#include "trade/playertradehandlers.h"
#include "tutorial/tutorialprotocolmessagehandler.h"
#include "world/messages/creatureprotocolmessagehandler.h"
#include "world/messages/effectprotocolmessagehandler.h"
#include "world/messages/worldmapprotocolmessagehandler.h"

namespace velmo::game {

using network::TProtocolMessageQueue;
using std::make_shared;

void TGameSessionBase::createProtocolMessageHandlers()
{
    createWorldHandlers();
    createChatHandlers();
    createPlayerHandlers();
    createEncyclopediaHandlers();
    createTradeHandlers();
    createDialogHandlers();
}

void TGameSessionBase::createWorldHandlers()
{
    creatureProtocolMessageHandler = make_shared<creatures::TCreatureProtocolMessageHandler>(
        worldMapStorage, creatureStorage, appearanceInstanceFactory, getClockService());
    worldmapProtocolMessageHandler = make_shared<worldmap::TWorldmapProtocolMessageHandler>(
        worldMapStorage, ambientLightStorage, creatureStorage, effectStorage, appearanceInstanceFactory,
        getClockService(), worldMapViewport, creatureProtocolMessageHandler);
    effectProtocolMessageHandler = make_shared<effects::TEffectProtocolMessageHandler>(
        effectStorage, worldMapStorage, appearanceInstanceFactory, getClockService());
}

void TGameSessionBase::createChatHandlers()
{
    chatProtocolMessageHandler = make_shared<chat::TChatProtocolMessageHandler>(
        effectStorage, textStorage, chatChannelStorage, itemPriceStorage, getClockService(), clientOptions);
    connect(this, &IGameSession::playerCreatureAddedToCreatureStorage, chatProtocolMessageHandler.get(),
            &chat::TChatProtocolMessageHandler::onPlayerCreatureAddedToCreatureStorage);
    connect(this, &IGameSession::worldTournamentTypeSet, chatProtocolMessageHandler.get(),
            &chat::TChatProtocolMessageHandler::onWorldTournamentTypeSet);
    vipProtocolMessageHandler = make_shared<creatures::TVipProtocolMessageHandler>(vipStorage);
    friendsProtocolMessageHandler = make_shared<friends::TFriendsProtocolMessageHandler>(friendsStorage);
    exivaOptionsProtocolMessageHandler =
        make_shared<exivaoptions::TExivaOptionsProtocolMessageHandler>(exivaOptionsStorage);
    highscoresProtocolMessageHandler = make_shared<highscores::THighscoresProtocolMessageHandler>(highscoresStorage);
    teamFinderProtocolMessageHandler = make_shared<teamfinder::TTeamFinderProtocolMessageHandler>(teamFinderStorage);
}

void TGameSessionBase::createPlayerHandlers()
{
    playerProtocolMessageHandler = make_shared<TPlayerProtocolMessageHandler>(
        playerData, creatureStorage, cooldownStorage, getClockService(),
        clientOptions->getBoolOption(config::EClientOption::InspectPlayerAllowAllEnabled));
    gameProtocolMessageHandler = make_shared<TGameProtocolMessageHandler>(creatureMovementSpeedCalculator,
                                                                          appearanceInstanceFactory, getClockService());
    listenToGameProtocolMessageHandler();
    unjustifiedPointsProtocolMessageHandler =
        make_shared<TUnjustifiedPointsProtocolMessageHandler>(unjustifiedPointsStorage);
    blessingsProtocolMessageHandler = make_shared<TBlessingsProtocolMessageHandler>();
    dailyRewardProtocolMessageHandler =
        make_shared<dailyreward::TDailyRewardProtocolMessageHandler>(dailyRewardStorage, appearancesManager);
    screenshotProtocolMessageHandler = make_shared<screenshot::TScreenshotProtocolMessageHandler>();
    preyProtocolMessageHandler =
        make_shared<prey::TPreyProtocolMessageHandler>(preyStorage, preyHuntingTaskStorage, appearanceInstanceFactory);
    questLogProtocolMessageHandler =
        make_shared<questlog::TQuestLogProtocolMessageHandler>(questLogStorage, getClockService());
    newsProtocolMessageHandler = make_shared<news::TNewsProtocolMessageHandler>();
    tutorialProtocolMessageHandler = make_shared<tutorial::TTutorialProtocolMessageHandler>();
}

void TGameSessionBase::createEncyclopediaHandlers()
{
    cyclopediaProtocolMessageHandler = make_shared<cyclopedia::TCyclopediaProtocolMessageHandler>(
        cyclopedia::TCyclopediaStorages{.appearanceInstanceFactory = appearanceInstanceFactory,
                                        .appearancesManager = appearancesManager,
                                        .clock = getClockService(),
                                        .itemTracking = itemTrackingStorage,
                                        .itemPrices = itemPriceStorage,
                                        .gainWaste = gainWasteStorage,
                                        .impact = impactStorage,
                                        .damageInput = damageInputStorage,
                                        .huntingSession = huntingSessionStorage,
                                        .partyHunt = partyHuntStorage,
                                        .monsterRaces = monsterRaceStorage,
                                        .bonusEffects = monsterBonusEffectStorage,
                                        .map = cyclopediaMapStorage,
                                        .characterInfo = characterInfoStorage,
                                        .houses = housesStorage});
    bestiaryTrackerProtocolMessageHandler =
        make_shared<cyclopedia::TBestiaryTrackerProtocolMessageHandler>(bestiaryTrackerStorage);
}

void TGameSessionBase::createTradeHandlers()
{
    containerProtocolMessageHandler = make_shared<container::TContainerProtocolMessageHandler>(
        containerStorage, stashStorage, objectCountStorage, depotSearchDetailListStorage,
        objectAppearanceInstanceInfoStorage, appearanceInstanceFactory, getClockService());
    quickLootProtocolMessageHandler = make_shared<quickloot::TQuickLootProtocolMessageHandler>(
        quickLootStorage, quickLootBlackWhitelistStorage, characterConfigurationManager);
    npcTradeProtocolMessageHandler = make_shared<trade::TNPCTradeProtocolMessageHandler>(
        npcTradeStorage, appearanceInstanceFactory, getClockService());
    playerTradeProtocolMessageHandler = make_shared<trade::TPlayerTradeProtocolMessageHandler>(
        playerTradeStorage, appearanceInstanceFactory, getClockService());
    characterTradeProtocolMessageHandler =
        make_shared<trade::TCharacterTradeProtocolMessageHandler>(characterTradeStorage);
    marketProtocolMessageHandler = make_shared<market::TMarketProtocolMessageHandler>(marketStorage);
    imbuingProtocolMessageHandler = make_shared<imbuing::TImbuingProtocolMessageHandler>(imbuingStorage);

    connect(gainWasteStorage.get(), &cyclopedia::TGainWasteStorage::requestGetObjectInfo,
            containerProtocolMessageHandler.get(), &container::TContainerProtocolMessageHandler::requestGetObjectInfo);
    connect(itemTrackingStorage.get(), &cyclopedia::TItemTrackingStorage::trackedLootAnnounced,
            chatProtocolMessageHandler.get(), &chat::TChatProtocolMessageHandler::showTrackedLoot);
    storeProtocolMessageHandler = make_shared<store::TStoreProtocolMessageHandler>(storeStorage);
    tournamentProtocolMessageHandler = make_shared<tournament::TTournamentProtocolMessageHandler>(
        tournamentInformationStorage, tournamentLeaderboardStorage, tournamentLeaderboardWidgetStorage);
}

void TGameSessionBase::createDialogHandlers()
{
    ruleViolationProtocolMessageHandler = make_shared<reporting::TRuleViolationProtocolMessageHandler>();
    bugReportProtocolMessageHandler = make_shared<reporting::TBugReportProtocolMessageHandler>();
    premiumProtocolMessageHandler = make_shared<TPremiumProtocolMessageHandler>();
    serverModalDialogProtocolMessageHandler = make_shared<TServerModalDialogProtocolMessageHandler>();
    editTextProtocolMessageHandler =
        make_shared<TEditTextProtocolMessageHandler>(appearanceInstanceFactory, getClockService());
}

void TGameSessionBase::listenToGameProtocolMessageHandler()
{
    using THandler = TGameProtocolMessageHandler;
    const THandler* handler = gameProtocolMessageHandler.get();
    connect(handler, &THandler::loginSuccess, this, &IGameSession::gameLoginSuccessful);
    connect(handler, &THandler::expectDisconnect, this, &IGameSession::expectDisconnect);
    connect(handler, &THandler::settingHintsFromServer, this, &TGameSessionBase::onSettingHintsFromServerChanged);
    connect(handler, &THandler::canReportBugsSettingReceived, this, &TGameSessionBase::onCanReportBugsSettingReceived);
    connect(handler, &THandler::worldTypeReceived, this, &TGameSessionBase::onWorldTypeReceived);
    connect(handler, &THandler::worldTournamentTypeRecieved, this, &TGameSessionBase::onWorldTournamentTypeReceived);
}

/// The handlers of messages, besides those of the minimap's markers and of a live session's login and pings. What each
/// of them is joined to follows from the functions that it has. A message that several take in receiveFrom reaches them
/// in this order.
template <typename TVisit>
void TGameSessionBase::visitMessageHandlers(const TVisit& visit) const
{
    const auto visitEach = [&visit](const auto&... handlers) { (visit(*handlers), ...); };
    // clang-format off
    visitEach(creatureProtocolMessageHandler
        , worldmapProtocolMessageHandler
        , effectProtocolMessageHandler
        , playerProtocolMessageHandler
        , gameProtocolMessageHandler
        , chatProtocolMessageHandler
        , containerProtocolMessageHandler
        , quickLootProtocolMessageHandler
        , npcTradeProtocolMessageHandler
        , playerTradeProtocolMessageHandler
        , characterTradeProtocolMessageHandler
        , marketProtocolMessageHandler
        , imbuingProtocolMessageHandler
        , storeProtocolMessageHandler
        , tournamentProtocolMessageHandler
        , vipProtocolMessageHandler
        , friendsProtocolMessageHandler
        , ruleViolationProtocolMessageHandler
        , bugReportProtocolMessageHandler
        , unjustifiedPointsProtocolMessageHandler
        , blessingsProtocolMessageHandler
        , dailyRewardProtocolMessageHandler
        , exivaOptionsProtocolMessageHandler
        , highscoresProtocolMessageHandler
        , teamFinderProtocolMessageHandler
        , serverModalDialogProtocolMessageHandler
        , editTextProtocolMessageHandler
        , premiumProtocolMessageHandler
        , screenshotProtocolMessageHandler
        , cyclopediaProtocolMessageHandler
        , bestiaryTrackerProtocolMessageHandler
        , preyProtocolMessageHandler
        , questLogProtocolMessageHandler
        , newsProtocolMessageHandler
        , tutorialProtocolMessageHandler
    );
    // clang-format on
}

void TGameSessionBase::connectProtocolMessageHandlers()
{
    const TProtocolMessageQueue& queue = *protocolMessageQueue;
    shared::connectGuarded(&queue, &TProtocolMessageQueue::receivedPlayerDataCurrentMessage, this,
                           &TGameSessionBase::onMessageAtEndOfLoginRampUpReceived);

    visitMessageHandlers([this, &queue](auto& handler) {
        if constexpr (requires { handler.receiveFrom(queue); })
            handler.receiveFrom(queue);
        addParticipant(*gameActionRouter, handler);
    });
}

void TGameSessionBase::connectLiveMessages()
{
    const TProtocolMessageQueue& queue = *protocolMessageQueue;
    visitMessageHandlers([&queue](auto& handler) {
        if constexpr (requires { handler.receiveLiveFrom(queue); })
            handler.receiveLiveFrom(queue);
        if constexpr (requires { handler.sendTo(queue); })
            handler.sendTo(queue);
    });
    sendGameActionsTo(queue);
}

}

#include "analysers/impactstorage.h"
#include "analysers/itemtrackingstorage.h"
#include "battlelist/battlelistgameactionhandler.h"
#include "chat/chatgameactionhandler.h"
#include "container/containergameactionhandler.h"
#include "dailyreward/dailyrewardgameactionhandler.h"
#include "dailyreward/dailyrewardprotocolmessagehandler.h"
#include "exivaoptions/exivaoptionshandlers.h"
#include "friends/viphandlers.h"
#include "friends/vipstorage.h"
#include "game/gameactionrouter.h"
#include "game/playerdata.h"
#include "game/playergameactionhandler.h"
#include "game/playerprotocolmessagehandler.h"
#include "game/spells/spelltable.h"
#include "gameactions/chatgameactionprovider.h"
#include "gameactions/containergameactionprovider.h"
#include "gameactions/creaturesgameactionhandler.h"
#include "gameactions/genericchatgameactionprovider.h"
#include "gameactions/genericgameactionhandler.h"
#include "gameactions/genericobjectgameactionprovider.h"
#include "gameactions/playergameactionproviders.h"
#include "gameactions/usewithgameactionhandler.h"
#include "gameactions/vipwidgetgameactionprovider.h"
#include "gameactions/worldmapgameactionhandlers.h"
#include "gameactions/worldmapgameactionprovider.h"
#include "keyboard/actionbuttongameactionhandler.h"
#include "market/marketprotocolmessagehandler.h"
#include "prey/preyhandlers.h"
#include "questlog/questloghandlers.h"
#include "quickloot/quicklootgameactionhandler.h"
#include "screenshot/screenshotprotocolmessagehandler.h"
#include "session/gameservergamesession.h"
#include "store/storegameactionhandler.h"
#include "tournament/tournamentprotocolmessagehandler.h"
#include "trade/playertradehandlers.h"
#include "tutorial/tutorialprotocolmessagehandler.h"

namespace velmo::game {

void TGameSessionBase::createGameActionHandlers()
{
    // Providers
    genericChatGameActionProvider =
        std::make_shared<input::TGenericChatGameActionProvider>(chatChannelStorage, vipStorage);
    partyGameActionProvider = std::make_shared<creatures::TPartyGameActionProvider>(creatureStorage, playerData);
    inspectPlayerGameActionProvider =
        std::make_shared<creatures::TInspectPlayerGameActionProvider>(creatureStorage, clientOptions);
    genericObjectGameActionProvider = std::make_shared<input::TGenericObjectGameActionProvider>(
        creatureStorage, genericChatGameActionProvider, partyGameActionProvider, inspectPlayerGameActionProvider,
        quickLootBlackWhitelistStorage);
    battleListGameActionProvider =
        std::make_shared<creatures::TBattleListGameActionProvider>(genericObjectGameActionProvider);
    worldMapGameActionProvider =
        std::make_shared<worldmap::TWorldMapGameActionProvider>(worldMapPicker, genericObjectGameActionProvider);
    containerGameActionProvider = std::make_shared<container::TContainerGameActionProvider>(
        containerStorage, stashStorage, depotSearchDetailListStorage, genericObjectGameActionProvider,
        appearancesManager);
    chatGameActionProvider = std::make_shared<chat::TChatGameActionProvider>(
        chatChannelStorage, genericChatGameActionProvider, clientOptions);
    vipWidgetGameActionProvider =
        std::make_shared<creatures::TVipWidgetGameActionProvider>(vipStorage, exivaOptionsStorage);

    // Handlers
    genericGameActionHandler =
        std::make_shared<input::TGenericGameActionHandler>(containerStorage, clientOptions, analysers());
    connect(genericGameActionHandler.get(), &input::TGenericGameActionHandler::showCharacterSelectionDialog, this,
            &IGameSession::showCharacterSelectionDialog);
    creaturesGameActionHandler = std::make_shared<creatures::TCreaturesGameActionHandler>(
        creatureStorage, clipboardHelper, worldMapRenderProvider, clientOptions);
    containerGameActionHandler = std::make_shared<container::TContainerGameActionHandler>(
        clientOptions, containerStorage, objectAppearanceInstanceInfoStorage, appearancesManager);
    worldMapGameActionHandler = std::make_shared<worldmap::TWorldMapGameActionHandler>();
    useWithGameActionHandler = std::make_shared<input::TUseWithGameActionHandler>();
    playerGameActionHandler = std::make_shared<TPlayerGameActionHandler>(creatureStorage, playerData);
    chatGameActionHandler = std::make_shared<chat::TChatGameActionHandler>(chatChannelStorage, textStorage,
                                                                           clientOptions, getClockService());
    vipGameActionHandler = std::make_shared<creatures::TVipGameActionHandler>(vipStorage);
    exivaOptionsGameActionHandler = std::make_shared<exivaoptions::TExivaOptionsGameActionHandler>(
        exivaOptionsProtocolMessageHandler, exivaOptionsStorage);
    playerTradeGameActionHandler = std::make_shared<trade::TPlayerTradeGameActionHandler>(creatureStorage);
    storeGameActionHandler = std::make_shared<store::TStoreGameActionHandler>(storeProtocolMessageHandler);
    battleListGameActionHandler = std::make_shared<creatures::TBattleListGameActionHandler>(
        sidebarOptions, creatureStorage, battleListRenderProvider);
    marketGameActionHandler = std::make_shared<market::TMarketGameActionHandler>(marketProtocolMessageHandler);
    dailyRewardGameActionHandler = std::make_shared<dailyreward::TDailyRewardGameActionHandler>(
        dailyRewardProtocolMessageHandler, playerData, dailyRewardStorage);
    quickLootGameActionHandler = std::make_shared<quickloot::TQuickLootGameActionHandler>(
        quickLootProtocolMessageHandler, quickLootBlackWhitelistStorage, clientOptions);
    preyGameActionHandler = std::make_shared<prey::TPreyGameActionHandler>(preyProtocolMessageHandler);
    questLogGameActionHandler = std::make_shared<questlog::TQuestLogGameActionHandler>(questLogStorage);
}

/// Those that take or publish game actions in every kind of session, besides the handlers of messages, in the order in
/// which they see each action. What each of them is joined to follows from the functions that it has.
template <typename TVisit>
void TGameSessionBase::visitActionParticipants(const TVisit& visit) const
{
    const auto visitEach = [&visit](const auto&... participants) { (visit(*participants), ...); };
    // clang-format off
    visitEach(creaturesGameActionHandler
        , playerGameActionHandler
        , genericGameActionHandler
        , containerGameActionHandler
        , worldMapGameActionHandler
        , useWithGameActionHandler
        , chatGameActionHandler
        , vipGameActionHandler
        , playerTradeGameActionHandler
        , battleListGameActionHandler
        , quickLootGameActionHandler
        , storeGameActionHandler
        , exivaOptionsGameActionHandler
        , marketGameActionHandler
        , dailyRewardGameActionHandler
        , preyGameActionHandler
        , questLogGameActionHandler
        , playerData
        , vipStorage
        , impactStorage
        , itemTrackingStorage
    );
    // clang-format on
}

void TGameSessionBase::connectGameActionHandlers()
{
    visitActionParticipants([this](auto& participant) { addParticipant(*gameActionRouter, participant); });
}

void TGameSessionBase::sendGameActionsTo(const network::TProtocolMessageQueue& queue) const
{
    visitActionParticipants([&queue](auto& participant) {
        if constexpr (requires { participant.sendTo(queue); })
            participant.sendTo(queue);
    });
}

void TGameserverGameSession::setUpActionButtons()
{
    actionButtonGameActionHandler = std::make_shared<keyboard::TActionButtonGameActionHandler>(
        clientOptions, [](const QString& text) { return findSpellByWords(text).spell != ESpell::None; });
    addHandlers(*gameActionRouter, actionButtonGameActionHandler);
    addPublishers(*gameActionRouter, actionButtonGameActionHandler);
}

}

#include "gamewindow/widgets/widgetcatalog.h"

#include "container/containerprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "gamewindow/analysers/analyticsselectorwidgetcontroller.h"
#include "gamewindow/analysers/damageinputwidgetcontroller.h"
#include "gamewindow/analysers/huntingsessionwidgetcontroller.h"
#include "gamewindow/analysers/impactwidgetcontroller.h"
#include "gamewindow/analysers/lootandwastewidgetcontroller.h"
#include "gamewindow/analysers/loottrackingwidgetcontroller.h"
#include "gamewindow/analysers/partyhuntwidgetcontroller.h"
#include "gamewindow/analysers/progresswidgetcontroller.h"
#include "gamewindow/battlelist/battlelistcontrollerstorage.h"
#include "gamewindow/bestiarytracker/bestiarytrackerwidgetcontroller.h"
#include "gamewindow/container/containerstoragecontroller.h"
#include "gamewindow/depot/depotsearchwidgetcontroller.h"
#include "gamewindow/prey/preywidgetcontroller.h"
#include "gamewindow/questlog/questtrackerwidgetcontroller.h"
#include "gamewindow/skills/skillswidgetcontroller.h"
#include "gamewindow/spells/spelllistwidgetcontroller.h"
#include "gamewindow/tournament/tournamentleaderboardwidgetcontroller.h"
#include "gamewindow/trade/npctradecontroller.h"
#include "gamewindow/trade/playertradecontroller.h"
#include "gamewindow/unjustifiedpoints/unjustifiedpointswidgetcontroller.h"
#include "gamewindow/vip/vipwidgetcontroller.h"
#include "trade/npctradeprotocolmessagehandler.h"
#include "trade/playertradehandlers.h"

namespace velmo::gamewindow {

/// For a controller that takes only the window's item and the engine.
template <typename Controller>
static std::unique_ptr<TSidebarWidgetControllerBase> create(const TWidgetServices& services)
{
    return std::make_unique<Controller>(services.gameWindowItem, services.engine);
}

static std::unique_ptr<TSidebarWidgetControllerBase> createSkills(const TWidgetServices& services)
{
    auto skills = std::make_unique<TSkillsWidgetController>(services.gameWindowItem, services.engine);
    skills->setPremiumTimeStorage(services.premiumTimeStorage);
    return skills;
}

template <typename Controller, cyclopedia::EGainWaste... which>
static std::unique_ptr<TSidebarWidgetControllerBase> createAnalyser(const TWidgetServices& services)
{
    auto analyser = std::make_unique<Controller>(which..., services.gameWindowItem, services.engine);
    analyser->setPremiumTimeStorage(services.premiumTimeStorage);
    return analyser;
}

static void listenToNPCTrade(const game::IGameSession& session, TWidgetRequests* requests)
{
    using THandler = trade::TNPCTradeProtocolMessageHandler;
    const THandler* const handler = session.getNPCTradeProtocolMessageHandler().get();
    QObject::connect(handler, &THandler::requestOpenNPCTradeWidget, requests, &TWidgetRequests::open);
    QObject::connect(handler, &THandler::requestCloseNPCTradeWidget, requests, &TWidgetRequests::close);
}

static void listenToPlayerTrade(const game::IGameSession& session, TWidgetRequests* requests)
{
    using THandler = trade::TPlayerTradeProtocolMessageHandler;
    const THandler* const handler = session.getPlayerTradeProtocolMessageHandler().get();
    QObject::connect(handler, &THandler::requestOpenPlayerTradeWidget, requests, &TWidgetRequests::open);
    QObject::connect(handler, &THandler::requestClosePlayerTradeWidget, requests, &TWidgetRequests::close);
}

static void listenToDepotSearch(const game::IGameSession& session, TWidgetRequests* requests)
{
    using THandler = container::TContainerProtocolMessageHandler;
    const THandler* const handler = session.getContainerProtocolMessageHandler().get();
    QObject::connect(handler, &THandler::requestOpenDepotSearchWidget, requests, &TWidgetRequests::open);
    QObject::connect(handler, &THandler::requestCloseDepotSearchWidget, requests, &TWidgetRequests::close);
}

static std::unique_ptr<TSidebarWidgetControllerBase> createDepotSearch(const TWidgetServices& services)
{
    return std::make_unique<TDepotSearchWidgetController>(services.mouseMapper, services.eventFilterManager,
                                                          services.clientOptions, services.gameWindowItem,
                                                          services.engine);
}

TWidgetCatalog makeWidgetCatalog()
{
    TWidgetCatalog catalog;

    // What the player opens and closes
    catalog.toggled.push_back({EWidgetType::Skills, createSkills});
    catalog.toggled.push_back({EWidgetType::Vip, [](const TWidgetServices& services) {
                                   return std::make_unique<TVipWidgetController>(services.gameWindowItem,
                                                                                 services.engine, services.dialogParent,
                                                                                 services.mouseMapper);
                               }});
    catalog.toggled.push_back({EWidgetType::UnjustifiedPoints, create<TUnjustifiedPointsWidgetController>});
    catalog.toggled.push_back({EWidgetType::SpellList, create<TSpellListWidgetController>});
    catalog.toggled.push_back({EWidgetType::BestiaryTracker, create<TBestiaryTrackerWidgetController>});
    catalog.toggled.push_back({.type = EWidgetType::TournamentLeaderboard,
                               .create = create<TTournamentLeaderboardWidgetController>,
                               .isForTournamentWorlds = true});

    using enum cyclopedia::EGainWaste;
    using TLootAndWaste = TLootAndWasteWidgetController;
    catalog.toggled.push_back({EWidgetType::AnalyticsSelector, createAnalyser<TAnalyticsSelectorWidgetController>});
    catalog.toggled.push_back({.type = EWidgetType::HuntingSessionAnalyser,
                               .create = createAnalyser<THuntingSessionWidgetController>,
                               .closesWhenPremiumEnds = true});
    catalog.toggled.push_back({EWidgetType::LootAnalyser, createAnalyser<TLootAndWaste, Looted>});
    catalog.toggled.push_back({EWidgetType::WasteAnalyser, createAnalyser<TLootAndWaste, Wasted>});
    catalog.toggled.push_back({EWidgetType::ImpactAnalyser, createAnalyser<TImpactWidgetController>});
    catalog.toggled.push_back({EWidgetType::DamageInputAnalyser, createAnalyser<TDamageInputWidgetController>});
    catalog.toggled.push_back({EWidgetType::ProgressAnalyser, createAnalyser<TProgressWidgetController>});
    catalog.toggled.push_back({EWidgetType::LootTracker, createAnalyser<TLootTrackingWidgetController>});
    catalog.toggled.push_back({EWidgetType::PartyHuntAnalyser, createAnalyser<TPartyHuntWidgetController>});
    catalog.toggled.push_back({EWidgetType::QuestTracker, create<TQuestTrackerWidgetController>});
    catalog.toggled.push_back({EWidgetType::Prey, create<TPreyWidgetController>});

    // What the server opens
    catalog.requested.push_back({create<TNPCTradeController>, listenToNPCTrade});
    catalog.requested.push_back(
        {.create = create<TPlayerTradeController>, .listen = listenToPlayerTrade, .isReplacedByNewRequest = true});
    catalog.requested.push_back(
        {.create = createDepotSearch, .listen = listenToDepotSearch, .savesOptionsWhenClosed = true});

    // Of which there can be several
    catalog.groups.push_back([](const TWidgetServices& services) {
        return std::make_unique<TBattleListControllerStorage>(services.sidebarManager, services.mouseMapper,
                                                              services.premiumTimeStorage, services.gameWindowItem,
                                                              services.dialogParent);
    });
    catalog.groups.push_back([](const TWidgetServices& services) {
        return std::make_unique<TContainerStorageController>(services.sidebarManager, services.mouseMapper,
                                                             services.clientOptions, services.gameWindowItem);
    });

    return catalog;
}

}

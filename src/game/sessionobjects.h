#pragma once

/// What every game session has, one of each, as OBJECT(module, Name, member): the class is velmo::module::TName, the
/// getter of IGameSession is getName, and TGameSessionBase keeps it in the member. The classes are only declared here.
/// The objects are released from the last to the first.

// clang-format off
#define VELMO_SESSION_OBJECTS(OBJECT) \
    /* General */ \
    OBJECT(appearances, AppearancesManager, appearancesManager) \
    OBJECT(appearances, AppearanceInstanceFactory, appearanceInstanceFactory) \
    OBJECT(cyclopedia, ItemPriceStorage, itemPriceStorage) \
    OBJECT(worldmap, WorldMapViewport, worldMapViewport) \
    OBJECT(creatures, CreatureMovementSpeedCalculator, creatureMovementSpeedCalculator) \
    OBJECT(renderer, WorldMapCamera, worldMapCamera) \
    OBJECT(game, PlayerData, playerData) \
    OBJECT(questlog, QuestLogStorage, questLogStorage) \
    OBJECT(game, GameActionRouter, gameActionRouter) \
    /* Storages */ \
    OBJECT(worldmap, WorldMapStorage, worldMapStorage) \
    OBJECT(worldmap, AmbientLightStorage, ambientLightStorage) \
    OBJECT(creatures, CreatureStorage, creatureStorage) \
    OBJECT(chat, TextStorage, textStorage) \
    OBJECT(chat, ChatChannelStorage, chatChannelStorage) \
    OBJECT(container, ContainerStorage, containerStorage) \
    OBJECT(container, StashStorage, stashStorage) \
    OBJECT(container, ObjectCountStorage, objectCountStorage) \
    OBJECT(container, DepotSearchDetailListStorage, depotSearchDetailListStorage) \
    OBJECT(container, ObjectAppearanceInstanceInfoStorage, objectAppearanceInstanceInfoStorage) \
    OBJECT(creatures, VipStorage, vipStorage) \
    OBJECT(game, CooldownStorage, cooldownStorage) \
    OBJECT(game, UnjustifiedPointsStorage, unjustifiedPointsStorage) \
    OBJECT(prey, PreyStorage, preyStorage) \
    OBJECT(prey, PreyHuntingTaskStorage, preyHuntingTaskStorage) \
    OBJECT(cyclopedia, ProgressStorage, progressStorage) \
    OBJECT(cyclopedia, CyclopediaMapCharacterConfigurationStorage, cyclopediaMapCharacterConfigurationStorage) \
    OBJECT(game, StatusbarStorage, statusbarStorage) \
    OBJECT(config, ActionBarOptions, actionBarOptions) \
    OBJECT(config, SidebarOptions, sidebarOptions) \
    OBJECT(quickloot, QuickLootBlackWhitelistStorage, quickLootBlackWhitelistStorage) \
    OBJECT(cyclopedia, HuntingSessionStorage, huntingSessionStorage) \
    OBJECT(cyclopedia, DamageInputStorage, damageInputStorage) \
    OBJECT(cyclopedia, ImpactStorage, impactStorage) \
    OBJECT(cyclopedia, GainWasteStorage, gainWasteStorage) \
    OBJECT(cyclopedia, ItemTrackingStorage, itemTrackingStorage) \
    OBJECT(config, CharacterConfigurationManager, characterConfigurationManager) \
    OBJECT(market, MarketStorage, marketStorage) \
    OBJECT(trade, NPCTradeStorage, npcTradeStorage) \
    OBJECT(trade, PlayerTradeStorage, playerTradeStorage) \
    OBJECT(friends, FriendsStorage, friendsStorage) \
    OBJECT(store, StoreStorage, storeStorage) \
    OBJECT(imbuing, ImbuingStorage, imbuingStorage) \
    OBJECT(dailyreward, DailyRewardStorage, dailyRewardStorage) \
    OBJECT(quickloot, QuickLootStorage, quickLootStorage) \
    OBJECT(cyclopedia, PartyHuntStorage, partyHuntStorage) \
    OBJECT(cyclopedia, MonsterRaceStorage, monsterRaceStorage) \
    OBJECT(cyclopedia, CyclopediaMapStorage, cyclopediaMapStorage) \
    OBJECT(cyclopedia, MonsterBonusEffectStorage, monsterBonusEffectStorage) \
    OBJECT(cyclopedia, HousesStorage, housesStorage) \
    OBJECT(cyclopedia, BestiaryTrackerStorage, bestiaryTrackerStorage) \
    OBJECT(exivaoptions, ExivaOptionsStorage, exivaOptionsStorage) \
    OBJECT(cyclopedia, CharacterInfoStorage, characterInfoStorage) \
    OBJECT(tournament, TournamentInformationStorage, tournamentInformationStorage) \
    OBJECT(tournament, TournamentLeaderboardStorage, tournamentLeaderboardStorage) \
    OBJECT(tournament, TournamentLeaderboardWidgetStorage, tournamentLeaderboardWidgetStorage) \
    OBJECT(trade, CharacterTradeStorage, characterTradeStorage) \
    OBJECT(highscores, HighscoresStorage, highscoresStorage) \
    OBJECT(teamfinder, TeamFinderStorage, teamFinderStorage) \
    /* Handlers of messages */ \
    OBJECT(chat, ChatProtocolMessageHandler, chatProtocolMessageHandler) \
    OBJECT(game, PlayerProtocolMessageHandler, playerProtocolMessageHandler) \
    OBJECT(game, GameProtocolMessageHandler, gameProtocolMessageHandler) \
    OBJECT(container, ContainerProtocolMessageHandler, containerProtocolMessageHandler) \
    OBJECT(market, MarketProtocolMessageHandler, marketProtocolMessageHandler) \
    OBJECT(trade, NPCTradeProtocolMessageHandler, npcTradeProtocolMessageHandler) \
    OBJECT(trade, PlayerTradeProtocolMessageHandler, playerTradeProtocolMessageHandler) \
    OBJECT(questlog, QuestLogProtocolMessageHandler, questLogProtocolMessageHandler) \
    OBJECT(friends, FriendsProtocolMessageHandler, friendsProtocolMessageHandler) \
    OBJECT(game, ServerModalDialogProtocolMessageHandler, serverModalDialogProtocolMessageHandler) \
    OBJECT(reporting, RuleViolationProtocolMessageHandler, ruleViolationProtocolMessageHandler) \
    OBJECT(reporting, BugReportProtocolMessageHandler, bugReportProtocolMessageHandler) \
    OBJECT(game, EditTextProtocolMessageHandler, editTextProtocolMessageHandler) \
    OBJECT(store, StoreProtocolMessageHandler, storeProtocolMessageHandler) \
    OBJECT(news, NewsProtocolMessageHandler, newsProtocolMessageHandler) \
    OBJECT(game, PremiumProtocolMessageHandler, premiumProtocolMessageHandler) \
    OBJECT(tutorial, TutorialProtocolMessageHandler, tutorialProtocolMessageHandler) \
    OBJECT(prey, PreyProtocolMessageHandler, preyProtocolMessageHandler) \
    OBJECT(imbuing, ImbuingProtocolMessageHandler, imbuingProtocolMessageHandler) \
    OBJECT(game, BlessingsProtocolMessageHandler, blessingsProtocolMessageHandler) \
    OBJECT(dailyreward, DailyRewardProtocolMessageHandler, dailyRewardProtocolMessageHandler) \
    OBJECT(cyclopedia, CyclopediaProtocolMessageHandler, cyclopediaProtocolMessageHandler) \
    OBJECT(cyclopedia, BestiaryTrackerProtocolMessageHandler, bestiaryTrackerProtocolMessageHandler) \
    OBJECT(quickloot, QuickLootProtocolMessageHandler, quickLootProtocolMessageHandler) \
    OBJECT(screenshot, ScreenshotProtocolMessageHandler, screenshotProtocolMessageHandler) \
    OBJECT(tournament, TournamentProtocolMessageHandler, tournamentProtocolMessageHandler) \
    OBJECT(highscores, HighscoresProtocolMessageHandler, highscoresProtocolMessageHandler) \
    OBJECT(teamfinder, TeamFinderProtocolMessageHandler, teamFinderProtocolMessageHandler) \
    OBJECT(trade, CharacterTradeProtocolMessageHandler, characterTradeProtocolMessageHandler) \
    /* Drawing */ \
    OBJECT(renderer, RenderVolumeProvider, renderVolumeProvider) \
    OBJECT(worldmap, WorldMapRenderProvider, worldMapRenderProvider) \
    OBJECT(worldmap, WorldMapPicker, worldMapPicker) \
    OBJECT(effects, NumericalEffectRenderProvider, numericalEffectRenderProvider) \
    OBJECT(worldmap, CreatureHUDRenderProvider, creatureHUDRenderProvider) \
    OBJECT(chat, TextOverlayRenderProvider, textOverlayRenderProvider) \
    OBJECT(container, ContainerRenderProvider, containerRenderProvider) \
    OBJECT(creatures, BattleListRenderProvider, battleListRenderProvider) \
    /* Actions */ \
    OBJECT(creatures, BattleListGameActionProvider, battleListGameActionProvider) \
    OBJECT(worldmap, WorldMapGameActionProvider, worldMapGameActionProvider) \
    OBJECT(container, ContainerGameActionProvider, containerGameActionProvider) \
    OBJECT(chat, ChatGameActionProvider, chatGameActionProvider) \
    OBJECT(creatures, VipWidgetGameActionProvider, vipWidgetGameActionProvider) \
    OBJECT(input, GenericGameActionHandler, genericGameActionHandler)

/// Those that only the session itself needs: they have no getter.
#define VELMO_INNER_SESSION_OBJECTS(OBJECT) \
    /* Storages */ \
    OBJECT(effects, EffectStorage, effectStorage) \
    /* Handlers of messages */ \
    OBJECT(creatures, CreatureProtocolMessageHandler, creatureProtocolMessageHandler) \
    OBJECT(worldmap, WorldmapProtocolMessageHandler, worldmapProtocolMessageHandler) \
    OBJECT(effects, EffectProtocolMessageHandler, effectProtocolMessageHandler) \
    OBJECT(creatures, VipProtocolMessageHandler, vipProtocolMessageHandler) \
    OBJECT(game, UnjustifiedPointsProtocolMessageHandler, unjustifiedPointsProtocolMessageHandler) \
    OBJECT(exivaoptions, ExivaOptionsProtocolMessageHandler, exivaOptionsProtocolMessageHandler) \
    OBJECT(minimap, MinimapProtocolMessageHandler, minimapProtocolMessageHandler) \
    /* Drawing */ \
    OBJECT(renderer, NextFrameUpdater, nextFrameUpdater) \
    /* Actions */ \
    OBJECT(input, GenericChatGameActionProvider, genericChatGameActionProvider) \
    OBJECT(creatures, PartyGameActionProvider, partyGameActionProvider) \
    OBJECT(creatures, InspectPlayerGameActionProvider, inspectPlayerGameActionProvider) \
    OBJECT(input, GenericObjectGameActionProvider, genericObjectGameActionProvider) \
    OBJECT(creatures, CreaturesGameActionHandler, creaturesGameActionHandler) \
    OBJECT(game, PlayerGameActionHandler, playerGameActionHandler) \
    OBJECT(container, ContainerGameActionHandler, containerGameActionHandler) \
    OBJECT(worldmap, WorldMapGameActionHandler, worldMapGameActionHandler) \
    OBJECT(input, UseWithGameActionHandler, useWithGameActionHandler) \
    OBJECT(chat, ChatGameActionHandler, chatGameActionHandler) \
    OBJECT(creatures, VipGameActionHandler, vipGameActionHandler) \
    OBJECT(trade, PlayerTradeGameActionHandler, playerTradeGameActionHandler) \
    OBJECT(store, StoreGameActionHandler, storeGameActionHandler) \
    OBJECT(prey, PreyGameActionHandler, preyGameActionHandler) \
    OBJECT(creatures, BattleListGameActionHandler, battleListGameActionHandler) \
    OBJECT(dailyreward, DailyRewardGameActionHandler, dailyRewardGameActionHandler) \
    OBJECT(questlog, QuestLogGameActionHandler, questLogGameActionHandler) \
    OBJECT(quickloot, QuickLootGameActionHandler, quickLootGameActionHandler) \
    OBJECT(exivaoptions, ExivaOptionsGameActionHandler, exivaOptionsGameActionHandler) \
    OBJECT(market, MarketGameActionHandler, marketGameActionHandler)

#define VELMO_DECLARE_CLASS(module, Name, member) namespace velmo::module { class T##Name; }
VELMO_SESSION_OBJECTS(VELMO_DECLARE_CLASS)
VELMO_INNER_SESSION_OBJECTS(VELMO_DECLARE_CLASS)
#undef VELMO_DECLARE_CLASS
// clang-format on

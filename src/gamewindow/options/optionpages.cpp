#include "gamewindow/options/optionpages.h"

#include "gamewindow/panels/buttonbarcontroller.h"

#include <QCoreApplication>

namespace velmo::gamewindow {

using namespace config;
using T = TOptionRow;

namespace {

TOptionPage controls()
{
    return {
        "controls",
        QT_TRID_NOOP("options_page_controls"),
        {{.caption = QT_TRID_NOOP("options_group_mouse"),
          .rows = {{.option = ControlSchemeIndex, .text = QT_TRID_NOOP("options_control_scheme"), .control = T::Choice},
                   {.option = LootSchemeIndex,
                    .text = QT_TRID_NOOP("options_loot_scheme"),
                    .control = T::Choice,
                    .needs = T::TNeed{ControlSchemeIndex, 1}},
                   {.option = QuickLootAllCorpsesOnCoordinateEnabled, .text = QT_TRID_NOOP("options_loot_all_bodies")},
                   {.option = DragAndDropDefaultActionIsMoveAll,
                    .text = QT_TRID_NOOP("options_drag_whole_stack"),
                    .tooltip = QT_TRID_NOOP("options_drag_whole_stack_tooltip")},
                   {.option = AutoChaseEnabled,
                    .text = QT_TRID_NOOP("options_auto_chase"),
                    .tooltip = QT_TRID_NOOP("options_auto_chase_tooltip")}}},
         {.caption = QT_TRID_NOOP("options_group_keyboard"),
          .rows = {{.option = KeyboardDelayUseDefault, .text = QT_TRID_NOOP("options_standard_key_delay")},
                   {.option = KeyboardDelayMs,
                    .text = QT_TRID_NOOP("options_key_delay"),
                    .control = T::Slider,
                    .needs = T::TNeed{KeyboardDelayUseDefault, false}},
                   {.option = RotateWithShift,
                    .text = QT_TRID_NOOP("options_turn_with_shift"),
                    .lead = QT_TRID_NOOP("options_turn_with")},
                   {.option = RotateWithCtrl, .text = QT_TRID_NOOP("options_turn_with_ctrl"), .isBeside = true},
                   {.option = RotateWithAlt, .text = QT_TRID_NOOP("options_turn_with_alt"), .isBeside = true}}},
         {.caption = QT_TRID_NOOP("options_group_pointer"),
          .rows = {{.option = MouseSystemCursor, .text = QT_TRID_NOOP("options_system_cursor")},
                   {.option = MouseAnimatedCursor,
                    .text = QT_TRID_NOOP("options_animated_cursor"),
                    .needs = T::TNeed{MouseSystemCursor, false}},
                   {.option = MouseBigCursor,
                    .text = QT_TRID_NOOP("options_big_cursor"),
                    .needs = T::TNeed{MouseSystemCursor, false}},
                   {.option = MouseHighlightTarget, .text = QT_TRID_NOOP("options_highlight_target")}}}}};
}

TOptionPage hotkeys()
{
    return {
        "hotkeys",
        QT_TRID_NOOP("options_page_hotkeys"),
        {{.document = "OptionsPreset.qml",
          .documentTexts = {QT_TRID_NOOP("options_preset"), QT_TRID_NOOP("options_new_preset_tooltip"),
                            QT_TRID_NOOP("options_copy_preset_tooltip"), QT_TRID_NOOP("options_rename_preset_tooltip"),
                            QT_TRID_NOOP("options_delete_preset_tooltip"), QT_TRID_NOOP("options_choose_by_vocation"),
                            QT_TRID_NOOP("options_keys_while_chat_is"), QT_TRID_NOOP("options_chat_off"),
                            QT_TRID_NOOP("options_chat_on")}},
         {.document = "OptionsNewHotkey.qml",
          .documentTexts = {QT_TRID_NOOP("options_new_hotkey_for"), QT_TRID_NOOP("options_new_spell"),
                            QT_TRID_NOOP("options_new_object"), QT_TRID_NOOP("options_new_text")}}},
        "OptionsHotkeys.qml"};
}

TOptionPage actionBars()
{
    return {
        "actionbars",
        QT_TRID_NOOP("options_page_actionbars"),
        {{.caption = QT_TRID_NOOP("options_page_actionbars"),
          .rows = {{.option = ActionBarShowAction1, .text = QT_TRID_NOOP("options_show_actionbar1")},
                   {.option = ActionBarShowAction2, .text = QT_TRID_NOOP("options_show_actionbar2"), .isBeside = true},
                   {.option = ActionBarLocked, .text = QT_TRID_NOOP("options_lock_actionbars"), .isBeside = true}}},
         {.caption = QT_TRID_NOOP("options_group_on_buttons"),
          .rows = {{.option = ActionButtonShowHotkey, .text = QT_TRID_NOOP("options_button_hotkey")},
                   {.option = ActionButtonShowSpellParameters, .text = QT_TRID_NOOP("options_button_parameter")},
                   {.option = ActionButtonShowCooldownNumber, .text = QT_TRID_NOOP("options_button_cooldown_number")},
                   {.option = ActionButtonShowAmount, .text = QT_TRID_NOOP("options_button_amount")},
                   {.option = ActionButtonShowGraphicalCooldown, .text = QT_TRID_NOOP("options_button_cooldown")},
                   {.option = ActionButtonAllowTooltip, .text = QT_TRID_NOOP("options_button_tooltip")}},
          .columns = 2,
          .document = "OptionsActionButtons.qml"},
         {.caption = QT_TRID_NOOP("options_group_empty_actionbars"),
          .document = "OptionsEmptyActionBars.qml",
          .documentTexts = {QT_TRID_NOOP("options_empty_actionbar1"), QT_TRID_NOOP("options_empty_actionbar2")}}}};
}

TOptionPage interface()
{
    return {"interface",
            QT_TRID_NOOP("options_page_interface"),
            {{.caption = QT_TRID_NOOP("options_group_around_map"),
              .rows = {{.option = StatusBarEnabled, .text = QT_TRID_NOOP("options_status_bar")},
                       {.option = StatusPanelEnabled, .text = QT_TRID_NOOP("options_status_panel")},
                       {.option = CooldownBarEnabled, .text = QT_TRID_NOOP("options_cooldown_bar")},
                       {.option = ShowDailyRemainingTournamentPlaytimeIndicator,
                        .text = QT_TRID_NOOP("options_tournament_playtime")}},
              .columns = 2},
             {.caption = QT_TRID_NOOP("options_loot_value"),
              .rows = {{.option = ColorizeLootStyle,
                        .text = QT_TRID_NOOP("options_loot_value"),
                        .control = T::LootPictures}}},
             {.caption = QT_TRID_NOOP("options_group_buttons"),
              .document = "OptionsButtonBar.qml",
              .documentTexts = barButtonTexts()}}};
}

TOptionPage namesAndBars()
{
    constexpr T::TNeed Own{PlayerHudEnabled};
    constexpr T::TNeed Others{CreatureHudEnabled};
    return {"names",
            QT_TRID_NOOP("options_page_names"),
            {{.caption = QT_TRID_NOOP("options_group_own_character"),
              .rows = {{.option = PlayerHudEnabled, .text = QT_TRID_NOOP("options_show_hud")},
                       {.option = PlayerShowName, .text = QT_TRID_NOOP("options_hud_name"), .needs = Own},
                       {.option = PlayerShowHealth, .text = QT_TRID_NOOP("options_hud_health"), .needs = Own},
                       {.option = PlayerShowMana, .text = QT_TRID_NOOP("options_hud_mana"), .needs = Own},
                       {.option = PlayerShowMarks, .text = QT_TRID_NOOP("options_hud_marks"), .needs = Own},
                       {.option = PlayerHudBarStyle,
                        .text = QT_TRID_NOOP("options_hud_arcs"),
                        .needs = Own,
                        .isInverted = true}},
              .explainsRows = true,
              .isHalf = true},
             {.caption = QT_TRID_NOOP("options_group_other_creatures"),
              .rows = {{.option = CreatureHudEnabled, .text = QT_TRID_NOOP("options_show_hud")},
                       {.option = CreatureShowName, .text = QT_TRID_NOOP("options_hud_name"), .needs = Others},
                       {.option = CreatureShowHealth, .text = QT_TRID_NOOP("options_hud_health"), .needs = Others},
                       {.option = CreatureShowMarks, .text = QT_TRID_NOOP("options_hud_marks"), .needs = Others},
                       {.option = CreatureShowNpcIcon, .text = QT_TRID_NOOP("options_hud_npc_marks"), .needs = Others}},
              .explainsRows = true,
              .isHalf = true},
             {.caption = QT_TRID_NOOP("options_group_fights"),
              .rows = {{.option = CombatShowFrames, .text = QT_TRID_NOOP("options_combat_frames")},
                       {.option = CombatShowPvpFrames, .text = QT_TRID_NOOP("options_pvp_frames")}},
              .columns = 2}}};
}

TOptionPage messages()
{
    constexpr T::TNeed Shown{GameWindowShowMessages};
    return {
        "messages",
        QT_TRID_NOOP("options_page_messages"),
        {{.caption = QT_TRID_NOOP("options_group_on_map"),
          .rows =
              {{.option = GameWindowShowMessages, .text = QT_TRID_NOOP("options_map_messages")},
               {.option = GameWindowShowPrivateMessages, .text = QT_TRID_NOOP("options_map_private"), .needs = Shown},
               {.option = GameWindowShowOwnSpells, .text = QT_TRID_NOOP("options_map_own_spells"), .needs = Shown},
               {.option = GameWindowShowOthersSpells, .text = QT_TRID_NOOP("options_map_other_spells"), .needs = Shown},
               {.option = GameWindowShowPotionMessages, .text = QT_TRID_NOOP("options_map_potions"), .needs = Shown},
               {.option = GameWindowShowLootMessages, .text = QT_TRID_NOOP("options_map_loot"), .needs = Shown},
               {.option = GameWindowShowHotkeyUsageMessages,
                .text = QT_TRID_NOOP("options_map_hotkeys"),
                .needs = Shown},
               {.option = GameWindowShowBoostedCreatureMessages,
                .text = QT_TRID_NOOP("options_map_boosted"),
                .needs = Shown},
               {.option = GameWindowShowOfflineTrainingMessages,
                .text = QT_TRID_NOOP("options_map_training"),
                .needs = Shown},
               {.option = GameWindowShowStoreMessages, .text = QT_TRID_NOOP("options_map_store"), .needs = Shown},
               {.option = GameWindowShowTextualEffects, .text = QT_TRID_NOOP("options_map_numbers")}},
          .explainsRows = true,
          .isHalf = true},
         {.caption = QT_TRID_NOOP("options_group_in_chat"),
          .rows = {{.option = ConsoleShowTimestamps, .text = QT_TRID_NOOP("options_chat_times")},
                   {.option = ConsoleShowLevels, .text = QT_TRID_NOOP("options_chat_levels")},
                   {.option = ConsoleShowInfoMessages, .text = QT_TRID_NOOP("options_chat_information")},
                   {.option = ConsoleShowEventMessages, .text = QT_TRID_NOOP("options_chat_events")},
                   {.option = ConsoleShowStatusMessagesOwn, .text = QT_TRID_NOOP("options_chat_own_status")},
                   {.option = ConsoleShowStatusMessagesOfOthers, .text = QT_TRID_NOOP("options_chat_other_status")},
                   {.option = ConsoleShowJoinLeaveMessages, .text = QT_TRID_NOOP("options_chat_join_leave")},
                   {.option = OpenCharacterTrackingChannelOnLogin,
                    .text = QT_TRID_NOOP("options_chat_tracking"),
                    .tooltip = QT_TRID_NOOP("options_chat_tracking_tooltip")}},
          .explainsRows = true,
          .isHalf = true}}};
}

TOptionPage graphics()
{
    constexpr T::TNeed Lit{LightEffectsEnabled};
    return {
        "graphics",
        QT_TRID_NOOP("options_page_graphics"),
        {{.caption = QT_TRID_NOOP("options_group_drawing"),
          .rows = {{.option = RendererIndex,
                    .text = QT_TRID_NOOP("options_renderer"),
                    .control = T::Choice,
                    .hint = QT_TRID_NOOP("options_from_next_start")},
                   {.option = AntialiasingMode, .text = QT_TRID_NOOP("options_antialiasing"), .control = T::Choice},
                   {.option = GameWindowScaleOnlyByEvenMultiples, .text = QT_TRID_NOOP("options_whole_scale")},
                   {.option = VSyncEnabled,
                    .text = QT_TRID_NOOP("options_vsync"),
                    .needsShaders = true,
                    .hint = QT_TRID_NOOP("options_from_next_start")},
                   {.option = FrameRateLimitEnabled, .text = QT_TRID_NOOP("options_limit_frame_rate")},
                   {.option = FrameRateLimit,
                    .text = QT_TRID_NOOP("options_limit_frame_rate"),
                    .control = T::Slider,
                    .needs = T::TNeed{FrameRateLimitEnabled},
                    .isBeside = true}},
          .document = "OptionsFrameRate.qml"},
         {.caption = QT_TRID_NOOP("options_group_light"),
          .rows = {{.option = LightEffectsEnabled, .text = QT_TRID_NOOP("options_light_effects"), .needsShaders = true},
                   {.option = LightAmbientLevel,
                    .text = QT_TRID_NOOP("options_light_ambient"),
                    .control = T::Slider,
                    .needs = Lit,
                    .needsShaders = true},
                   {.option = LightLevelSeparatorLevel,
                    .text = QT_TRID_NOOP("options_light_floors"),
                    .control = T::Slider,
                    .needs = Lit,
                    .needsShaders = true},
                   {.option = LightAttenuationCloudsIndoor,
                    .text = QT_TRID_NOOP("options_light_indoor"),
                    .control = T::Slider,
                    .needs = Lit,
                    .needsShaders = true}}}}};
}

TOptionPage screenshots()
{
    constexpr T::TNeed Taken{ScreenshotsAutoScreenshotsEnabled};
    return {
        "screenshots",
        QT_TRID_NOOP("options_page_screenshots"),
        {{.caption = QT_TRID_NOOP("options_group_pictures"),
          .rows = {{.option = ScreenshotsOnlyGameWindow, .text = QT_TRID_NOOP("options_screenshot_map_only")},
                   {.option = ScreenshotsUseBacklog, .text = QT_TRID_NOOP("options_screenshot_backlog")}},
          .document = "OptionsScreenshotFolder.qml",
          .documentTexts = {QT_TRID_NOOP("options_open_screenshots")}},
         {.caption = QT_TRID_NOOP("options_group_automatic"),
          .rows =
              {{.option = ScreenshotsAutoScreenshotsEnabled, .text = QT_TRID_NOOP("options_screenshot_automatic")},
               {.option = ScreenshotsLevelUpEnabled, .text = QT_TRID_NOOP("options_screenshot_level"), .needs = Taken},
               {.option = ScreenshotsSkillUpEnabled, .text = QT_TRID_NOOP("options_screenshot_skill"), .needs = Taken},
               {.option = ScreenshotsAchievementEnabled,
                .text = QT_TRID_NOOP("options_screenshot_achievement"),
                .needs = Taken},
               {.option = ScreenshotsBestiaryPartlyEnabled,
                .text = QT_TRID_NOOP("options_screenshot_bestiary_first"),
                .needs = Taken},
               {.option = ScreenshotsBestiaryFullEnabled,
                .text = QT_TRID_NOOP("options_screenshot_bestiary_full"),
                .needs = Taken},
               {.option = ScreenshotsTrackedLootEnabled,
                .text = QT_TRID_NOOP("options_screenshot_loot"),
                .needs = Taken},
               {.option = ScreenshotsRewardChestEnabled,
                .text = QT_TRID_NOOP("options_screenshot_reward"),
                .needs = Taken},
               {.option = ScreenshotsBossKillEnabled, .text = QT_TRID_NOOP("options_screenshot_boss"), .needs = Taken},
               {.option = ScreenshotsDeathPvEEnabled, .text = QT_TRID_NOOP("options_screenshot_death"), .needs = Taken},
               {.option = ScreenshotsDeathPvPEnabled,
                .text = QT_TRID_NOOP("options_screenshot_death_pvp"),
                .needs = Taken},
               {.option = ScreenshotsPlayerKillFullEnabled,
                .text = QT_TRID_NOOP("options_screenshot_kill"),
                .needs = Taken},
               {.option = ScreenshotsPlayerKillAssistEnabled,
                .text = QT_TRID_NOOP("options_screenshot_assist"),
                .needs = Taken},
               {.option = ScreenshotsPvPAttackEnabled,
                .text = QT_TRID_NOOP("options_screenshot_attack"),
                .needs = Taken},
               {.option = ScreenshotsLowHitPointsEnabled,
                .text = QT_TRID_NOOP("options_screenshot_low_health"),
                .needs = Taken},
               {.option = ScreenshotsNewMaxDamageEnabled,
                .text = QT_TRID_NOOP("options_screenshot_damage"),
                .needs = Taken},
               {.option = ScreenshotsNewMaxHealingEnabled,
                .text = QT_TRID_NOOP("options_screenshot_healing"),
                .needs = Taken}},
          .columns = 2}}};
}

TOptionPage safety()
{
    return {"safety",
            QT_TRID_NOOP("options_page_safety"),
            {{.caption = QT_TRID_NOOP("options_group_ask_before"),
              .rows = {{.option = StoreAskBeforeBuyingProducts, .text = QT_TRID_NOOP("options_ask_store")},
                       {.option = StashAskBeforeStowContainerContent, .text = QT_TRID_NOOP("options_ask_stash")},
                       {.option = LinkCopyWarningEnabled, .text = QT_TRID_NOOP("options_ask_link")}}},
             {.caption = QT_TRID_NOOP("options_group_login"),
              .rows = {{.option = QuickLogin, .text = QT_TRID_NOOP("options_quick_login")},
                       {.option = ConnectionStabilityOptimizationEnabled,
                        .text = QT_TRID_NOOP("options_second_connection")}}},
             {.caption = QT_TRID_NOOP("options_group_privacy"),
              .rows = {{.option = InspectPlayerAllowAllEnabled,
                        .text = QT_TRID_NOOP("options_inspect_all"),
                        .hint = QT_TRID_NOOP("options_from_next_login")}}}}};
}

TOptionPage backup()
{
    return {"backup",
            QT_TRID_NOOP("options_page_backup"),
            {{.caption = QT_TRID_NOOP("options_group_backup"),
              .document = "OptionsBackup.qml",
              .documentTexts = {QT_TRID_NOOP("options_backup_save"), QT_TRID_NOOP("options_backup_load")}},
             {.caption = QT_TRID_NOOP("options_group_older_client"),
              .document = "OptionsOlderClient.qml",
              .documentTexts = {QT_TRID_NOOP("options_import_folder"), QT_TRID_NOOP("options_import_file")}}}};
}

}

const std::vector<TOptionPage>& optionPages()
{
    static const std::vector<TOptionPage> pages = {controls(), hotkeys(),  actionBars(),  interface(), namesAndBars(),
                                                   messages(), graphics(), screenshots(), safety(),    backup()};
    return pages;
}

}

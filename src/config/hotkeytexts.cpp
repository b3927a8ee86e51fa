#include "config/hotkeytexts.h"

#include "config/hotkeyoptions.h"
#include "config/sidebarwidgets.h"

#include <QCoreApplication>

namespace velmo::config {
namespace {

std::vector<const char*> widgetActionKeys()
{
    std::vector<const char*> keys;
    for (const TSidebarWidget& widget : SidebarWidgets) {
        if (widget.hotkeyText)
            keys.push_back(widget.hotkeyText);
        if (widget.type == shared::EWidgetType::PartyList)
            keys.push_back(QT_TRID_NOOP("hotkey_action_OpenSecondaryBattleList"));
    }
    return keys;
}

/// The groups of the options dialog with their actions: each key ends with the action's name. Players' files hold these
/// names, the misspelt ones, too. The buttons of the action bars are named by a pattern.
const struct {
    const char* captionKey;
    std::vector<const char*> actionKeys;
} Groups[] = {
    {QT_TRID_NOOP("hotkey_group_movement"),
     {QT_TRID_NOOP("hotkey_action_GoNorth"), QT_TRID_NOOP("hotkey_action_GoWest"),
      QT_TRID_NOOP("hotkey_action_GoSouth"), QT_TRID_NOOP("hotkey_action_GoEast"),
      QT_TRID_NOOP("hotkey_action_GoNorthWest"), QT_TRID_NOOP("hotkey_action_GoSouthWest"),
      QT_TRID_NOOP("hotkey_action_GoNorthEast"), QT_TRID_NOOP("hotkey_action_GoSouthEast"),
      QT_TRID_NOOP("hotkey_action_StopPlayer"), QT_TRID_NOOP("hotkey_action_ToggleMounted")}},
    {QT_TRID_NOOP("hotkey_group_fighting"),
     {QT_TRID_NOOP("hotkey_action_AttackNextTarget"), QT_TRID_NOOP("hotkey_action_AttackPreviousTarget"),
      QT_TRID_NOOP("hotkey_action_SetCombatModeOffensive"), QT_TRID_NOOP("hotkey_action_SetCombatModeBalanced"),
      QT_TRID_NOOP("hotkey_action_SetCombatModeDefensive"), QT_TRID_NOOP("hotkey_action_ToggleChaseOpponents"),
      QT_TRID_NOOP("hotkey_action_ToggleSecureMode"), QT_TRID_NOOP("hotkey_action_SetPvPModeDove"),
      QT_TRID_NOOP("hotkey_action_SetPvPModeWhiteHand"), QT_TRID_NOOP("hotkey_action_SetPvPModeYellowHand"),
      QT_TRID_NOOP("hotkey_action_SetPvPModeRedFist")}},
    {QT_TRID_NOOP("hotkey_group_chat"),
     {QT_TRID_NOOP("hotkey_action_PressEnterInChat"), QT_TRID_NOOP("hotkey_action_ChatModeOff"),
      QT_TRID_NOOP("hotkey_action_ChatModeOn"), QT_TRID_NOOP("hotkey_action_ChatModeTemporaryOn"),
      QT_TRID_NOOP("hotkey_action_NextChannel"), QT_TRID_NOOP("hotkey_action_PreviousChannel"),
      QT_TRID_NOOP("hotkey_action_OpenChannelList"), QT_TRID_NOOP("hotkey_action_CloseCurrentChannel"),
      QT_TRID_NOOP("hotkey_action_ShowDefaultChannel"), QT_TRID_NOOP("hotkey_action_OpenServerChannel"),
      QT_TRID_NOOP("hotkey_action_OpenLootChannel"), QT_TRID_NOOP("hotkey_action_OpenNPCChannel"),
      QT_TRID_NOOP("hotkey_action_OpenHelpChannel"),
      QT_TRID_NOOP("hotkey_action_ToggleShowServermessagesInCurrentChannel"),
      QT_TRID_NOOP("hotkey_action_ShowIgnorelist"), QT_TRID_NOOP("hotkey_action_SelectAll"),
      QT_TRID_NOOP("hotkey_action_Copy")}},
    {QT_TRID_NOOP("hotkey_group_minimap"),
     {QT_TRID_NOOP("hotkey_action_MinimapFloorUp"), QT_TRID_NOOP("hotkey_action_MinimapFloorDown"),
      QT_TRID_NOOP("hotkey_action_MinimapZoomIn"), QT_TRID_NOOP("hotkey_action_MinimapZoomOut"),
      QT_TRID_NOOP("hotkey_action_MinimapScrollNorth"), QT_TRID_NOOP("hotkey_action_MinimapScrollEast"),
      QT_TRID_NOOP("hotkey_action_MinimapScrollSouth"), QT_TRID_NOOP("hotkey_action_MinimapScrollWest"),
      QT_TRID_NOOP("hotkey_action_MinimapCenter")}},
    {QT_TRID_NOOP("hotkey_group_widgets"), widgetActionKeys()},
    {QT_TRID_NOOP("hotkey_group_dialogs"),
     {QT_TRID_NOOP("hotkey_action_ShowOptions"),
      QT_TRID_NOOP("hotkey_action_ShowOptionsHotkeys"),
      QT_TRID_NOOP("hotkey_action_ShowItemInformation"),
      QT_TRID_NOOP("hotkey_action_ShowBestiary"),
      QT_TRID_NOOP("hotkey_action_ShowCharms"),
      QT_TRID_NOOP("hotkey_action_ShowCyclopediaMap"),
      QT_TRID_NOOP("hotkey_action_ShowCharacterInfo"),
      QT_TRID_NOOP("hotkey_action_ShowQuestlog"),
      QT_TRID_NOOP("hotkey_action_ShowPrey"),
      QT_TRID_NOOP("hotkey_action_OpenRewardWall"),
      QT_TRID_NOOP("hotkey_action_ShowCompendium"),
      QT_TRID_NOOP("hotkey_action_OpenTournamentDialog"),
      QT_TRID_NOOP("hotkey_action_OpenManageLootContainer"),
      QT_TRID_NOOP("hotkey_action_FriendList"),
      QT_TRID_NOOP("hotkey_action_FriendInvites"),
      QT_TRID_NOOP("hotkey_action_AccountSearch"),
      QT_TRID_NOOP("hotkey_action_Badges"),
      QT_TRID_NOOP("hotkey_action_FriendsConfiguration"),
      QT_TRID_NOOP("hotkey_action_JoinTeam"),
      QT_TRID_NOOP("hotkey_action_AssembleTeam"),
      QT_TRID_NOOP("hotkey_action_ShowExivaOptions"),
      QT_TRID_NOOP("hotkey_action_Bugreport")}},
    {QT_TRID_NOOP("hotkey_group_interface"),
     {QT_TRID_NOOP("hotkey_action_ToggleActionBar1"), QT_TRID_NOOP("hotkey_action_ToggleActionBar2"),
      QT_TRID_NOOP("hotkey_action_NextHotkeyPreset"), QT_TRID_NOOP("hotkey_action_PreviousHotkeyPreset"),
      QT_TRID_NOOP("hotkey_action_ToggleFullscreen"), QT_TRID_NOOP("hotkey_action_ToggleCreatureHudsVisible"),
      QT_TRID_NOOP("hotkey_action_ClearOldestMessage"), QT_TRID_NOOP("hotkey_action_ToggleFPSLagIndicator"),
      QT_TRID_NOOP("hotkey_action_ToggleDailyRemainingTournamentPlaytimeIndicator"),
      QT_TRID_NOOP("hotkey_action_TakeScreenshot"), QT_TRID_NOOP("hotkey_action_ShowLenshelp")}},
    {QT_TRID_NOOP("hotkey_group_character"),
     {QT_TRID_NOOP("hotkey_action_RequestOutfitsFromServer"), QT_TRID_NOOP("hotkey_action_ToggleExiaAllowAll"),
      QT_TRID_NOOP("hotkey_action_ChangeCharacter"), QT_TRID_NOOP("hotkey_action_Logout")}},
};

}

const char* hotkeyActionOf(const char* textKey)
{
    return textKey + sizeof "hotkey_action_" - 1;
}

std::optional<std::pair<int, int>> actionButtonOf(const QString& action)
{
    int bar = 0;
    int button = 0;
    if (sscanf(action.toLatin1(), "TriggerActionButton_%d.%d", &bar, &button) != 2)
        return std::nullopt;
    return std::pair(bar, button);
}

QString hotkeyActionText(const QString& action)
{
    if (const auto button = actionButtonOf(action))
        return actionButtonName(button->first, button->second);

    for (const auto& group : Groups) {
        for (const char* key : group.actionKeys)
            if (action == QLatin1String(hotkeyActionOf(key)))
                return qtTrId(key);
    }
    return action;
}

std::vector<THotkeyActionGroup> hotkeyActionGroups()
{
    std::vector<THotkeyActionGroup> groups;
    for (const auto& [captionKey, actionKeys] : Groups) {
        THotkeyActionGroup group{qtTrId(captionKey), {}};
        for (const char* key : actionKeys)
            group.actions += hotkeyActionOf(key);
        groups.push_back(group);
    }
    return groups;
}

QString actionButtonName(int bar, int button)
{
    return qtTrId("actionbar_button_identifier")
        .arg(QString::number(bar), QString::number(button).rightJustified(2, '0'));
}

}

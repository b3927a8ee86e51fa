#include "keyboard/hotkeyactions.h"

#include "chat/chatchannelidentifier.h"
#include "config/hotkeyoptions.h"
#include "config/hotkeytexts.h"
#include "config/sidebarwidgets.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"

namespace velmo::keyboard {

using namespace input;

namespace {
using TActions = std::map<QString, TGameActionPointer>;

struct TNumberedName {
    const char* name;
    int number;
};

constexpr TNumberedName PlainActions[] = {
    {"PressEnterInChat", EGameActionType::PressEnterInChat},
    {"MinimapFloorUp", EGameActionType::MinimapFloorUp},
    {"MinimapFloorDown", EGameActionType::MinimapFloorDown},
    {"MinimapZoomIn", EGameActionType::MinimapZoomIn},
    {"MinimapZoomOut", EGameActionType::MinimapZoomOut},
    {"MinimapScrollNorth", EGameActionType::MinimapScrollNorth},
    {"MinimapScrollEast", EGameActionType::MinimapScrollEast},
    {"MinimapScrollSouth", EGameActionType::MinimapScrollSouth},
    {"MinimapScrollWest", EGameActionType::MinimapScrollWest},
    {"MinimapCenter", EGameActionType::MinimapCenter},
    {"ToggleChaseOpponents", EGameActionType::ToggleChaseOpponents},
    {"ToggleSecureMode", EGameActionType::ToggleSecureMode},
    {"ShowQuestlog", EGameActionType::ShowQuestlog},
    {"ShowIgnorelist", EGameActionType::ShowIgnorelist},
    {"ShowExivaOptions", EGameActionType::ShowExivaOptions},
    {"ToggleFPSLagIndicator", EGameActionType::ToggleFPSLagIndicator},
    {"ToggleDailyRemainingTournamentPlaytimeIndicator",
     EGameActionType::ToggleDailyRemainingTournamentPlaytimeIndicator},
    {"Bugreport", EGameActionType::ReportBug},
    {"NextHotkeyPreset", EGameActionType::NextHotkeyPreset},
    {"PreviousHotkeyPreset", EGameActionType::PreviousHotkeyPreset},
    {"StopPlayer", EGameActionType::StopPlayer},
    {"ToggleFullscreen", EGameActionType::ToggleFullscreen},
    {"ShowLenshelp", EGameActionType::StartLenshelp},
    {"OpenRewardWall", EGameActionType::RequestOpenRewardWall},
    {"OpenManageLootContainer", EGameActionType::OpenManageLootContainer},
    // Players' files spell it like this.
    {"ToggleExiaAllowAll", EGameActionType::ToggleExivaAllowAll},
};

constexpr std::pair<const char*, EOptionsPage> OptionsPages[] = {
    {"ShowOptions", EOptionsPage::Controls},
    {"ShowOptionsHotkeys", EOptionsPage::Hotkeys},
};
constexpr std::pair<const char*, ECyclopediaPage> CyclopediaPages[] = {
    {"ShowItemInformation", ECyclopediaPage::Items},   {"ShowBestiary", ECyclopediaPage::Bestiary},
    {"ShowCharacterInfo", ECyclopediaPage::Character}, {"ShowCharms", ECyclopediaPage::Charms},
    {"ShowCyclopediaMap", ECyclopediaPage::Map},
};
constexpr std::pair<const char*, ESocialPage> SocialPages[] = {
    {"FriendList", ESocialPage::FriendList},
    {"FriendInvites", ESocialPage::Invites},
    {"AccountSearch", ESocialPage::AccountSearch},
    {"Badges", ESocialPage::Badges},
    {"FriendsConfiguration", ESocialPage::Configuration},
    {"JoinTeam", ESocialPage::JoinTeam},
    {"AssembleTeam", ESocialPage::AssembleTeam},
};
constexpr TNumberedName CombatModes[] = {
    {"SetCombatModeOffensive", 1}, {"SetCombatModeBalanced", 2}, {"SetCombatModeDefensive", 3}};
constexpr TNumberedName PvPModes[] = {
    {"SetPvPModeDove", 0}, {"SetPvPModeWhiteHand", 1}, {"SetPvPModeYellowHand", 2}, {"SetPvPModeRedFist", 3}};
constexpr TNumberedName ChatModes[] = {{"ChatModeOff", 0}, {"ChatModeOn", 1}, {"ChatModeTemporaryOn", 2}};
constexpr TNumberedName ActionBars[] = {{"ToggleActionBar1", 1}, {"ToggleActionBar2", 2}};

constexpr const char* Movements[] = {"GoNorth",     "GoWest",      "GoSouth",     "GoEast",
                                     "GoNorthWest", "GoSouthWest", "GoNorthEast", "GoSouthEast"};

template <typename Action, typename Rows>
void add(TActions& actions, const Rows& rows)
{
    for (const auto& [name, value] : rows)
        actions[name] = makeGameAction<Action>(value);
}

TActions makeHotkeyActions()
{
    const auto openChannel = [](const chat::TChatChannelIdentifierPointer& channel) {
        return makeGameAction<TGameActionChatChannel>(EGameActionType::OpenChatChannel, channel);
    };
    TActions actions = {
        {"OpenHelpChannel", openChannel(chat::makeHelpChannelIdentifier())},
        {"ShowDefaultChannel", openChannel(chat::makeLocalChatChannelIdentifier())},
        {"OpenServerChannel", openChannel(chat::makeServerLogChannelIdentifier())},
        {"OpenNPCChannel", openChannel(chat::makeNpcChatChannelIdentifier())},
        {"OpenLootChannel", openChannel(chat::makeLootChannelIdentifier())},
        {"OpenSecondaryBattleList", makeGameAction<TGameActionOpenSecondaryBattleListInSpecificSidebar>()},
        {"ToggleMounted", makeGameAction<TGameActionToggleMounted>()},
        {"RequestOutfitsFromServer", makeGameAction<TGameActionRequestOutfitsFromServer>()},
        {"Logout", makeGameAction<TGameActionQuitGame>(true)},
        {"SelectAll", makeGameAction<TGameActionSelectAllText>()},
        {"ClearOldestMessage", makeGameAction<TGameActionClearOldestMessageFromMapwindow>()},
        {"ToggleCreatureHudsVisible", makeGameAction<TGameActionToggleCreatureHudsVisible>()},
        {"OpenChannelList", makeGameAction<TGameActionGetChatChannelList>()},
        {"CloseCurrentChannel", makeGameAction<TGameActionCloseCurrentChatChannel>()},
        {"ToggleShowServermessagesInCurrentChannel",
         makeGameAction<TGameActionToggleServerLogSubscriptionInCurrentChatChannel>()},
        {"NextChannel", makeGameAction<TGameActionDisplayNextChatChannelTab>()},
        {"PreviousChannel", makeGameAction<TGameActionDisplayPreviousChatChannelTab>()},
        {"AttackNextTarget", makeGameAction<TGameActionAttackNextTarget>()},
        {"AttackPreviousTarget", makeGameAction<TGameActionAttackPreviousTarget>()},
        {"Copy", makeGameAction<TGameActionRequestCopySelectedTextToClipboard>()},
        {"ChangeCharacter", makeGameAction<TGameActionChangeCharacter>()},
        {"TakeScreenshot", makeGameAction<TGameActionTakeManualScreenshot>()},
        {"ShowPrey", makeGameAction<TGameActionOpenPreyDialog>()},
        {"ShowCompendium", makeGameAction<TGameActionOpenNewsDialog>(0)},
        {"OpenTournamentDialog", makeGameAction<TGameActionOpenTournamentDialog>()},
    };
    add<TGameActionSimple>(actions, PlainActions);
    for (const config::TSidebarWidget& widget : config::SidebarWidgets)
        if (widget.hotkeyText)
            actions[config::hotkeyActionOf(widget.hotkeyText)] = makeGameAction<TGameActionToggleWidget>(widget.type);
    add<TGameActionOpenOptionsMenuDialog>(actions, OptionsPages);
    add<TGameActionOpenCyclopedia>(actions, CyclopediaPages);
    add<TGameActionOpenSocialDialog>(actions, SocialPages);
    add<TGameActionSetCombatMode>(actions, CombatModes);
    add<TGameActionSetPvPMode>(actions, PvPModes);
    add<TGameActionSwitchChatMode>(actions, ChatModes);
    add<TGameActionToggleActionBar>(actions, ActionBars);

    for (int bar = 1; bar <= config::NumberOfActionBars; ++bar) {
        for (int button = 1; button <= config::ButtonsOfActionBar; ++button)
            actions[config::actionButtonTriggerActionName(bar, button)] =
                makeGameAction<TGameActionActionButtonTriggered>(bar, button);
    }
    for (const char* movement : Movements)
        actions[movement] = nullptr;
    return actions;
}

TGameActionPointer createObjectAction(const config::THotkeyActionSetting& setting)
{
    const auto location = std::make_shared<TLocationUnknownContext>();
    std::shared_ptr<IGameActionContext> object;
    if (setting.liquidType)
        object = std::make_shared<TLiquidObjectApperanceTypeGameActionContext>(setting.useObject, *setting.liquidType);
    else
        object = std::make_shared<TObjectApperanceTypeGameActionContext>(setting.useObject);

    switch (setting.useType) {
    case config::EHotkeyUseObjectType::Use:
        return makeGameAction<TGameActionUse>(location, object);
    case config::EHotkeyUseObjectType::UseOnYourself:
        return makeGameAction<TGameActionUseOnYourself>(location, object);
    case config::EHotkeyUseObjectType::UseOnTarget:
        return makeGameAction<TGameActionUseOnTarget>(location, object);
    case config::EHotkeyUseObjectType::SelectUseTarget:
        return makeGameAction<TGameActionUseWith>(location, object);
    case config::EHotkeyUseObjectType::Equip:
        return makeGameAction<TGameActionTryToEquip>(setting.useObject, setting.liquidType, setting.useEquipSmartMode);
    }
    return nullptr;
}
}

const std::map<QString, TGameActionPointer>& hotkeyActions()
{
    static const TActions actions = makeHotkeyActions();
    return actions;
}

TGameActionPointer createGameActionForHotkeyActionSetting(const config::THotkeyActionSetting& setting)
{
    if (!setting.chatText.isEmpty())
        return makeGameAction<TGameActionSetCurrentChatChannelInputText>(setting.chatText, setting.sendAutomatically);
    if (!setting.action.isEmpty()) {
        const auto action = hotkeyActions().find(setting.action);
        return action == hotkeyActions().end() ? nullptr : action->second;
    }
    return setting.useObject == 0 ? nullptr : createObjectAction(setting);
}

}

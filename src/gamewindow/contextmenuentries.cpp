#include "gamewindow/contextmenuentries.h"

#include "chat/chatchannelidentifier.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"

#include <algorithm>
#include <array>

namespace velmo::gamewindow {

using namespace input;
using namespace EGameActionType;

// clang-format off
namespace contextmenus {

using TMenu = const std::vector<int>;

TMenu Map = {
    Look, InspectObject, OpenCyclopedia, Use, UseWith, OpenInNewWindow, Wrap, Unwrap, Rotate, QuickLoot, BrowseField,
    ContextMenuSeparator, ReportMapBug,
    ContextMenuSeparator, PlayerTradeItem,
    ContextMenuSeparator, AddToLootList, RemoveFromLootList,
    ContextMenuSeparator, StartTalkingToNPC, AttackCreature, StopAttacking, FollowCreature, StopFollowing,
    ContextMenuSeparator, OpenMessageToChatChannel, InvitePlayerToPrivateChatChannel, AddNewVip,
    IgnoreName, UnignoreName, RecentlyTraded,
    InviteToParty, JoinParty, RevokePartyInvitation, PassPartyLeadership, JoinAggression,
    RequestOutfitsFromServer, BuyHirelingNameOrSexChange, MountPlayer, UnmountPlayer, OpenPreyDialog,
    SetSharedExperience, LeaveParty,
    InspectPlayer, AskToInspectPlayer, InviteToInspectPlayer, AllowToInspectPlayer, RevokeToInspectPlayer,
    ContextMenuSeparator, ReportName, ReportBot, ReportHireling,
    ContextMenuSeparator, CopyCreatureName,
};

TMenu BattleList = {
    StartTalkingToNPC, AttackCreature, StopAttacking, FollowCreature, StopFollowing,
    Look, LookAtCreature,
    ContextMenuSeparator, OpenMessageToChatChannel, InvitePlayerToPrivateChatChannel, AddNewVip,
    IgnoreName, UnignoreName,
    InviteToParty, JoinParty, RevokePartyInvitation, PassPartyLeadership, JoinAggression,
    InspectPlayer, AskToInspectPlayer, InviteToInspectPlayer, AllowToInspectPlayer, RevokeToInspectPlayer,
    ContextMenuSeparator, ReportName, ReportBot, ReportHireling,
    ContextMenuSeparator, CopyCreatureName,
};

TMenu Object = {
    Look, InspectObject, OpenCyclopedia, Use, UseWith, Open, OpenInNewWindow, OpenParentContainer, QuickLoot,
    Wrap, Unwrap,
    ContextMenuSeparator, MoveUp, Rotate, PlayerTradeItem, MarketBrowse,
    ContextMenuSeparator, OpenManageLootContainer, AddToLootList, RemoveFromLootList,
    ContextMenuSeparator, StashOpenStowStackDialog, StashStowType, StashStowContainerContent,
};

TMenu ObjectOutsideWindows = [] {
    std::vector<int> types = Object;
    std::erase(types, Open);
    return types;
}();

TMenu ObjectType = {
    StashOpenRetrieveDialog,
    ContextMenuSeparator, OpenCyclopedia,
    ContextMenuSeparator, MarketBrowse,
    ContextMenuSeparator, AddToLootList, RemoveFromLootList,
};

TMenu ChatLine = {
    OpenMessageToChatChannel, InvitePlayerToPrivateChatChannel, AddNewVip, IgnoreName, UnignoreName,
    ContextMenuSeparator, SelectAllTextInVisibleChatChannel, CopyTextToClipboard, CopyChatEntryToClipboard,
    ContextMenuSeparator, ReportStatement, ReportName,
    ContextMenuSeparator, ReportTypo, RecentlyTraded,
    ContextMenuSeparator, ThankYou,
    ContextMenuSeparator, CopyCreatureNameToClipboard,
};

TMenu ChatTab = {
    InviteToVisibleChatChannel, ExcludeFromVisibleChatChannel,
    ContextMenuSeparator, GetGuildMessage, ShowJoinLeaveMessages, HideJoinLeaveMessages,
    ContextMenuSeparator, CloseChatChannel, ShowServerMessagesInChatChannel, HideServerMessagesInChatChannel,
    ContextMenuSeparator, ShowAsSecondaryChat, HideAsSecondaryChat, SelectAsSecondaryChat,
    ContextMenuSeparator, SaveVisibleChatChannel, ClearChatChannel,
};

TMenu Vip = {
    OpenEditVipDialog, RemoveVip, OpenMessageToChatChannel, OpenAddVipDialog,
    ContextMenuSeparator, OpenEditVipGroupDialog, RemoveVipGroup, OpenAddVipGroupDialog,
    ContextMenuSeparator, SortVipListByName, SortVipListByIcon, SortVipListByStatus,
    HideOfflineVips, ShowOfflineVips, HideVipGroups, ShowVipGroups,
    ContextMenuSeparator, ReportName,
    ContextMenuSeparator, AddVipToExivaWhitelist, RemoveVipFromExivaWhitelist,
    ContextMenuSeparator, CopyCreatureNameToClipboard,
};

TMenu MinimapMark = {ShowDialogCreateMinimapMarker, ShowDialogEditMinimapMarker, DeleteMinimapMarker};

}
// clang-format on

namespace {

struct TLabel {
    int type;
    const char* key;
    /// The text has a place for the name that the action carries.
    bool hasName = false;
};

constexpr std::array Labels = {
    TLabel{Use, QT_TRID_NOOP("context_use")},
    TLabel{UseWith, QT_TRID_NOOP("context_use_with")},
    TLabel{Look, QT_TRID_NOOP("context_look")},
    TLabel{LookAtCreature, QT_TRID_NOOP("context_look")},
    TLabel{InspectObject, QT_TRID_NOOP("context_inspect_object")},
    TLabel{QuickLoot, QT_TRID_NOOP("context_loot")},
    TLabel{InviteToInspectPlayer, QT_TRID_NOOP("context_invite_to_inspect_player"), true},
    TLabel{AskToInspectPlayer, QT_TRID_NOOP("context_ask_to_inspect"), true},
    TLabel{AllowToInspectPlayer, QT_TRID_NOOP("context_allow_inspect_player"), true},
    TLabel{InspectPlayer, QT_TRID_NOOP("context_inspect_player"), true},
    TLabel{RevokeToInspectPlayer, QT_TRID_NOOP("context_revoke_inspect_player"), true},
    TLabel{Wrap, QT_TRID_NOOP("context_wrap")},
    TLabel{Unwrap, QT_TRID_NOOP("context_unwrap")},
    TLabel{Rotate, QT_TRID_NOOP("context_rotate")},
    TLabel{BrowseField, QT_TRID_NOOP("context_browsefield")},
    TLabel{Open, QT_TRID_NOOP("context_open")},
    TLabel{OpenInNewWindow, QT_TRID_NOOP("context_open_new_window")},
    TLabel{OpenParentContainer, QT_TRID_NOOP("context_open_parent_container")},
    TLabel{MoveUp, QT_TRID_NOOP("context_move_up")},
    TLabel{AttackCreature, QT_TRID_NOOP("context_attack")},
    TLabel{StopAttacking, QT_TRID_NOOP("context_stop_attack")},
    TLabel{FollowCreature, QT_TRID_NOOP("context_follow")},
    TLabel{StopFollowing, QT_TRID_NOOP("context_stop_follow")},
    TLabel{CopyCreatureName, QT_TRID_NOOP("context_copy_name")},
    TLabel{OpenMessageToChatChannel, QT_TRID_NOOP("context_message_to"), true},
    TLabel{CloseChatChannel, QT_TRID_NOOP("context_close_chat")},
    TLabel{ClearChatChannel, QT_TRID_NOOP("context_clear_chat")},
    TLabel{ShowServerMessagesInChatChannel, QT_TRID_NOOP("context_show_server_messages")},
    TLabel{HideServerMessagesInChatChannel, QT_TRID_NOOP("context_hide_server_messages")},
    TLabel{ShowAsSecondaryChat, QT_TRID_NOOP("context_show_as_secondary_chat")},
    TLabel{SelectAsSecondaryChat, QT_TRID_NOOP("context_select_as_secondary_chat"), true},
    TLabel{HideAsSecondaryChat, QT_TRID_NOOP("context_hide_as_secondary_chat")},
    TLabel{SaveVisibleChatChannel, QT_TRID_NOOP("context_save_channel")},
    TLabel{SelectAllTextInVisibleChatChannel, QT_TRID_NOOP("context_select_all")},
    TLabel{CopyChatEntryToClipboard, QT_TRID_NOOP("context_copy_message")},
    TLabel{CopyCreatureNameToClipboard, QT_TRID_NOOP("context_copy_name")},
    TLabel{InvitePlayerToPrivateChatChannel, QT_TRID_NOOP("context_invite_to_channel")},
    TLabel{MountPlayer, QT_TRID_NOOP("context_mount")},
    TLabel{UnmountPlayer, QT_TRID_NOOP("context_dismount")},
    TLabel{StartTalkingToNPC, QT_TRID_NOOP("context_talk")},
    TLabel{OpenPreyDialog, QT_TRID_NOOP("context_open_prey_dialog")},
    TLabel{InviteToVisibleChatChannel, QT_TRID_NOOP("context_invite")},
    TLabel{ExcludeFromVisibleChatChannel, QT_TRID_NOOP("context_exclude")},
    TLabel{ShowDialogCreateMinimapMarker, QT_TRID_NOOP("context_create_mark")},
    TLabel{ShowDialogEditMinimapMarker, QT_TRID_NOOP("context_edit_mark")},
    TLabel{DeleteMinimapMarker, QT_TRID_NOOP("context_delete_mark")},
    TLabel{RequestOutfitsFromServer, QT_TRID_NOOP("context_select_outfit")},
    TLabel{JoinAggression, QT_TRID_NOOP("context_join_aggression"), true},
    TLabel{InviteToParty, QT_TRID_NOOP("context_invite_to_party"), true},
    TLabel{JoinParty, QT_TRID_NOOP("context_join_party"), true},
    TLabel{RevokePartyInvitation, QT_TRID_NOOP("context_revoke_party_invitation"), true},
    TLabel{PassPartyLeadership, QT_TRID_NOOP("context_pass_party_leadership"), true},
    TLabel{LeaveParty, QT_TRID_NOOP("context_leave_party")},
    TLabel{SetSharedExperience, QT_TRID_NOOP("context_shared_exp_off")},
    TLabel{OpenAddVipDialog, QT_TRID_NOOP("context_add_vip")},
    TLabel{AddNewVip, QT_TRID_NOOP("context_add_player_to_vip"), true},
    TLabel{RemoveVip, QT_TRID_NOOP("context_remove_vip"), true},
    TLabel{OpenEditVipDialog, QT_TRID_NOOP("context_edit_vip"), true},
    TLabel{OpenAddVipGroupDialog, QT_TRID_NOOP("context_add_vip_group")},
    TLabel{RemoveVipGroup, QT_TRID_NOOP("context_remove_vip_group"), true},
    TLabel{OpenEditVipGroupDialog, QT_TRID_NOOP("context_edit_vip_group"), true},
    TLabel{SortVipListByName, QT_TRID_NOOP("context_sort_vip_by_name")},
    TLabel{SortVipListByIcon, QT_TRID_NOOP("context_sort_vip_by_icon")},
    TLabel{SortVipListByStatus, QT_TRID_NOOP("context_sort_vip_by_status")},
    TLabel{HideOfflineVips, QT_TRID_NOOP("context_hide_offline_vips")},
    TLabel{ShowOfflineVips, QT_TRID_NOOP("context_show_offline_vips")},
    TLabel{ShowVipGroups, QT_TRID_NOOP("context_show_vip_groups")},
    TLabel{HideVipGroups, QT_TRID_NOOP("context_hide_vip_groups")},
    TLabel{CopyTextToClipboard, QT_TRID_NOOP("context_copy_selection")},
    TLabel{PlayerTradeItem, QT_TRID_NOOP("context_trade")},
    TLabel{ReportStatement, QT_TRID_NOOP("context_report_statement")},
    TLabel{ReportName, QT_TRID_NOOP("context_report_name")},
    TLabel{ReportBot, QT_TRID_NOOP("context_report_bot")},
    TLabel{ReportHireling, QT_TRID_NOOP("context_report_hireling_name")},
    TLabel{ThankYou, QT_TRID_NOOP("context_thank_player")},
    TLabel{IgnoreName, QT_TRID_NOOP("context_ignore"), true},
    TLabel{UnignoreName, QT_TRID_NOOP("context_unignore"), true},
    TLabel{RecentlyTraded, QT_TRID_NOOP("context_recently_traded")},
    TLabel{GetGuildMessage, QT_TRID_NOOP("context_edit_guild_message")},
    TLabel{ShowJoinLeaveMessages, QT_TRID_NOOP("context_show_join_leave_messages")},
    TLabel{HideJoinLeaveMessages, QT_TRID_NOOP("context_hide_join_leave_messages")},
    TLabel{ReportMapBug, QT_TRID_NOOP("context_report_coordinate")},
    TLabel{ReportTypo, QT_TRID_NOOP("context_report_typo")},
    TLabel{BuyHirelingNameOrSexChange, QT_TRID_NOOP("context_buy_hireling_name_or_sex_change")},
    TLabel{OpenCyclopedia, QT_TRID_NOOP("context_open_in_cyclopedia")},
    TLabel{OpenManageLootContainer, QT_TRID_NOOP("managelootcontainer_caption")},
    TLabel{AddToLootList, QT_TRID_NOOP("context_add_to_loot_blackwhitelist")},
    TLabel{RemoveFromLootList, QT_TRID_NOOP("context_remove_from_loot_blackwhitelist")},
    TLabel{AddVipToExivaWhitelist, QT_TRID_NOOP("context_add_vip_to_exiva_whitelist"), true},
    TLabel{RemoveVipFromExivaWhitelist, QT_TRID_NOOP("context_remove_vip_from_exiva_whitelist"), true},
    TLabel{StashStowType, QT_TRID_NOOP("context_stash_stow_type")},
    TLabel{StashStowContainerContent, QT_TRID_NOOP("context_stash_stow_container_content")},
    TLabel{StashOpenStowStackDialog, QT_TRID_NOOP("context_stash_open_stow_stack_dialog")},
    TLabel{StashOpenRetrieveDialog, QT_TRID_NOOP("context_stash_open_retrieve_dialog")},
    TLabel{MarketBrowse, QT_TRID_NOOP("context_trade_via_market")},
};

/// Of the creature, the VIP, the group or the channel that the action is about.
QString nameIn(const IGameAction& action)
{
    if (const auto* creature = dynamic_cast<const TGameActionCreatureWithName*>(&action))
        return creature->creatureName;
    if (const auto* named = dynamic_cast<const payload::TName*>(&action))
        return named->name;
    if (const auto* group = dynamic_cast<const payload::TVipGroup*>(&action))
        return group->groupName;
    const auto* chat = dynamic_cast<const payload::TChatChannel*>(&action);
    return chat && chat->channel ? chat->channel->displayName() : QString();
}

bool lootsAllCorpses(const IGameAction& action)
{
    const auto* loot = dynamic_cast<const payload::TObject*>(&action);
    return loot && loot->locationContext &&
           loot->locationContext->getLocationType() == IGameActionContext::WorldMapCoordinateWithStackPosition;
}

bool switchesOn(const IGameAction& action)
{
    const auto* setting = dynamic_cast<const payload::TEnabled*>(&action);
    return setting && setting->enabled;
}

}

TContextMenuLabel contextMenuLabel(const IGameAction& action)
{
    const int type = action.getType();
    if (type == QuickLoot && lootsAllCorpses(action))
        return {qtTrId("context_loot_all"), {}};
    if (type == SetSharedExperience && switchesOn(action))
        return {qtTrId("context_shared_exp_on"), {}};

    const auto* label =
        std::find_if(Labels.begin(), Labels.end(), [type](const TLabel& label) { return label.type == type; });
    if (label == Labels.end())
        return {QStringLiteral("Unknown Game Action (%1)").arg(type), {}};

    const QString text = qtTrId(label->key);
    const bool leadsToStore = type == BuyHirelingNameOrSexChange;
    return {label->hasName ? text.arg(nameIn(action)) : text,
            leadsToStore ? qtTrId("context_store_dialog") : QString()};
}

}

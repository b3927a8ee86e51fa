#include "gamewindow/contextmenulabels.h"

#include "chat/chatchannelidentifier.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"

#include <algorithm>
#include <array>

namespace velmo::gamewindow {

using namespace input;

namespace {

struct TLabel {
    int type;
    const char* key;
    /// The text has a place for the name that the action carries.
    bool hasName = false;
};

constexpr std::array Labels = {
    TLabel{EGameActionType::Use, QT_TRID_NOOP("context_use")},
    TLabel{EGameActionType::UseWith, QT_TRID_NOOP("context_use_with")},
    TLabel{EGameActionType::Look, QT_TRID_NOOP("context_look")},
    TLabel{EGameActionType::LookAtCreature, QT_TRID_NOOP("context_look")},
    TLabel{EGameActionType::InspectObject, QT_TRID_NOOP("context_inspect_object")},
    TLabel{EGameActionType::QuickLoot, QT_TRID_NOOP("context_loot")},
    TLabel{EGameActionType::InviteToInspectPlayer, QT_TRID_NOOP("context_invite_to_inspect_player"), true},
    TLabel{EGameActionType::AskToInspectPlayer, QT_TRID_NOOP("context_ask_to_inspect"), true},
    TLabel{EGameActionType::AllowToInspectPlayer, QT_TRID_NOOP("context_allow_inspect_player"), true},
    TLabel{EGameActionType::InspectPlayer, QT_TRID_NOOP("context_inspect_player"), true},
    TLabel{EGameActionType::RevokeToInspectPlayer, QT_TRID_NOOP("context_revoke_inspect_player"), true},
    TLabel{EGameActionType::Wrap, QT_TRID_NOOP("context_wrap")},
    TLabel{EGameActionType::Unwrap, QT_TRID_NOOP("context_unwrap")},
    TLabel{EGameActionType::Rotate, QT_TRID_NOOP("context_rotate")},
    TLabel{EGameActionType::BrowseField, QT_TRID_NOOP("context_browsefield")},
    TLabel{EGameActionType::Open, QT_TRID_NOOP("context_open")},
    TLabel{EGameActionType::OpenInNewWindow, QT_TRID_NOOP("context_open_new_window")},
    TLabel{EGameActionType::OpenParentContainer, QT_TRID_NOOP("context_open_parent_container")},
    TLabel{EGameActionType::MoveUp, QT_TRID_NOOP("context_move_up")},
    TLabel{EGameActionType::AttackCreature, QT_TRID_NOOP("context_attack")},
    TLabel{EGameActionType::StopAttacking, QT_TRID_NOOP("context_stop_attack")},
    TLabel{EGameActionType::FollowCreature, QT_TRID_NOOP("context_follow")},
    TLabel{EGameActionType::StopFollowing, QT_TRID_NOOP("context_stop_follow")},
    TLabel{EGameActionType::CopyCreatureName, QT_TRID_NOOP("context_copy_name")},
    TLabel{EGameActionType::OpenMessageToChatChannel, QT_TRID_NOOP("context_message_to"), true},
    TLabel{EGameActionType::CloseChatChannel, QT_TRID_NOOP("context_close_chat")},
    TLabel{EGameActionType::ClearChatChannel, QT_TRID_NOOP("context_clear_chat")},
    TLabel{EGameActionType::ShowServerMessagesInChatChannel, QT_TRID_NOOP("context_show_server_messages")},
    TLabel{EGameActionType::HideServerMessagesInChatChannel, QT_TRID_NOOP("context_hide_server_messages")},
    TLabel{EGameActionType::ShowAsSecondaryChat, QT_TRID_NOOP("context_show_as_secondary_chat")},
    TLabel{EGameActionType::SelectAsSecondaryChat, QT_TRID_NOOP("context_select_as_secondary_chat"), true},
    TLabel{EGameActionType::HideAsSecondaryChat, QT_TRID_NOOP("context_hide_as_secondary_chat")},
    TLabel{EGameActionType::SaveVisibleChatChannel, QT_TRID_NOOP("context_save_channel")},
    TLabel{EGameActionType::SelectAllTextInVisibleChatChannel, QT_TRID_NOOP("context_select_all")},
    TLabel{EGameActionType::CopyChatEntryToClipboard, QT_TRID_NOOP("context_copy_message")},
    TLabel{EGameActionType::CopyCreatureNameToClipboard, QT_TRID_NOOP("context_copy_name")},
    TLabel{EGameActionType::InvitePlayerToPrivateChatChannel, QT_TRID_NOOP("context_invite_to_channel")},
    TLabel{EGameActionType::MountPlayer, QT_TRID_NOOP("context_mount")},
    TLabel{EGameActionType::UnmountPlayer, QT_TRID_NOOP("context_dismount")},
    TLabel{EGameActionType::StartTalkingToNPC, QT_TRID_NOOP("context_talk")},
    TLabel{EGameActionType::OpenPreyDialog, QT_TRID_NOOP("context_open_prey_dialog")},
    TLabel{EGameActionType::InviteToVisibleChatChannel, QT_TRID_NOOP("context_invite")},
    TLabel{EGameActionType::ExcludeFromVisibleChatChannel, QT_TRID_NOOP("context_exclude")},
    TLabel{EGameActionType::ShowDialogCreateMinimapMarker, QT_TRID_NOOP("context_create_mark")},
    TLabel{EGameActionType::ShowDialogEditMinimapMarker, QT_TRID_NOOP("context_edit_mark")},
    TLabel{EGameActionType::DeleteMinimapMarker, QT_TRID_NOOP("context_delete_mark")},
    TLabel{EGameActionType::RequestOutfitsFromServer, QT_TRID_NOOP("context_select_outfit")},
    TLabel{EGameActionType::JoinAggression, QT_TRID_NOOP("context_join_aggression"), true},
    TLabel{EGameActionType::InviteToParty, QT_TRID_NOOP("context_invite_to_party"), true},
    TLabel{EGameActionType::JoinParty, QT_TRID_NOOP("context_join_party"), true},
    TLabel{EGameActionType::RevokePartyInvitation, QT_TRID_NOOP("context_revoke_party_invitation"), true},
    TLabel{EGameActionType::PassPartyLeadership, QT_TRID_NOOP("context_pass_party_leadership"), true},
    TLabel{EGameActionType::LeaveParty, QT_TRID_NOOP("context_leave_party")},
    TLabel{EGameActionType::SetSharedExperience, QT_TRID_NOOP("context_shared_exp_off")},
    TLabel{EGameActionType::OpenAddVipDialog, QT_TRID_NOOP("context_add_vip")},
    TLabel{EGameActionType::AddNewVip, QT_TRID_NOOP("context_add_player_to_vip"), true},
    TLabel{EGameActionType::RemoveVip, QT_TRID_NOOP("context_remove_vip"), true},
    TLabel{EGameActionType::OpenEditVipDialog, QT_TRID_NOOP("context_edit_vip"), true},
    TLabel{EGameActionType::OpenAddVipGroupDialog, QT_TRID_NOOP("context_add_vip_group")},
    TLabel{EGameActionType::RemoveVipGroup, QT_TRID_NOOP("context_remove_vip_group"), true},
    TLabel{EGameActionType::OpenEditVipGroupDialog, QT_TRID_NOOP("context_edit_vip_group"), true},
    TLabel{EGameActionType::SortVipListByName, QT_TRID_NOOP("context_sort_vip_by_name")},
    TLabel{EGameActionType::SortVipListByIcon, QT_TRID_NOOP("context_sort_vip_by_icon")},
    TLabel{EGameActionType::SortVipListByStatus, QT_TRID_NOOP("context_sort_vip_by_status")},
    TLabel{EGameActionType::HideOfflineVips, QT_TRID_NOOP("context_hide_offline_vips")},
    TLabel{EGameActionType::ShowOfflineVips, QT_TRID_NOOP("context_show_offline_vips")},
    TLabel{EGameActionType::ShowVipGroups, QT_TRID_NOOP("context_show_vip_groups")},
    TLabel{EGameActionType::HideVipGroups, QT_TRID_NOOP("context_hide_vip_groups")},
    TLabel{EGameActionType::CopyTextToClipboard, QT_TRID_NOOP("context_copy_selection")},
    TLabel{EGameActionType::PlayerTradeItem, QT_TRID_NOOP("context_trade")},
    TLabel{EGameActionType::ReportStatement, QT_TRID_NOOP("context_report_statement")},
    TLabel{EGameActionType::ReportName, QT_TRID_NOOP("context_report_name")},
    TLabel{EGameActionType::ReportBot, QT_TRID_NOOP("context_report_bot")},
    TLabel{EGameActionType::ReportHireling, QT_TRID_NOOP("context_report_hireling_name")},
    TLabel{EGameActionType::ThankYou, QT_TRID_NOOP("context_thank_player")},
    TLabel{EGameActionType::IgnoreName, QT_TRID_NOOP("context_ignore"), true},
    TLabel{EGameActionType::UnignoreName, QT_TRID_NOOP("context_unignore"), true},
    TLabel{EGameActionType::RecentlyTraded, QT_TRID_NOOP("context_recently_traded")},
    TLabel{EGameActionType::GetGuildMessage, QT_TRID_NOOP("context_edit_guild_message")},
    TLabel{EGameActionType::ShowJoinLeaveMessages, QT_TRID_NOOP("context_show_join_leave_messages")},
    TLabel{EGameActionType::HideJoinLeaveMessages, QT_TRID_NOOP("context_hide_join_leave_messages")},
    TLabel{EGameActionType::ReportMapBug, QT_TRID_NOOP("context_report_coordinate")},
    TLabel{EGameActionType::ReportTypo, QT_TRID_NOOP("context_report_typo")},
    TLabel{EGameActionType::BuyHirelingNameOrSexChange, QT_TRID_NOOP("context_buy_hireling_name_or_sex_change")},
    TLabel{EGameActionType::OpenCyclopedia, QT_TRID_NOOP("context_open_in_cyclopedia")},
    TLabel{EGameActionType::OpenManageLootContainer, QT_TRID_NOOP("context_manage_loot_containers")},
    TLabel{EGameActionType::AddToLootList, QT_TRID_NOOP("context_add_to_loot_blackwhitelist")},
    TLabel{EGameActionType::RemoveFromLootList, QT_TRID_NOOP("context_remove_from_loot_blackwhitelist")},
    TLabel{EGameActionType::AddVipToExivaWhitelist, QT_TRID_NOOP("context_add_vip_to_exiva_whitelist"), true},
    TLabel{EGameActionType::RemoveVipFromExivaWhitelist, QT_TRID_NOOP("context_remove_vip_from_exiva_whitelist"), true},
    TLabel{EGameActionType::StashStowType, QT_TRID_NOOP("context_stash_stow_type")},
    TLabel{EGameActionType::StashStowContainerContent, QT_TRID_NOOP("context_stash_stow_container_content")},
    TLabel{EGameActionType::StashOpenStowStackDialog, QT_TRID_NOOP("context_stash_open_stow_stack_dialog")},
    TLabel{EGameActionType::StashOpenRetrieveDialog, QT_TRID_NOOP("context_stash_open_retrieve_dialog")},
    TLabel{EGameActionType::MarketBrowse, QT_TRID_NOOP("context_trade_via_market")},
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

bool changesWhitelist(const IGameAction& action)
{
    const auto* listed = dynamic_cast<const payload::TLootListType*>(&action);
    return listed && listed->isWhitelist;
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
    if (type == EGameActionType::QuickLoot && lootsAllCorpses(action))
        return {qtTrId("context_loot_all"), {}};
    if (type == EGameActionType::SetSharedExperience && switchesOn(action))
        return {qtTrId("context_shared_exp_on"), {}};
    if (changesWhitelist(action))
        return {type == EGameActionType::AddToLootList ? qtTrId("context_add_to_loot_whitelist")
                                                       : qtTrId("context_remove_from_loot_whitelist"),
                {}};

    const auto* label =
        std::find_if(Labels.begin(), Labels.end(), [type](const TLabel& label) { return label.type == type; });
    if (label == Labels.end())
        return {QStringLiteral("Unknown Game Action (%1)").arg(type), {}};

    const QString text = qtTrId(label->key);
    const bool leadsToStore = type == EGameActionType::BuyHirelingNameOrSexChange;
    return {label->hasName ? text.arg(nameIn(action)) : text,
            leadsToStore ? qtTrId("context_store_dialog") : QString()};
}

}

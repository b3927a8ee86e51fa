#pragma once

#include "input/gameactionpayloads.h"
#include "input/gameactiontemplates.h"

namespace velmo::config {
struct TTactics;
}
namespace velmo::creatures {
struct TVipData;
}
namespace velmo::store {
struct TStoreOpenParameters;
}

/// The game actions that carry more than their type, or that the code makes by name, in the order of EGameActionType;
/// one that builds on another stands behind it. One that carries a record of a feature needs that feature's header,
/// too, or stands there itself.
namespace velmo::input {

/// Draws a line between the groups of a context menu.
using TGameActionContextMenuSeparator = TGameActionOf<EGameActionType::ContextMenuSeparator>;
/// Stands for the context menu of what was clicked, which the clicked widget shows itself.
using TGameActionContextMenu = TGameActionOf<EGameActionType::ContextMenu>;

using TGameActionUse = TGameActionOf<EGameActionType::Use, payload::TObject>;

/// Without a target, the player is asked to choose one.
class TGameActionUseWith : public TGameActionOf<EGameActionType::UseWith, payload::TObject> {
public:
    using TGameActionOf::TGameActionOf;

    void setTarget(payload::TContext locationContext, payload::TContext objectContext)
    {
        targetLocationContext = std::move(locationContext);
        targetObjectContext = std::move(objectContext);
    }

    payload::TContext targetLocationContext;
    payload::TContext targetObjectContext;
};

using TGameActionUseOnCreature = TGameActionOf<EGameActionType::UseOnCreature, payload::TObjectAndCreature>;
using TGameActionUseOnTarget = TGameActionOf<EGameActionType::UseOnTarget, payload::TObject>;
using TGameActionUseOnYourself = TGameActionOf<EGameActionType::UseOnYourself, payload::TObject>;
using TGameActionTryToEquip = TGameActionOf<EGameActionType::TryToEquip, payload::TObjectToEquip>;
using TGameActionLook = TGameActionOf<EGameActionType::Look, payload::TObject>;
using TGameActionInspectObject = TGameActionOf<EGameActionType::InspectObject, payload::TLocation>;
using TGameActionQuickLoot = TGameActionOf<EGameActionType::QuickLoot, payload::TObject>;
using TGameActionCreature = TGameActionWith<payload::TCreature>;

class TGameActionCreatureWithName : public TGameActionCreature {
public:
    TGameActionCreatureWithName(int type, quint32 creatureId, const QString& creatureName)
        : TGameActionCreature(type, creatureId), creatureName(creatureName)
    {
    }

    const QString creatureName;
};

using TGameActionWrap = TGameActionLike<EGameActionType::Wrap, TGameActionUse>;
using TGameActionUnwrap = TGameActionLike<EGameActionType::Unwrap, TGameActionUse>;
using TGameActionRotate = TGameActionOf<EGameActionType::Rotate, payload::TObject>;
using TGameActionTeleportToCoordinate = TGameActionOf<EGameActionType::TeleportToCoordinate, payload::TCoordinate>;
using TGameActionBrowseField = TGameActionOf<EGameActionType::BrowseField, payload::TLocation>;
/// In the window of the container that holds it.
using TGameActionOpen = TGameActionLike<EGameActionType::Open, TGameActionUse>;
using TGameActionOpenInNewWindow = TGameActionLike<EGameActionType::OpenInNewWindow, TGameActionOpen>;
using TGameActionOpenParentContainer = TGameActionOf<EGameActionType::OpenParentContainer, payload::TLocation>;
/// Into the parent container.
using TGameActionMoveUp = TGameActionOf<EGameActionType::MoveUp, payload::TObject>;
using TGameActionRequestSearchTypeInDepot =
    TGameActionOf<EGameActionType::RequestSearchTypeInDepot, payload::TObjectType>;

class TGameActionMoveObject : public TGameActionOf<EGameActionType::MoveObject, payload::TMove> {
public:
    using TGameActionOf::TGameActionOf;
};

/// Wraps a TGameActionMoveObject or a TGameActionStashStowContainerContent.
using TGameActionShowConfirmMoveObjectToStashDialog =
    TGameActionOf<EGameActionType::ShowConfirmMoveObjectToStashDialog, payload::TWrappedAction>;

class TGameActionPlayerMovementIntent : public TGameActionOf<EGameActionType::PlayerMovementIntent, payload::TIntent> {
public:
    using TGameActionOf::TGameActionOf;

    int getIntentKind() const;
};

using TGameActionGetChatChannelList = TGameActionOf<EGameActionType::GetChatChannelList>;
using TGameActionChatChannel = TGameActionWith<payload::TChatChannel>;
using TGameActionOpenMessageToChatChannel =
    TGameActionOf<EGameActionType::OpenMessageToChatChannel, payload::TChatChannel>;
using TGameActionCloseCurrentChatChannel = TGameActionOf<EGameActionType::CloseCurrentChatChannel>;
using TGameActionToggleServerLogSubscriptionInCurrentChatChannel =
    TGameActionOf<EGameActionType::ToggleServerLogSubscriptionInCurrentChatChannel>;
using TGameActionVisibleChatChannel = TGameActionWith<payload::TChatView>;
using TGameActionChatChannelModeration = TGameActionWith<payload::TChatModeration>;
using TGameActionInvitePlayerToChatChannel =
    TGameActionOf<EGameActionType::InvitePlayerToChatChannel, payload::TChatModeration>;
using TGameActionInvitePlayerToPrivateChatChannel =
    TGameActionLike<EGameActionType::InvitePlayerToPrivateChatChannel, TGameActionInvitePlayerToChatChannel>;
using TGameActionExcludePlayerFromChatChannel =
    TGameActionOf<EGameActionType::ExcludePlayerFromChatChannel, payload::TChatModeration>;

using TGameActionMountPlayer = TGameActionOf<EGameActionType::MountPlayer>;
using TGameActionUnmountPlayer = TGameActionOf<EGameActionType::UnmountPlayer>;
using TGameActionToggleMounted = TGameActionOf<EGameActionType::ToggleMounted>;
using TGameActionQuitGame = TGameActionOf<EGameActionType::QuitGame, payload::TQuit>;
using TGameActionSetCurrentChatChannelInputText =
    TGameActionOf<EGameActionType::SetCurrentChatChannelInputText, payload::TChatInput>;
using TGameActionStartTalkingToNPC = TGameActionOf<EGameActionType::StartTalkingToNPC, payload::TCreature>;

using TGameActionToggleWidget = TGameActionOf<EGameActionType::ToggleWidget, payload::TWidget>;
using TGameActionOpenContainerInSpecificSidebar =
    TGameActionOf<EGameActionType::OpenContainerInSpecificSidebar, payload::TContainerInSidebar>;
using TGameActionOpenSecondaryBattleListInSpecificSidebar =
    TGameActionOf<EGameActionType::OpenSecondaryBattleListInSpecificSidebar, payload::TBattleListInSidebar>;
using TGameActionMakeBattleListPrimary = TGameActionOf<EGameActionType::MakeBattleListPrimary, payload::TBattleList>;
using TGameActionStartTargetSelection = TGameActionOf<EGameActionType::StartTargetSelection>;
/// The object can be a creature.
using TGameActionTargetSelected = TGameActionOf<EGameActionType::TargetSelected, payload::TObject>;
using TGameActionShowSplitStackDialog = TGameActionOf<EGameActionType::ShowSplitStackDialog, payload::TMoveToComplete>;
using TGameActionOpenOptionsMenuDialog =
    TGameActionOf<EGameActionType::OpenOptionsMenuDialog, payload::TPage<EOptionsPage>>;
using TGameActionOpenPreyDialog = TGameActionOf<EGameActionType::OpenPreyDialog, payload::TPage<EPreyPage>>;

using TGameActionForMinimapMarkerUsingCoordinate = TGameActionWith<payload::TCoordinate>;
using TGameActionShowDialogCreateMinimapMarker =
    TGameActionOf<EGameActionType::ShowDialogCreateMinimapMarker, payload::TCoordinate>;
using TGameActionForMinimapMarkerUsingFullMarkerData = TGameActionWith<payload::TMarkerToEdit>;
using TGameActionShowDialogEditMinimapMarker =
    TGameActionOf<EGameActionType::ShowDialogEditMinimapMarker, payload::TMarkerToEdit>;
using TGameActionDeleteMinimapMarker = TGameActionOf<EGameActionType::DeleteMinimapMarker, payload::TCoordinate>;

using TGameActionSetStatusLine = TGameActionOf<EGameActionType::SetStatusLine, payload::TColoredText>;
using TGameActionClearOldestMessageFromMapwindow = TGameActionOf<EGameActionType::ClearOldestMessageFromMapwindow>;
using TGameActionToggleCreatureHudsVisible = TGameActionOf<EGameActionType::ToggleCreatureHudsVisible>;
using TGameActionRequestOutfitsFromServer =
    TGameActionOf<EGameActionType::RequestOutfitsFromServer, payload::TOutfitRequest>;
using TGameActionSetPlayerOutfit = TGameActionOf<EGameActionType::SetPlayerOutfit, payload::TPlayerOutfit>;
using TGameActionSetHirelingOutfit = TGameActionOf<EGameActionType::SetHirelingOutfit, payload::THirelingOutfit>;
using TGameActionSetHirelingName = TGameActionOf<EGameActionType::SetHirelingName, payload::THirelingName>;
using TGameActionDisplayNextChatChannelTab = TGameActionOf<EGameActionType::DisplayNextChatChannelTab>;
using TGameActionDisplayPreviousChatChannelTab = TGameActionOf<EGameActionType::DisplayPreviousChatChannelTab>;
using TGameActionSetSharedExperience = TGameActionOf<EGameActionType::SetSharedExperience, payload::TEnabled>;
/// 1 offensive, 2 balanced, 3 defensive.
using TGameActionSetCombatMode = TGameActionOf<EGameActionType::SetCombatMode, payload::TMode>;
/// 0 dove, 1 white hand, 2 yellow hand, 3 red fist.
using TGameActionSetPvPMode = TGameActionOf<EGameActionType::SetPvPMode, payload::TMode>;
using TGameActionSetChaseOpponents = TGameActionOf<EGameActionType::SetChaseOpponents, payload::TEnabled>;
using TGameActionSetSecureMode = TGameActionOf<EGameActionType::SetSecureMode, payload::TEnabled>;

class TGameActionVip : public TGameActionWith<payload::TName> {
public:
    TGameActionVip(const QString& name, int type) : TGameActionWith(type, name) {}
};

template <int ActionType>
class TGameActionVipOf : public TGameActionVip {
public:
    static constexpr int Type = ActionType;

    explicit TGameActionVipOf(const QString& name) : TGameActionVip(name, Type) {}
};

using TGameActionOpenAddVipDialog = TGameActionOf<EGameActionType::OpenAddVipDialog>;
using TGameActionAddNewVip = TGameActionVipOf<EGameActionType::AddNewVip>;
using TGameActionRemoveVip = TGameActionVipOf<EGameActionType::RemoveVip>;
using TGameActionOpenEditVipDialog = TGameActionVipOf<EGameActionType::OpenEditVipDialog>;
using TGameActionRequestVipDataUpdate = TGameActionOf<EGameActionType::RequestVipDataUpdate, creatures::TVipData>;
using TGameActionOpenAddVipGroupDialog = TGameActionOf<EGameActionType::OpenAddVipGroupDialog>;
using TGameActionVipGroup = TGameActionWith<payload::TVipGroup>;
using TGameActionAddNewVipGroup = TGameActionOf<EGameActionType::AddNewVipGroup, payload::TVipGroup>;
using TGameActionRemoveVipGroup = TGameActionOf<EGameActionType::RemoveVipGroup, payload::TVipGroup>;
using TGameActionOpenEditVipGroupDialog = TGameActionOf<EGameActionType::OpenEditVipGroupDialog, payload::TVipGroup>;
using TGameActionRequestVipGroupUpdate =
    TGameActionOf<EGameActionType::RequestVipGroupUpdate, payload::TVipGroupUpdate>;
/// From SortVipListByName to HideVipGroups.
using TGameActionSortFilterVipList = TGameActionWith<TNoPayload>;

using TGameActionSelectAllText = TGameActionOf<EGameActionType::SelectAllText>;
using TGameActionRequestCopySelectedTextToClipboard =
    TGameActionOf<EGameActionType::RequestCopySelectedTextToClipboard>;
using TGameActionCopyTextToClipboard = TGameActionOf<EGameActionType::CopyTextToClipboard, payload::TText>;
using TGameActionCopyChatEntryToClipboard =
    TGameActionLike<EGameActionType::CopyChatEntryToClipboard, TGameActionCopyTextToClipboard>;
using TGameActionCopyCreatureNameToClipboard =
    TGameActionLike<EGameActionType::CopyCreatureNameToClipboard, TGameActionCopyTextToClipboard>;
using TGameActionCopyTrustedTextToClipboard =
    TGameActionLike<EGameActionType::CopyTrustedTextToClipboard, TGameActionCopyTextToClipboard>;
using TGameActionRequestConformationForCopyingTextToClipboard =
    TGameActionLike<EGameActionType::RequestConformationForCopyingTextToClipboard, TGameActionCopyTextToClipboard>;

using TGameActionPlayerTradeItem = TGameActionLike<EGameActionType::PlayerTradeItem, TGameActionUseOnCreature>;
using TGameActionChangeCharacter = TGameActionOf<EGameActionType::ChangeCharacter>;
/// Made for ReportName and ReportBot.
using TGameActionReportCharacter = TGameActionWith<payload::TCharacter>;
using TGameActionReportStatement =
    TGameActionExtending<EGameActionType::ReportStatement, TGameActionReportCharacter, payload::TStatementText>;
using TGameActionReportHireling = TGameActionOf<EGameActionType::ReportHireling, payload::THireling>;
using TGameActionThankYou = TGameActionOf<EGameActionType::ThankYou, payload::TStatement>;
/// AddServerLogMessage or AddBeneathMiddleMessage.
using TGameActionAddTextMessage = TGameActionWith<payload::TColoredText>;
using TGameActionAttackNextTarget = TGameActionOf<EGameActionType::AttackNextTarget>;
using TGameActionAttackPreviousTarget = TGameActionOf<EGameActionType::AttackPreviousTarget>;
using TGameActionIgnoreName = TGameActionOf<EGameActionType::IgnoreName, payload::TName>;
using TGameActionUnignoreName = TGameActionOf<EGameActionType::UnignoreName, payload::TName>;
using TGameActionRecentlyTraded = TGameActionOf<EGameActionType::RecentlyTraded, payload::TName>;
using TGameActionGetGuildMessage = TGameActionOf<EGameActionType::GetGuildMessage>;
using TGameActionReportMapBug = TGameActionOf<EGameActionType::ReportMapBug, payload::TCoordinate>;
using TGameActionReportTypo = TGameActionOf<EGameActionType::ReportTypo, payload::TTypo>;

using TGameActionOpenGetPremiumUrl = TGameActionOf<EGameActionType::OpenGetPremiumUrl, payload::TNumberInAddress>;
using TGameActionOpenSurveyUrl = TGameActionOf<EGameActionType::OpenSurveyUrl, payload::TSurvey>;
using TGameActionOpenUrl = TGameActionOf<EGameActionType::OpenUrl, payload::TText>;
using TGameActionTryToSwitchHotkeySet = TGameActionOf<EGameActionType::TryToSwitchHotkeySet, payload::THotkeySet>;
using TGameActionShowLenshelp = TGameActionOf<EGameActionType::ShowLenshelp, payload::TLenshelp>;
using TGameActionShowTutorialHint = TGameActionOf<EGameActionType::ShowTutorialHint, payload::THint>;
/// Wraps what a smart click on the thing does.
using TGameActionSmartClick = TGameActionOf<EGameActionType::SmartClick, payload::TWrappedAction>;

/// To everybody. All other chat messages are of this class, too.
class TGameActionSendChatMessage : public TGameActionWith<payload::TText> {
public:
    static constexpr int Type = EGameActionType::SendChatMessage;

    explicit TGameActionSendChatMessage(const QString& text) : TGameActionSendChatMessage(Type, text) {}

protected:
    TGameActionSendChatMessage(int type, const QString& text) : TGameActionWith(type, text) {}
};

using TGameActionSendChatMessageWithSpeechVolume =
    TGameActionExtending<EGameActionType::SendChatMessageWithSpeechVolume, TGameActionSendChatMessage,
                         payload::TSpeechVolume>;
using TGameActionSendChatMessageWithChannelID =
    TGameActionExtending<EGameActionType::SendChatMessageWithChannelID, TGameActionSendChatMessage,
                         payload::TNumberedChannel>;
using TGameActionSendChatMessageWithRecipient = TGameActionExtending<EGameActionType::SendChatMessageWithRecipient,
                                                                     TGameActionSendChatMessage, payload::TRecipient>;
using TGameActionSendChatMessageToNpc =
    TGameActionExtending<EGameActionType::SendChatMessageToNpc, TGameActionSendChatMessage, payload::TSender>;

using TGameActionPreySystem = TGameActionWith<payload::TPreySlot>;
using TGameActionSelectPreyMonsterFromList =
    TGameActionExtending<EGameActionType::SelectPreyMonsterFromList, TGameActionPreySystem, payload::TPreyListIndex>;
using TGameActionChangeAutoPreyExtendType =
    TGameActionExtending<EGameActionType::ChangeAutoPreyExtendType, TGameActionPreySystem, payload::TPreyExtendType>;
using TGameActionSelectPreyMonsterFromBestiary =
    TGameActionExtending<EGameActionType::SelectPreyMonsterFromBestiary, TGameActionPreySystem, payload::TPreyRace>;

/// 1 to the options of the tutorial, 0 back to the player's own.
using TGameActionSwitchClientOptions = TGameActionOf<EGameActionType::SwitchClientOptions, payload::TMode>;
using TGameActionSessiondumpSkipTo = TGameActionOf<EGameActionType::SessiondumpSkipTo, payload::TReplayTime>;

/// Each one made has the next number, the first 1.
class TGameActionAddGUITutorialMarker : public TGameActionOf<EGameActionType::AddGUITutorialMarker, payload::TObject> {
public:
    using TGameActionOf::TGameActionOf;

    const int markerId = ++lastMarkerId;

private:
    inline static int lastMarkerId = 0;
};

using TGameActionRemoveAllTutorialMarkers = TGameActionOf<EGameActionType::RemoveAllTutorialMarkers>;
using TGameActionAddHintAtTutorialMarker =
    TGameActionOf<EGameActionType::AddHintAtTutorialMarker, payload::TMarkerHint>;
using TGameActionAddMouseTrailHintAtTutorialMarker =
    TGameActionOf<EGameActionType::AddMouseTrailHintAtTutorialMarker, payload::TMouseTrail>;
using TGameActionFinishedTutorialForCharacter =
    TGameActionOf<EGameActionType::FinishedTutorialForCharacter, payload::TCharacter>;
using TGameActionTutorialProgress = TGameActionOf<EGameActionType::TutorialProgress, payload::TText>;
using TGameActionChangeContextMenuEnabled = TGameActionOf<EGameActionType::ChangeContextMenuEnabled, payload::TEnabled>;
using TGameActionChangeTutorialModeEnabled =
    TGameActionOf<EGameActionType::ChangeTutorialModeEnabled, payload::TEnabled>;

using TGameActionOpenStore = TGameActionOf<EGameActionType::OpenStore, store::TStoreOpenParameters>;
using TGameActionBuyHirelingNameOrSexChange =
    TGameActionOf<EGameActionType::BuyHirelingNameOrSexChange, store::TStoreOpenParameters>;
using TGameActionOpenNewsDialog = TGameActionOf<EGameActionType::OpenNewsDialog, payload::TNews>;
using TGameActionOpenNewsDialogWithCategory =
    TGameActionOf<EGameActionType::OpenNewsDialogWithCategory, payload::TNewsCategory>;
using TGameActionRefreshCompendiumNews = TGameActionOf<EGameActionType::RefreshCompendiumNews>;
using TGameActionSetTactics = TGameActionOf<EGameActionType::SetTactics, config::TTactics>;
/// 0 switches the chat off, 1 on, 2 on until the next line is sent.
using TGameActionSwitchChatMode = TGameActionOf<EGameActionType::SwitchChatMode, payload::TMode>;
using TGameActionRequestResourceBalance = TGameActionOf<EGameActionType::RequestResourceBalance, payload::TResource>;
using TGameActionToggleActionBar = TGameActionOf<EGameActionType::ToggleActionBar, payload::TActionBar>;
using TGameActionActionButtonTriggered = TGameActionOf<EGameActionType::ActionButtonTriggered, payload::TActionButton>;
using TGameActionShowMessageDialog = TGameActionOf<EGameActionType::ShowMessageDialog, payload::TText>;
using TGameActionOpenCyclopedia = TGameActionOf<EGameActionType::OpenCyclopedia, payload::TCyclopediaPage>;
using TGameActionOpenTournamentDialog =
    TGameActionOf<EGameActionType::OpenTournamentDialog, payload::TPage<ETournamentPage>>;
using TGameActionOpenTournamentTicketConfigurationDialog =
    TGameActionOf<EGameActionType::OpenTournamentTicketConfigurationDialog, payload::TTournamentTicket>;
using TGameActionTournamentTicketPurchaseStateChanged =
    TGameActionOf<EGameActionType::TournamentTicketPurchaseStateChanged, payload::TTournamentState>;
using TGameActionChangeTrackedQuestflags =
    TGameActionOf<EGameActionType::ChangeTrackedQuestflags, payload::TQuestflags>;

using TGameActionLootContainer = TGameActionWith<payload::TLootCategory>;
using TGameActionSelectLootContainer =
    TGameActionExtending<EGameActionType::SelectLootContainer, TGameActionLootContainer, payload::TObject>;
using TGameActionClearLootContainer = TGameActionOf<EGameActionType::ClearLootContainer, payload::TLootCategory>;
using TGameActionOpenLootContainer = TGameActionOf<EGameActionType::OpenLootContainer, payload::TLootCategory>;
using TGameActionSetLootContainerFallback = TGameActionOf<EGameActionType::SetLootContainerFallback, payload::TEnabled>;
/// AddToLootList or RemoveFromLootList.
using TGameActionToggleBlackWhitelistStatus = TGameActionWith<payload::TObjectType>;
using TGameActionUpdateExivaOptions = TGameActionOf<EGameActionType::UpdateExivaOptions, payload::TExivaOptions>;

class TGameActionTakeManualScreenshot : public TGameActionOf<EGameActionType::TakeManualScreenshot> {
public:
    bool isAllowedWhileDialogOpen() const override { return true; }
};

using TGameActionTakeAutomaticScreenshot =
    TGameActionOf<EGameActionType::TakeAutomaticScreenshot, payload::TScreenshotEvent>;
using TGameActionStashStowType = TGameActionOf<EGameActionType::StashStowType, payload::TObject>;
using TGameActionStashStowContainerContent =
    TGameActionOf<EGameActionType::StashStowContainerContent, payload::TStashContainer>;

class TGameActionStashStowStack : public TGameActionOf<EGameActionType::StashStowStack, payload::TStashStack> {
public:
    using TGameActionOf::TGameActionOf;
};

using TGameActionStashOpenStowStackDialog =
    TGameActionOf<EGameActionType::StashOpenStowStackDialog, payload::TStashStackToComplete>;

class TGameActionStashRetrieve : public TGameActionOf<EGameActionType::StashRetrieve, payload::TStashItem> {
public:
    using TGameActionOf::TGameActionOf;
};

using TGameActionStashOpenRetrieveDialog =
    TGameActionOf<EGameActionType::StashOpenRetrieveDialog, payload::TStashItemToComplete>;
using TGameActionDepotSearchRetrieve = TGameActionOf<EGameActionType::DepotSearchRetrieve, payload::TDepotItem>;
using TGameActionMarketBrowse = TGameActionOf<EGameActionType::MarketBrowse, payload::TObjectType>;
/// For a picture that has changed.
using TGameActionRemoveSpriteIdentifierFromCache =
    TGameActionOf<EGameActionType::RemoveSpriteIdentifierFromCache, payload::TPicture>;
/// TGameActionSpriteResolved answers, at once or when the picture's file has been decoded.
using TGameActionResolveSprite = TGameActionOf<EGameActionType::ResolveSprite, payload::TPicture>;
using TGameActionSpriteResolved = TGameActionOf<EGameActionType::SpriteResolved, payload::TResolvedPicture>;
using TGameActionRequestTransactionDetailsFromServer =
    TGameActionOf<EGameActionType::RequestTransactionDetailsFromServer, payload::TTransaction>;
using TGameActionOpenSocialDialog = TGameActionOf<EGameActionType::OpenSocialDialog, payload::TPage<ESocialPage>>;
using TGameActionFriendsDialogSearchAccount =
    TGameActionOf<EGameActionType::FriendsDialogSearchAccount, payload::TAccount>;
using TGameActionHighlightTournamentButton =
    TGameActionOf<EGameActionType::HighlightTournamentButton, payload::TEnabled>;
using TGameActionOpenHighscoresDialog = TGameActionOf<EGameActionType::OpenHighscoresDialog>;
using TGameActionOpenTradeCharacterDialog = TGameActionOf<EGameActionType::OpenTradeCharacterDialog>;

}

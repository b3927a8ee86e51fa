#include "gameactions/vipwidgetgameactionprovider.h"

#include "chat/chatchannelidentifier.h"
#include "exivaoptions/exivaoptionsstorage.h"
#include "friends/vipstorage.h"
#include "game/premiumtimestorage.h"
#include "input/gameactions.h"

namespace velmo::creatures {

using namespace input;

TGameActionList TVipWidgetGameActionProvider::entriesForVip(const QString& vipName, const QString& groupName,
                                                            bool offlineVipsHidden, bool groupsHidden) const
{
    using namespace EGameActionType;
    TGameActionList actions;
    addGameAction<TGameActionContextMenu>(actions);
    addGameAction<TGameActionOpenAddVipDialog>(actions);
    for (const int type :
         {SortVipListByName, SortVipListByIcon, SortVipListByStatus,
          offlineVipsHidden ? ShowOfflineVips : HideOfflineVips, groupsHidden ? ShowVipGroups : HideVipGroups})
        addGameAction<TGameActionSortFilterVipList>(actions, type);

    if (premium && premium->isPremium())
        addGroupEntries(actions, groupName);
    if (!vipName.isEmpty())
        addCharacterEntries(actions, vipName);
    return actions;
}

void TVipWidgetGameActionProvider::addGroupEntries(TGameActionList& actions, const QString& groupName) const
{
    addGameAction<TGameActionOpenAddVipGroupDialog>(actions);
    if (!groupName.isEmpty() && vipStorage->getVipGroupByName(groupName).isEditable) {
        addGameAction<TGameActionRemoveVipGroup>(actions, groupName);
        addGameAction<TGameActionOpenEditVipGroupDialog>(actions, groupName);
    }
}

void TVipWidgetGameActionProvider::addCharacterEntries(TGameActionList& actions, const QString& vipName) const
{
    addGameAction<TGameActionCopyCreatureNameToClipboard>(actions, vipName);
    addGameAction<TGameActionRemoveVip>(actions, vipName);
    addGameAction<TGameActionOpenEditVipDialog>(actions, vipName);
    if (vipStorage->getVipDataByName(vipName).state == EVipState::Online)
        addGameAction<TGameActionOpenMessageToChatChannel>(
            actions, std::make_shared<chat::TMessageToChatChannelIdentifier>(vipName));
    addGameAction<TGameActionReportCharacter>(actions, EGameActionType::ReportName, vipName);
    if (worldType == game::EWorldType::OptionalPvP)
        addGameAction<TGameActionVip>(actions, vipName,
                                      exivaOptions->getCharacterWhitelist().contains(vipName)
                                          ? EGameActionType::RemoveVipFromExivaWhitelist
                                          : EGameActionType::AddVipToExivaWhitelist);
}

}

#include "gamewindow/friends/friendsfriendlistpagecontroller.h"

#include "input/gameactions.h"
#include "shared/colors.h"
#include "shared/guardedcall.h"

namespace velmo::gamewindow {

using namespace friends;

QHash<int, QByteArray> TFriendListModel::roleNames() const
{
    return {{AccountID, "accountID"},
            {MaincharName, "maincharName"},
            {IsTournamentWinner, "isTournamentWinner"},
            {Title, "title"},
            {FriendGroup, "friendGroup"},
            {World, "world"},
            {Profession, "profession"},
            {Level, "level"},
            {OutfitID, "outfitID"},
            {OutfitHeadColor, "outfitHeadColor"},
            {OutfitTorsoColor, "outfitTorsoColor"},
            {OutfitLegsColor, "outfitLegsColor"},
            {OutfitDetailColor, "outfitDetailColor"},
            {OutfitFirstAddOn, "outfitFirstAddOn"},
            {OutfitSecondAddOn, "outfitSecondAddOn"}};
}

QVariant TFriendListModel::dataForEntry(const TFriendEntry& entry, int role) const
{
    switch (role) {
    case AccountID:
        return entry.accountID;
    case MaincharName:
        return entry.characterName;
    case IsTournamentWinner:
        return entry.isTournamentWinner;
    case Title:
        return entry.characterTitle;
    case FriendGroup:
        return int(entry.friendGroup);
    case World:
        return entry.world;
    case Profession:
        return entry.profession;
    case Level:
        return entry.level;
    case OutfitID:
        return entry.outfitID;
    case OutfitHeadColor:
        return shared::outfitColorFromIndex(entry.outfit.headColor);
    case OutfitTorsoColor:
        return shared::outfitColorFromIndex(entry.outfit.torsoColor);
    case OutfitLegsColor:
        return shared::outfitColorFromIndex(entry.outfit.legsColor);
    case OutfitDetailColor:
        return shared::outfitColorFromIndex(entry.outfit.detailColor);
    case OutfitFirstAddOn:
        return entry.outfit.firstAddOn;
    case OutfitSecondAddOn:
        return entry.outfit.secondAddOn;
    }
    return {};
}

TFriendListSortProxyModel::TFriendListSortProxyModel(int showFilter) : showFilter(showFilter)
{
    setSourceModel(&source);
    sort(0);
}

void TFriendListSortProxyModel::setFriends(std::vector<TFriendEntry> friends)
{
    source.setEntries(std::move(friends));
}

void TFriendListSortProxyModel::setShowFilter(int filter)
{
    showFilter = filter;
    invalidateFilter();
}

bool TFriendListSortProxyModel::filterAcceptsRow(int row, const QModelIndex&) const
{
    using T = TFriendsFriendListPageController;
    const EFriendGroup group = source.getEntries()[row].friendGroup;
    switch (showFilter) {
    case T::ShowCloseFriends:
        return group == EFriendGroup::CloseFriend;
    case T::ShowFriends:
        return group == EFriendGroup::Friend;
    case T::ShowContacts:
        return group == EFriendGroup::Contact;
    default:
        return true;
    }
}

bool TFriendListSortProxyModel::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    const auto& friends = source.getEntries();
    return friends[left.row()].characterName.compare(friends[right.row()].characterName, Qt::CaseInsensitive) < 0;
}

TFriendsFriendListPageController::TFriendsFriendListPageController(QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : confirmation(qmlEngine, parentItem)
{
    connect(&confirmation, &TMessageDialogController::acceptClicked, this,
            &TFriendsFriendListPageController::onConfirmDialogAccepted);
}

void TFriendsFriendListPageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    TFriendsPage::setGameSession(session);
    confirmation.close();
    accountToRemove = 0;
    friendList.setFriends({});
}

void TFriendsFriendListPageController::showDialogTab()
{
    connections.disconnectAll();
    if (!storage)
        return;
    connections.follow(storage->friendList, &TFriendsFriendListStorage::friendListChanged, this,
                       &TFriendsFriendListPageController::refresh);
    refresh();
    beginLoading();
    handler->requestFriendList();
}

void TFriendsFriendListPageController::hideDialogTab()
{
    TFriendsPage::hideDialogTab();
    confirmation.close();
}

void TFriendsFriendListPageController::refresh()
{
    friendList.setFriends(storage->friendList->getFriends());
    endLoading();
}

void TFriendsFriendListPageController::setShowFilter(EShowFilter filter)
{
    if (std::exchange(showFilter, filter) == filter)
        return;
    friendList.setShowFilter(filter);
    emit showFilterChanged();
}

QString TFriendsFriendListPageController::nameOf(quint32 account) const
{
    const TFriendEntry* const entry = storage ? storage->friendList->findFriend(account) : nullptr;
    return entry ? entry->characterName : QString();
}

void TFriendsFriendListPageController::showAccountDetails(int AccountIDRaw)
{
    if (!handler)
        return;
    shared::callGuarded(this, [&] {
        emit publishGameAction(
            input::makeGameAction<input::TGameActionFriendsDialogSearchAccount>(nameOf(quint32(AccountIDRaw))));
    });
}

void TFriendsFriendListPageController::showContextMenuForAccountID(int AccountIDRaw)
{
    if (!beginMenu())
        return;

    const auto account = quint32(AccountIDRaw);
    const TFriendEntry* const entry = storage->friendList->findFriend(account);
    const EFriendGroup current = entry ? entry->friendGroup : EFriendGroup::NoFriend;
    for (const auto& [group, text] :
         {std::pair(EFriendGroup::Contact, qtTrId("friends_changefriendgroup_contacts")),
          std::pair(EFriendGroup::Friend, qtTrId("friends_changefriendgroup_friends")),
          std::pair(EFriendGroup::CloseFriend, qtTrId("friends_changefriendgroup_close_friends"))}) {
        TContextMenuEntryItem* const item = addMenuEntry(
            text, [this, account, group = group](THandler& connected) { changeGroup(connected, account, group); });
        item->checkable = true;
        item->checked = group == current;
    }
    TContextMenuController::instance->addSeparator();
    addMenuEntry(qtTrId("friends_unfriend"), [this, account](THandler&) { askBeforeRemoving(account); });
    TContextMenuController::instance->showAtCursor();
}

void TFriendsFriendListPageController::changeGroup(THandler& connectedHandler, quint32 account, EFriendGroup group)
{
    connectedHandler.changeFriendGroup(account, group);
    storage->friendList->changeGroup(account, group);
}

void TFriendsFriendListPageController::askBeforeRemoving(quint32 account)
{
    accountToRemove = account;
    confirmation.showMessage(qtTrId("friends_unfriend_confirmation_title"),
                             qtTrId("friends_unfriend_confirmation").arg(nameOf(account)),
                             createYesNoMessageDialogButtons());
}

void TFriendsFriendListPageController::onConfirmDialogAccepted()
{
    const quint32 account = std::exchange(accountToRemove, 0);
    if (!handler || account == 0)
        return;
    handler->removeFriend(account);
    storage->friendList->removeFriend(account);
}

}

#include "gamewindow/friends/friendsinvitespagecontroller.h"

#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using namespace friends;

QHash<int, QByteArray> TInviteListModel::roleNames() const
{
    return {{AccountID, "accountID"},     {MaincharName, "maincharName"}, {Title, "title"},
            {InviterName, "inviterName"}, {InviteDate, "inviteDate"},     {IsTournamentWinner, "isTournamentWinner"}};
}

QVariant TInviteListModel::dataForEntry(const TInviteListEntry& invite, int role) const
{
    switch (role) {
    case AccountID:
        return invite.accountID;
    case MaincharName:
        return invite.characterName;
    case Title:
        return invite.title;
    case InviterName:
        return invite.inviterName;
    case InviteDate:
        return shared::formatDateTime(invite.inviteDate, true);
    case IsTournamentWinner:
        return invite.isTournamentWinner;
    }
    return {};
}

QHash<int, QByteArray> TBlacklistModel::roleNames() const
{
    return {{AccountID, "accountID"}, {MaincharName, "maincharName"}, {BlacklistDate, "blacklistDate"}};
}

QVariant TBlacklistModel::dataForEntry(const TBlacklistEntry& entry, int role) const
{
    switch (role) {
    case AccountID:
        return entry.accountID;
    case MaincharName:
        return entry.characterName;
    case BlacklistDate:
        return shared::formatDateTime(entry.blacklistDate, true);
    }
    return {};
}

void TFriendsInvitesPageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    TFriendsPage::setGameSession(session);
    receivedInvites.setEntries({});
    sentInvites.setEntries({});
    blacklist.setEntries({});
}

void TFriendsInvitesPageController::showDialogTab()
{
    connections.disconnectAll();
    setShownListType(ReceivedInvites);
    if (!storage)
        return;

    const auto& invites = storage->invites;
    connections.follow(invites, &TFriendsInviteStorage::inviteListChanged, this,
                       &TFriendsInvitesPageController::refreshInvites);
    connections.follow(invites, &TFriendsInviteStorage::blacklistChanged, this,
                       &TFriendsInvitesPageController::refreshBlacklist);
    refreshInvites();
    refreshBlacklist();
    beginLoading();
    handler->requestInvites();
}

void TFriendsInvitesPageController::refreshInvites()
{
    receivedInvites.setEntries(storage->invites->getReceivedInvites());
    sentInvites.setEntries(storage->invites->getSentInvites());
    endLoading();
}

void TFriendsInvitesPageController::refreshBlacklist()
{
    blacklist.setEntries(storage->invites->getBlacklist());
}

void TFriendsInvitesPageController::setShownListType(EShownListType type)
{
    if (std::exchange(shownListType, type) != type)
        emit shownListTypeChanged();
}

void TFriendsInvitesPageController::showContextMenuForReceivedInvite(uint InvitedAccountID)
{
    if (!beginMenu())
        return;

    const auto addAcceptance = [&](const QString& text, EFriendGroup group) {
        addMenuEntry(text, [=](THandler& connected) { connected.acceptInvite(InvitedAccountID, group); });
    };
    addAcceptance(qtTrId("friends_accept_invite_contact"), EFriendGroup::Contact);
    addAcceptance(qtTrId("friends_accept_invite_friend"), EFriendGroup::Friend);
    addAcceptance(qtTrId("friends_accept_invite_closefriend"), EFriendGroup::CloseFriend);
    TContextMenuController::instance->addSeparator();
    addMenuEntry(qtTrId("friends_decline_invite"),
                 [=](THandler& connected) { connected.declineInvite(InvitedAccountID); });
    addMenuEntry(qtTrId("friends_blacklist_inviter"), [=](THandler& connected) {
        connected.declineInvite(InvitedAccountID);
        connected.addToBlacklist(InvitedAccountID);
    });
    TContextMenuController::instance->showAtCursor();
}

void TFriendsInvitesPageController::showContextMenuForSentInvite(uint InvitedAccountID)
{
    if (!beginMenu())
        return;
    addMenuEntry(qtTrId("friends_cancel_invite"),
                 [=](THandler& connected) { connected.cancelInvite(InvitedAccountID); });
    TContextMenuController::instance->showAtCursor();
}

void TFriendsInvitesPageController::showContextMenuForBlacklistedAccount(uint BlacklistedAccountID)
{
    if (!beginMenu())
        return;
    addMenuEntry(qtTrId("friends_remove_from_blacklist"),
                 [=](THandler& connected) { connected.removeFromBlacklist(BlacklistedAccountID); });
    TContextMenuController::instance->showAtCursor();
}

}

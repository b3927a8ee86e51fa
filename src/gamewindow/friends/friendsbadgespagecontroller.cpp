#include "gamewindow/friends/friendsbadgespagecontroller.h"

#include "shared/qmlsupport/imageurls.h"

namespace velmo::gamewindow {

using namespace friends;

QHash<int, QByteArray> TOwnBadgesModel::roleNames() const
{
    return {{BadgeID, "badgeID"},     {BadgeName, "badgeName"},           {BadgeDescription, "badgeDescription"},
            {BadgeIcon, "badgeIcon"}, {IsBadgeVisible, "isBadgeVisible"}, {IsBadgeUnlocked, "isBadgeUnlocked"}};
}

QVariant TOwnBadgesModel::dataForEntry(const TAccountBadge& badge, int role) const
{
    switch (role) {
    case BadgeID:
        return badge.badgeID;
    case BadgeName:
        return badge.badgeName;
    case BadgeDescription:
        return badge.badgeDescription;
    case BadgeIcon:
        return shared::friendBadgeImageUrl(int(badge.badgeID));
    case IsBadgeVisible:
        return badge.isBadgeVisible;
    case IsBadgeUnlocked:
        return badge.isBadgeUnlocked;
    }
    return {};
}

void TAccountBadgesSortProxyModel::setBadgeFilter(int filter)
{
    badgeFilter = filter;
    invalidateFilter();
}

bool TAccountBadgesSortProxyModel::filterAcceptsRow(int row, const QModelIndex&) const
{
    using T = TFriendsBadgesPageController;
    const TAccountBadge& badge = source.getEntries()[row];
    switch (badgeFilter) {
    case T::ShowAll:
        return true;
    case T::ShowLocked:
        return !badge.isBadgeUnlocked;
    case T::ShowUnlocked:
        return badge.isBadgeUnlocked;
    case T::ShowPublic:
        return badge.isBadgeVisible;
    case T::ShowHidden:
        return !badge.isBadgeVisible;
    }
    return false;
}

void TFriendsBadgesPageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    TFriendsPage::setGameSession(session);
    badges.setBadges({});
}

void TFriendsBadgesPageController::showDialogTab()
{
    connections.disconnectAll();
    setBadgeFilter(ShowAll);
    if (!storage)
        return;
    refresh();
    connections.follow(storage, &TFriendsStorage::accountBadgesChanged, this, &TFriendsBadgesPageController::refresh);
    // The boxes still show what the server has refused.
    connections.follow(handler, &THandler::errorReceived, this, &TFriendsBadgesPageController::refresh);
    beginLoading();
    handler->requestBadges();
}

void TFriendsBadgesPageController::refresh()
{
    badges.setBadges(storage->getAccountBadges());
    endLoading();
}

void TFriendsBadgesPageController::setBadgeFilter(EBadgeFilter filter)
{
    if (std::exchange(badgeFilter, filter) == filter)
        return;
    badges.setBadgeFilter(filter);
    emit badgeFilterChanged();
}

void TFriendsBadgesPageController::updateBadgeVisibility(uint BadgeID, bool ShouldBeVisibleForOthers)
{
    if (handler)
        handler->setBadgeVisibility(BadgeID, ShouldBeVisibleForOthers);
}

}

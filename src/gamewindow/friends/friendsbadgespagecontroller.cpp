#include "gamewindow/friends/friendsbadgespagecontroller.h"

#include "shared/qmlsupport/imageurls.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace friends;
using T = TFriendsBadgesPageController;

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

void T::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    chosenBadges.forget();
    TFriendsPage::setGameSession(session);
    badges.setBadges({});
}

void T::showDialogTab()
{
    connections.disconnectAll();
    setBadgeFilter(ShowAll);
    if (!storage)
        return;
    showBadges();
    connections.follow(storage, &TFriendsStorage::accountBadgesChanged, this, [this] {
        chosenBadges.receive(storage->getAccountBadges());
        showBadges();
        endLoading();
    });
    connections.follow(handler, &THandler::errorReceived, this, [this] { chosenBadges.forget(); });
    // The answer repeats them, unless they were changed elsewhere.
    chosenBadges.set(currentBadges());
    beginLoading();
}

void T::request()
{
    handler->requestBadges();
}

void T::setBadgeFilter(EBadgeFilter filter)
{
    if (std::exchange(badgeFilter, filter) == filter)
        return;
    badges.setBadgeFilter(filter);
    emit badgeFilterChanged();
}

void T::updateBadgeVisibility(uint BadgeID, bool ShouldBeVisibleForOthers)
{
    if (!handler)
        return;
    TBadges all = currentBadges();
    if (const auto changed = std::ranges::find(all, BadgeID, &TAccountBadge::badgeID); changed != all.end())
        changed->isBadgeVisible = ShouldBeVisibleForOthers;
    chosenBadges.set(all);
    awaitChange();
    handler->setBadgeVisibility(BadgeID, ShouldBeVisibleForOthers);
}

}

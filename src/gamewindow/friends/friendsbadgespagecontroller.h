#pragma once

#include "gamewindow/friends/friendspage.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <QSortFilterProxyModel>

namespace velmo::gamewindow {

class TOwnBadgesModel : public shared::TSimpleVectorAbstractListModel<friends::TAccountBadge> {
public:
    enum ERole { BadgeID = Qt::UserRole + 1, BadgeName, BadgeDescription, BadgeIcon, IsBadgeVisible, IsBadgeUnlocked };

    const std::vector<friends::TAccountBadge>& getEntries() const { return entries; }
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const friends::TAccountBadge& badge, int role) const override;
};

class TAccountBadgesSortProxyModel : public QSortFilterProxyModel {
public:
    TAccountBadgesSortProxyModel() { setSourceModel(&source); }

    void setBadges(std::vector<friends::TAccountBadge> badges) { source.setEntries(std::move(badges)); }
    /// TFriendsBadgesPageController::EBadgeFilter
    void setBadgeFilter(int filter);

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;

private:
    TOwnBadgesModel source;
    int badgeFilter = 0;
};

/// The page with the badges that an account can earn. The player may hide his own from others:
/// "FriendsBadgesController".
class TFriendsBadgesPageController : public TFriendsPage {
    Q_OBJECT
    Q_PROPERTY(EBadgeFilter badgeFilter MEMBER badgeFilter WRITE setBadgeFilter NOTIFY badgeFilterChanged)
    Q_PROPERTY(QObject* badges READ getBadges CONSTANT)

public:
    enum EBadgeFilter { ShowAll, ShowLocked, ShowUnlocked, ShowPublic, ShowHidden };
    Q_ENUM(EBadgeFilter)

    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void showDialogTab() override;

    QObject* getBadges() { return &badges; }
    void setBadgeFilter(EBadgeFilter filter);
    Q_INVOKABLE void updateBadgeVisibility(uint BadgeID, bool ShouldBeVisibleForOthers);

signals:
    void badgeFilterChanged();

private:
    void refresh();

    TAccountBadgesSortProxyModel badges;
    EBadgeFilter badgeFilter = ShowAll;
};

}

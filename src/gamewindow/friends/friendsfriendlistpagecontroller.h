#pragma once

#include "gamewindow/friends/friendspage.h"
#include "gamewindow/messagedialogcontroller.h"
#include "shared/qmlsupport/partialupdatevectorabstractlistmodel.h"

#include <QSortFilterProxyModel>

namespace velmo::gamewindow {

class TFriendListModel : public shared::TPartialUpdateVectorAbstractListModel<friends::TFriendEntry> {
public:
    enum ERole {
        AccountID = Qt::UserRole + 1,
        MaincharName,
        IsTournamentWinner,
        Title,
        FriendGroup,
        World,
        Profession,
        Level,
        OutfitID,
        OutfitHeadColor,
        OutfitTorsoColor,
        OutfitLegsColor,
        OutfitDetailColor,
        OutfitFirstAddOn,
        OutfitSecondAddOn
    };

    const std::vector<friends::TFriendEntry>& getEntries() const { return entries; }
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const friends::TFriendEntry& entry, int role) const override;
};

/// The friends of the shown group by the names of their main characters.
class TFriendListSortProxyModel : public QSortFilterProxyModel {
public:
    /// TFriendsFriendListPageController::EShowFilter
    explicit TFriendListSortProxyModel(int showFilter);

    void setFriends(std::vector<friends::TFriendEntry> friends);
    void setShowFilter(int filter);

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    TFriendListModel source;
    int showFilter;
};

/// The page with the account's friends: "FriendsFriendListController".
class TFriendsFriendListPageController : public TFriendsPage {
    Q_OBJECT
    Q_PROPERTY(QObject* friendList READ getFriendList CONSTANT)
    Q_PROPERTY(EShowFilter showFilter MEMBER showFilter WRITE setShowFilter NOTIFY showFilterChanged)

public:
    enum EShowFilter { ShowAll, ShowCloseFriends, ShowFriends, ShowContacts };
    Q_ENUM(EShowFilter)

    TFriendsFriendListPageController(QQmlEngine* qmlEngine, QQuickItem* parentItem);

    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void showDialogTab() override;
    void hideDialogTab() override;

    QObject* getFriendList() { return &friendList; }
    void setShowFilter(EShowFilter filter);

    /// On the page that searches accounts.
    Q_INVOKABLE void showAccountDetails(int AccountIDRaw);
    Q_INVOKABLE void showContextMenuForAccountID(int AccountIDRaw);

public slots:
    void onConfirmDialogAccepted();

signals:
    void showFilterChanged();

private:
    void refresh();
    QString nameOf(quint32 account) const;
    void changeGroup(THandler& connectedHandler, quint32 account, friends::EFriendGroup group);
    void askBeforeRemoving(quint32 account);

    EShowFilter showFilter = ShowAll;
    TFriendListSortProxyModel friendList{ShowAll};
    TSelfClosingMessageDialog confirmation;
    /// Whom the player was asked about and has not removed; 0 for nobody.
    quint32 accountToRemove = 0;
};

}

#pragma once

#include "gamewindow/friends/friendspage.h"
#include "shared/qmlsupport/orderedvectorabstractlistmodel.h"

namespace velmo::gamewindow {

class TInviteListModel : public shared::TOrderedVectorAbstractListModel<friends::TInviteListEntry> {
public:
    enum ERole { AccountID = Qt::UserRole + 1, MaincharName, Title, InviterName, InviteDate, IsTournamentWinner };

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const friends::TInviteListEntry& invite, int role) const override;
};

class TBlacklistModel : public shared::TOrderedVectorAbstractListModel<friends::TBlacklistEntry> {
public:
    enum ERole { AccountID = Qt::UserRole + 1, MaincharName, BlacklistDate };

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const friends::TBlacklistEntry& entry, int role) const override;
};

/// The page with the invitations that wait for an answer, and with those who can't send any:
/// "FriendsInvitesController".
class TFriendsInvitesPageController : public TFriendsPage {
    Q_OBJECT
    Q_PROPERTY(QObject* receivedInvites READ getReceivedInvites CONSTANT)
    Q_PROPERTY(QObject* sentInvites READ getSentInvites CONSTANT)
    Q_PROPERTY(QObject* blacklist READ getBlacklist CONSTANT)
    Q_PROPERTY(EShownListType shownListType MEMBER shownListType WRITE setShownListType NOTIFY shownListTypeChanged)

public:
    enum EShownListType { ReceivedInvites, SentInvites, Blacklist };
    Q_ENUM(EShownListType)

    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void showDialogTab() override;

    QObject* getReceivedInvites() { return &receivedInvites; }
    QObject* getSentInvites() { return &sentInvites; }
    QObject* getBlacklist() { return &blacklist; }
    void setShownListType(EShownListType type);

    Q_INVOKABLE void showContextMenuForSentInvite(uint InvitedAccountID);
    Q_INVOKABLE void showContextMenuForReceivedInvite(uint InvitedAccountID);
    Q_INVOKABLE void showContextMenuForBlacklistedAccount(uint BlacklistedAccountID);

signals:
    void shownListTypeChanged();

private:
    void refreshInvites();
    void refreshBlacklist();

    TInviteListModel receivedInvites;
    TInviteListModel sentInvites;
    TBlacklistModel blacklist;
    EShownListType shownListType = ReceivedInvites;
};

}

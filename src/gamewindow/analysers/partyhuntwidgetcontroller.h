#pragma once

#include "analysers/partyhuntstorage.h"
#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"
#include "shared/qmlsupport/orderedvectorabstractlistmodel.h"

namespace velmo::gamewindow {

struct TPartyHuntMember : cyclopedia::TPartyMemberData {
    /// Also after the party has ended.
    bool isLeader = false;

    quint32 identifier() const { return characterID; }
    bool operator==(const TPartyHuntMember&) const = default;
};

/// The members by name.
class TPartyHuntMembersListModel : public shared::TOrderedVectorAbstractListModel<TPartyHuntMember> {
public:
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TPartyHuntMember& member, int role) const override;
    const std::vector<TPartyHuntMember>& getMembers() const { return entries; }
};

/// What the party's hunt brings and costs, and what each member does in it. The clock stops when the player leaves the
/// party. Only the leader can change anything, and who is in no party can clear the list.
class TPartyHuntWidgetController : public TAnalyserWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString sessionLengthString READ sessionLengthString NOTIFY sessionLengthChanged)
    Q_PROPERTY(QString lootTypeString READ lootTypeString NOTIFY lootTypeChanged)
    Q_PROPERTY(qulonglong totalGain READ totalGain NOTIFY partyHuntDataChanged)
    Q_PROPERTY(qulonglong totalWaste READ totalWaste NOTIFY partyHuntDataChanged)
    Q_PROPERTY(qlonglong totalBalance READ totalBalance NOTIFY partyHuntDataChanged)
    Q_PROPERTY(QObject* partyMemberModel READ partyMemberModel CONSTANT)

public:
    TPartyHuntWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TPartyHuntWidgetController() override { destroyWidgetItem(); }

    QString sessionLengthString() const;
    QString lootTypeString() const;
    qulonglong totalGain() const { return storage ? storage->totalGain() : 0; }
    qulonglong totalWaste() const { return storage ? storage->totalWaste() : 0; }
    qlonglong totalBalance() const { return storage ? storage->totalBalance() : 0; }
    QObject* partyMemberModel() { return &members; }

public slots:
    void requestConfigurationContextMenu();

signals:
    void sessionLengthChanged();
    void partyHuntDataChanged();
    void lootTypeChanged();

private:
    void onGameSessionChanged() override;
    void onPartyHuntDataChanged();
    void onPlayerPartyStateChanged();

    bool isLeader(const cyclopedia::TPartyMemberData& member) const;
    bool isPartyLeader() const;
    qint64 sessionEndTime() const;
    QStringList clipboardLines() const;

    std::shared_ptr<cyclopedia::TPartyHuntStorage> storage;
    TPartyHuntMembersListModel members;
    /// Runs while the player is in a party.
    QTimer sessionLengthTimer;
};

}

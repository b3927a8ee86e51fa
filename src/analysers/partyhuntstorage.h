#pragma once

#include <QObject>
#include <unordered_map>
#include <vector>

namespace velmo::cyclopedia {

/// What one member of the party has brought and done in its hunt.
struct TPartyMemberData {
    quint32 characterID = 0;
    QString name{};
    /// Who has left stays in the list.
    bool isInParty = false;
    quint64 gain = 0;
    quint64 waste = 0;
    qint64 balance = 0;
    quint32 damage = 0;
    quint32 healing = 0;

    bool operator==(const TPartyMemberData&) const = default;
};

/// The hunt of the whole party, as the server counts it.
class TPartyHuntStorage : public QObject {
    Q_OBJECT

public:
    enum ELootType { MarketPrices = 0, LeaderPrices = 1 };
    using TNames = std::unordered_map<quint32, QString>;

    /// The members' names and balances are filled in here. Without new names, members keep the known ones.
    void setPartyHuntData(std::vector<TPartyMemberData> members, const TNames& names);
    const std::vector<TPartyMemberData>& getMembers() const { return members; }

    quint64 totalGain() const { return gain; }
    quint64 totalWaste() const { return waste; }
    qint64 totalBalance() const { return qint64(gain - waste); }

    int getLootType() const { return lootType; }
    void setLootType(int type);
    /// In seconds since 1970; 0 without a hunt.
    qint64 getSessionStart() const { return sessionStart; }
    void setSessionStart(qint64 start);
    quint32 getPartyLeaderID() const { return partyLeaderID; }
    void setPartyLeaderID(quint32 id);

    /// The hunt's clock runs while the player is in a party. In seconds since 1970, as the start: the wall clock goes
    /// on while the computer sleeps.
    void setPlayerInParty(bool isInParty, qint64 now);
    bool isPlayerInParty() const { return playerIsInParty; }
    /// When the clock stopped; now while it runs.
    qint64 sessionEnd(qint64 now) const { return playerIsInParty ? now : partyStateChangeTime; }

    /// Forgets the hunt.
    void clear();

signals:
    void partyHuntDataChanged();
    void lootTypeChanged();
    void sessionStartChanged();
    void partyLeaderIDChanged();
    void playerPartyStateChanged();

private:
    void recalculateTotals();

    std::vector<TPartyMemberData> members;
    TNames memberNames;
    quint64 gain = 0;
    quint64 waste = 0;
    int lootType = MarketPrices;
    qint64 sessionStart = 0;
    quint32 partyLeaderID = 0;
    bool playerIsInParty = false;
    qint64 partyStateChangeTime = 0;
};

}

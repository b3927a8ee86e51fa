#pragma once

#include "cyclopedia/cyclopediatypes.h"
#include "network/messagequeuefwd.h"

#include <memory>
#include <QObject>
#include <vector>

namespace velmo::cyclopedia {

/// A race of which the player wants to see the kills while he fights.
struct TBestiaryTrackerEntry {
    TMonsterRaceID raceId = 0;
    /// Empty for a race that the static data don't know.
    QString name;
    quint32 currentKills = 0;
    quint16 killsForDetails1 = 0;
    quint16 killsForDetails2 = 0;
    /// For all details.
    quint16 killsForDetails3 = 0;
    bool isFullyUnlocked = false;

    TMonsterRaceID identifier() const { return raceId; }
    bool operator==(const TBestiaryTrackerEntry&) const = default;
};

/// The tracked races in the server's order. The server owns the list: what the player changes comes back from it.
class TBestiaryTrackerStorage : public QObject {
    Q_OBJECT

public:
    static constexpr size_t MostTrackedMonsters = 50;

    const std::vector<TBestiaryTrackerEntry>& getTrackedMonsters() const { return trackedMonsters; }
    bool canTrackMoreMonsters() const { return trackedMonsters.size() < MostTrackedMonsters; }
    bool isTracked(TMonsterRaceID race) const;
    void setTrackedMonsters(std::vector<TBestiaryTrackerEntry> monsters);

signals:
    // Both after each change, also to the same list.
    void trackedMonstersChanged();
    void canTrackMoreMonstersChanged();

private:
    std::vector<TBestiaryTrackerEntry> trackedMonsters;
};

class TBestiaryTrackerProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TBestiaryTrackerProtocolMessageHandler(std::shared_ptr<TBestiaryTrackerStorage> storage)
        : storage(std::move(storage))
    {
    }

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    void handleBestiaryTrackerMessage(const protobuf::protocol::GameserverMessageBestiaryTracker& message);
    /// Only asks the server.
    void trackBestiaryRace(TMonsterRaceID race, bool track);

signals:
    void sendTrackBestiaryRace(const velmo::protobuf::protocol::GameclientMessageTrackBestiaryRace& message);

private:
    const std::shared_ptr<TBestiaryTrackerStorage> storage;
};

}

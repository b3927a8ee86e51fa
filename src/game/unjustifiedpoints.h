#pragma once

#include "network/messagequeuefwd.h"

#include <memory>
#include <QObject>

namespace velmo::game {

/// The unjustified kills within one span of time.
struct TUnjustifiedKills {
    /// Towards the next skull, in percent.
    quint8 progress = 0;
    quint8 killsToNextSkull = 0;
};

struct TUnjustifiedPoints {
    TUnjustifiedKills day;
    TUnjustifiedKills week;
    TUnjustifiedKills month;
    /// In days.
    quint8 skullDuration = 0;
};

/// How the player stands with the rules for fights between players, as the server has last told it.
class TUnjustifiedPointsStorage : public QObject {
    Q_OBJECT

public:
    const TUnjustifiedPoints& getUnjustifiedPoints() const { return points; }
    void setUnjustifiedPoints(const TUnjustifiedPoints& newPoints);

    quint8 getOpenPvpSituationCount() const { return openPvpSituationCount; }
    void setOpenPvpSituationCount(quint8 count);

signals:
    /// Also when the same values were set again.
    void unjustifiedPointsDataChanged();

private:
    TUnjustifiedPoints points;
    quint8 openPvpSituationCount = 0;
};

/// Fills that storage from the server's messages.
class TUnjustifiedPointsProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TUnjustifiedPointsProtocolMessageHandler(std::shared_ptr<TUnjustifiedPointsStorage> storage)
        : storage(std::move(storage))
    {
    }

    void receiveFrom(const network::TProtocolMessageQueue& queue);

    void handleUnjustifiedPoints(const protobuf::protocol::GameserverMessageUnjustifiedPoints& message);
    void handlePvpSituations(const protobuf::protocol::GameserverMessagePvpSituations& message);

private:
    const std::shared_ptr<TUnjustifiedPointsStorage> storage;
};

}

#pragma once

#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::dailyreward {

/// Tells when the character enters or leaves a resting area, where the bonuses of its reward streak work.
class TDailyRewardProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    void receiveFrom(const network::TProtocolMessageQueue& queue);

    void handleRestingAreaStateMessage(const protobuf::protocol::GameserverMessageRestingAreaState& message);

signals:
    void restingAreaStateChanged(bool InRestingArea, bool HasBonus, const QString& BonusText);
};

}

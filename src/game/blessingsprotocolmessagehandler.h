#pragma once

#include "network/messagequeuefwd.h"

#include <QObject>
#include <vector>

namespace velmo::game {

/// The blessings of the character, when it gained and lost them, and what a death would cost it.
struct TBlessingsDialogInfo {
    struct TCharges {
        int blessing = 0;
        quint8 charges = 0;
        quint8 chargesFromStore = 0;
    };

    struct THistoryEntry {
        /// In seconds since 1970.
        quint32 timestamp = 0;
        bool wasGained = false;
        QString description;
    };

    std::vector<TCharges> blessings;
    std::vector<THistoryEntry> history;

    // In percent.
    quint8 promotionLossReduction = 0;
    quint8 lowestPvpChance = 0;
    quint8 highestPvpChance = 0;
    quint8 pveLoss = 0;
    quint8 backpackLossPvp = 0;
    quint8 itemsLossPvp = 0;
    quint8 backpackLossPve = 0;
    quint8 itemsLossPve = 0;

    bool promoted = false;
    bool hasSkull = false;
    bool wearsAmuletOfLoss = false;
};

/// Asks the server what the blessings dialog shall show, and hands the answer to TBlessingsDialogController.
class TBlessingsProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    void sendBlessingsDialogRequest();
    /// Throws std::invalid_argument for an unknown blessing or kind of history entry.
    void handleBlessingsDialogMessage(const protobuf::protocol::GameserverMessageBlessingsDialog& message);

signals:
    void sendBlessingsDialog(const velmo::protobuf::protocol::GameclientMessageBlessingsDialog& message);
    void requestBlessingsDialog(const velmo::game::TBlessingsDialogInfo& info);
};

}

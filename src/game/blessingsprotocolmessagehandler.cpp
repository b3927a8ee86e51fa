#include "game/blessingsprotocolmessagehandler.h"

#include "game/blessings.h"
#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/clientplayer.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"

#include <stdexcept>

namespace velmo::game {

using namespace protobuf::protocol;

namespace {

/// By the kind of a history entry.
constexpr bool IsGain[] = {false, true, true, true, true, false, true};

TBlessingsDialogInfo::TCharges readCharges(const BlessingCount& count)
{
    if (!isBlessing(count.blessing()))
        throw std::invalid_argument("The server has named an unknown blessing.");
    return {count.blessing(), quint8(count.charges()), quint8(count.charges_from_store())};
}

TBlessingsDialogInfo::THistoryEntry readHistoryEntry(const BlessingHistoryEntry& entry)
{
    const int kind = entry.was_gained();
    if (kind < 0 || kind >= std::ssize(IsGain))
        throw std::invalid_argument("invalid enum value");
    return {entry.timestamp(), IsGain[kind], QString::fromStdString(entry.description())};
}

}

void TBlessingsProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TBlessingsProtocolMessageHandler::handleBlessingsDialogMessage);
}

void TBlessingsProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TBlessingsProtocolMessageHandler::sendBlessingsDialog);
}

void TBlessingsProtocolMessageHandler::sendBlessingsDialogRequest()
{
    emit sendBlessingsDialog({});
}

void TBlessingsProtocolMessageHandler::handleBlessingsDialogMessage(const GameserverMessageBlessingsDialog& message)
{
    TBlessingsDialogInfo info;
    std::ranges::transform(message.blessing_counts(), std::back_inserter(info.blessings), readCharges);
    std::ranges::transform(message.history(), std::back_inserter(info.history), readHistoryEntry);
    info.promotionLossReduction = quint8(message.death_penalty_value_1());
    info.lowestPvpChance = quint8(message.death_penalty_value_2());
    info.highestPvpChance = quint8(message.death_penalty_value_3());
    info.pveLoss = quint8(message.death_penalty_value_4());
    info.backpackLossPvp = quint8(message.loss_reduction_percent());
    info.itemsLossPvp = quint8(message.loss_reduction_tenths());
    info.backpackLossPve = quint8(message.second_loss_reduction_percent());
    info.itemsLossPve = quint8(message.second_loss_reduction_tenths());
    info.promoted = message.promoted();
    info.hasSkull = message.first_flag();
    info.wearsAmuletOfLoss = message.second_flag();
    emit requestBlessingsDialog(info);
}

}

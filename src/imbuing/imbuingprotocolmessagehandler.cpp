#include "imbuing/imbuingprotocolmessagehandler.h"

#include "imbuing/imbuingstorage.h"
#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/imbuing.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

#include <algorithm>

namespace velmo::imbuing {

using namespace protobuf::protocol;

namespace {

/// The kinds of messages that tell how an attempt ended. Others belong to other dialogs.
constexpr int ResultTypes[] = {0, 1, 2, 3, 10, 11};

TImbuement readImbuement(const ImbuementData& message)
{
    TImbuement imbuement{.id = message.imbuement_id(),
                         .name = QString::fromStdString(message.name()),
                         .description = QString::fromStdString(message.description()),
                         .category = QString::fromStdString(message.category_name()),
                         .iconId = message.value_5(),
                         .totalSeconds = message.value_6(),
                         .goldCost = message.gold_cost(),
                         .protectionGoldCost = message.protection_gold_cost(),
                         .successPercent = int(message.success_rate()),
                         .premiumOnly = message.premium_only()};
    for (const ImbuementAstralSource& source : message.astral_sources()) {
        imbuement.astralSources.push_back({quint16(source.object().type_id()), qint32(source.object().count()),
                                           QString::fromStdString(source.name())});
    }
    return imbuement;
}

}

void TImbuingProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using THandler = TImbuingProtocolMessageHandler;
    receive(queue, this, &THandler::handleImbuingDialogRefreshMessage, &THandler::handleShowMessageDialogMessage,
            &THandler::handleCloseImbuingDialogMessage, &THandler::handleDeadMessage);
}

void TImbuingProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using THandler = TImbuingProtocolMessageHandler;
    send(this, queue, &THandler::sendApplyImbuement, &THandler::sendApplyClearingCharm,
         &THandler::sendCloseImbuingDialog);
}

void TImbuingProtocolMessageHandler::applyImbuement(int slot, quint32 imbuementId, bool useProtectionCharm)
{
    GameclientMessageApplyImbuement message;
    message.set_slot(quint32(slot));
    message.set_imbuement_id(imbuementId);
    message.set_protection_charm(useProtectionCharm);
    emit sendApplyImbuement(message);
}

void TImbuingProtocolMessageHandler::applyClearingCharm(int slot)
{
    GameclientMessageApplyClearingCharm message;
    message.set_slot(quint32(slot));
    emit sendApplyClearingCharm(message);
}

void TImbuingProtocolMessageHandler::closeDialog()
{
    emit sendCloseImbuingDialog({});
}

void TImbuingProtocolMessageHandler::handleImbuingDialogRefreshMessage(
    const GameserverMessageImbuingDialogRefresh& message)
{
    TImbuingData data{.objectTypeId = quint16(message.imbued_object_type_id())};
    for (const ImbuementSlotData& slot : message.imbuement_slots()) {
        data.imbuingSlots.push_back(
            slot.has_imbuement()
                ? TImbuingSlot{readImbuement(slot.imbuement()), slot.remaining_duration(), slot.clearing_gold_cost()}
                : TImbuingSlot());
    }
    for (const ImbuementData& imbuement : message.available_imbuements())
        data.imbuements.push_back(readImbuement(imbuement));
    for (const InventoryTypeInfo& source : message.astral_sources_owned())
        data.astralSources.push_back({quint16(source.type_id()), qint32(source.count())});
    storage->setData(std::move(data));
    emit requestShowOrRefreshImbuingDialog();
}

void TImbuingProtocolMessageHandler::handleShowMessageDialogMessage(const GameserverMessageShowMessageDialog& message)
{
    if (std::ranges::count(ResultTypes, message.message_type()) > 0)
        emit requestShowResultDialog(QString::fromStdString(message.text()));
}

void TImbuingProtocolMessageHandler::handleCloseImbuingDialogMessage(const GameserverMessageCloseImbuingDialog&)
{
    emit requestCloseImbuingDialog();
}

void TImbuingProtocolMessageHandler::handleDeadMessage(const GameserverMessageDead&)
{
    emit requestCloseImbuingDialog();
}

}

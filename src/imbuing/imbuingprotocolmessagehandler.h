#pragma once

#include "network/messagequeuefwd.h"

#include <memory>
#include <QObject>

namespace velmo::imbuing {

class TImbuingStorage;

/// Keeps the storage up to date while an object is being imbued, and sends what the dialog asks for.
class TImbuingProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TImbuingProtocolMessageHandler(std::shared_ptr<TImbuingStorage> storage) : storage(std::move(storage)) {}

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    void applyImbuement(int slot, quint32 imbuementId, bool useProtectionCharm);
    void applyClearingCharm(int slot);
    void closeDialog();

public slots:
    void
    handleImbuingDialogRefreshMessage(const velmo::protobuf::protocol::GameserverMessageImbuingDialogRefresh& message);
    void handleShowMessageDialogMessage(const velmo::protobuf::protocol::GameserverMessageShowMessageDialog& message);
    void handleCloseImbuingDialogMessage(const velmo::protobuf::protocol::GameserverMessageCloseImbuingDialog& message);
    void handleDeadMessage(const velmo::protobuf::protocol::GameserverMessageDead& message);

signals:
    void requestShowOrRefreshImbuingDialog();
    void requestCloseImbuingDialog();
    void requestShowResultDialog(const QString& ResultMessage);
    void sendApplyImbuement(const velmo::protobuf::protocol::GameclientMessageApplyImbuement& ApplyImbuementMessage);
    void sendApplyClearingCharm(
        const velmo::protobuf::protocol::GameclientMessageApplyClearingCharm& ApplyClearingCharmMessage);
    void sendCloseImbuingDialog(
        const velmo::protobuf::protocol::GameclientMessageCloseImbuingDialog& CloseImbuingDialogCharmMessage);

private:
    std::shared_ptr<TImbuingStorage> storage;
};

}

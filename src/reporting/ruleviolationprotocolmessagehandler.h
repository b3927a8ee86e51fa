#pragma once

#include "network/messagequeuefwd.h"
#include "reporting/ruleviolationreasons.h"

#include <QObject>

namespace velmo::reporting {

/// Sends a player's report of a broken rule, and knows the server's confirmation among its text messages.
/// TReportViolationController has the dialog.
class TRuleViolationProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    /// An id that the kind has no use for is 0. Throws std::invalid_argument for an unknown kind or reason.
    void sendReport(EReportKind kind, int reasonId, const QString& name, const QString& comment,
                    const QString& translation, quint32 statementId, quint32 hirelingId);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleMessageMessage(const velmo::protobuf::protocol::GameserverMessageMessage& message);

signals:
    void ruleViolationReportConfirmed();
    void sendRuleViolationReport(const velmo::protobuf::protocol::GameclientMessageRuleViolationReport& message);
};

}

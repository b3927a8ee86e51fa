#include "reporting/ruleviolationprotocolmessagehandler.h"

#include "network/messageconnections.h"
#include "shared/chatmessagemode.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"

#include <stdexcept>

namespace velmo::reporting {

void TRuleViolationProtocolMessageHandler::sendReport(EReportKind kind, int reasonId, const QString& name,
                                                      const QString& comment, const QString& translation,
                                                      quint32 statementId, quint32 hirelingId)
{
    const bool isKnownKind = kind >= EReportKind::CharacterName && kind <= EReportKind::HirelingName;
    if (!isKnownKind || reasonId < 0 || reasonId > TRuleViolationReason::LastId)
        throw std::invalid_argument("Invalid enum value");

    protobuf::protocol::GameclientMessageRuleViolationReport message;
    message.set_kind(int(kind));
    message.set_reason(reasonId);
    message.set_character_name(name.toStdString());
    message.set_comment(comment.toStdString());
    message.set_text(translation.toStdString());
    message.set_number(statementId);
    message.set_second_number(hirelingId);
    emit sendRuleViolationReport(message);
}

void TRuleViolationProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TRuleViolationProtocolMessageHandler::handleMessageMessage);
}

void TRuleViolationProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TRuleViolationProtocolMessageHandler::sendRuleViolationReport);
}

void TRuleViolationProtocolMessageHandler::handleMessageMessage(
    const protobuf::protocol::GameserverMessageMessage& message)
{
    if (int(message.mode()) == int(chat::EChatmessageMode::ReportConfirmation))
        emit ruleViolationReportConfirmed();
}

}

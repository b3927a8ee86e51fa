#include "reporting/bugreportprotocolmessagehandler.h"

#include "network/messageconnections.h"
#include "protocol/coordinates.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"

namespace velmo::reporting {

void TBugReportProtocolMessageHandler::sendReport(const TBugSubject& subject, const QString& comment)
{
    protobuf::protocol::GameclientMessageBugReport message;
    message.set_category(int(subject.classification));
    message.set_comment(comment.toStdString());
    if (subject.classification == EBugClassification::Map) {
        protocol::toProtobuf(subject.reportedCoordinate, message.mutable_position());
    } else if (subject.classification == EBugClassification::Typo) {
        // Whatever the fields are called, the server expects the speaker first.
        message.mutable_typo()->set_text(subject.typoSpeakerName.toStdString());
        message.mutable_typo()->set_correction(subject.typoText.toStdString());
    }
    emit sendBugReport(message);
}

void TBugReportProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TBugReportProtocolMessageHandler::sendBugReport);
}

}

#pragma once

#include "network/messagequeuefwd.h"
#include "worldmap/worldmapcoordinate.h"

#include <QObject>

namespace velmo::reporting {

/// The numbers are those of the protocol.
enum class EBugClassification { Map, Typo, Technical, Other };

/// What a bug report is about, beside the player's own words.
struct TBugSubject {
    EBugClassification classification = EBugClassification::Other;
    /// Of a map bug; all zero for none.
    worldmap::TWorldMapCoordinate reportedCoordinate{0, 0, 0};
    QString typoSpeakerName;
    QString typoText;
};

/// Sends bug reports, which the server answers with a plain text at most. TBugReportDialogController has the dialog.
class TBugReportProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    /// Of the subject only what belongs to its classification is sent.
    void sendReport(const TBugSubject& subject, const QString& comment);

    void sendTo(const network::TProtocolMessageQueue& queue) const;

signals:
    void sendBugReport(const velmo::protobuf::protocol::GameclientMessageBugReport& message);
};

}

#pragma once

#include "network/messagequeuefwd.h"

#include <QObject>
#include <QString>
#include <vector>

namespace velmo::game {

/// A dialog of the server's own making. The indices are those of the buttons that the two keys press; they may lie
/// outside the list.
struct TServerModalDialogData {
    struct TEntry {
        /// Goes back to the server when the entry is chosen.
        quint32 identifier = 0;
        QString label;

        bool operator==(const TEntry&) const = default;
    };

    quint32 dialogIdentifier = 0;
    QString title;
    QString text;
    std::vector<TEntry> selections;
    std::vector<TEntry> buttons;
    quint32 defaultEnterButtonIndex = 0;
    quint32 defaultEscapeButtonIndex = 0;
    /// It stays open when the session ends.
    bool hasPriority = false;
};

/// Passes the server's dialogs on to whoever shows them. That one answers by emitting sendAnswerModalDialog.
class TServerModalDialogProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleShowModalDialogMessage(
        const velmo::protobuf::protocol::GameserverMessageShowModalDialog& ShowModalDialogMessage);

signals:
    void openModalDialog(const velmo::game::TServerModalDialogData& RequestedDialog);
    void sendAnswerModalDialog(
        const velmo::protobuf::protocol::GameclientMessageAnswerModalDialog& AnswerModalDialogMessage);
};

}

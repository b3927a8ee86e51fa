#pragma once

#include "network/messagequeuefwd.h"

#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::appearances {
class TAppearanceInstanceFactory;
class TObjectAppearanceInstance;
}

namespace velmo::game {

/// The server's number for a text or a list that it opens. It goes back with the answer.
using TEditIdentifier = quint32;

/// What the server calls the list; the client only sends it back.
enum class EEditListType : quint8 { List0, List1, List2, List3 };

/// The server's requests to show or edit a text, and the player's answers. TEditTextController has the dialog.
class TEditTextProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TEditTextProtocolMessageHandler(std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory,
                                    std::shared_ptr<shared::IClockService> clock);
    ~TEditTextProtocolMessageHandler() override;

    /// Throws std::invalid_argument for an unknown type.
    void submitEditList(TEditIdentifier identifier, const QString& text, EEditListType type);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleEditTextMessage(const velmo::protobuf::protocol::GameserverMessageEditText& EditTextMessage);
    /// Throws std::invalid_argument for an unknown type.
    void handleEditListMessage(const velmo::protobuf::protocol::GameserverMessageEditList& EditListMessage);
    void handleEditGuildMessageMessage(
        const velmo::protobuf::protocol::GameserverMessageEditGuildMessage& EditGuildMessageMessage);

signals:
    void sendEditText(const velmo::protobuf::protocol::GameclientMessageEditText& EditTextMessage);
    void sendEditList(const velmo::protobuf::protocol::GameclientMessageEditList& EditListMessage);
    void
    sendEditGuildMessage(const velmo::protobuf::protocol::GameclientMessageEditGuildMessage& EditGuildMessageMessage);

    void
    requestEditTextDialog(velmo::game::TEditIdentifier EditIdentifier, const QString& Text, size_t MaximumTextLength,
                          const std::shared_ptr<velmo::appearances::TObjectAppearanceInstance>& pAppearanceInstance,
                          const QString& TextAuthor, bool RecentlyTraded, const QString& TextDate);
    void requestEditListDialog(velmo::game::TEditIdentifier EditIdentifier, const QString& Text,
                               velmo::game::EEditListType EditListType);
    void requestEditGuildMessageDialog(const QString& Text);

private:
    std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory;
    std::shared_ptr<shared::IClockService> clock;
};

}

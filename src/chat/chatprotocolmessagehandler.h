#pragma once

#include "chat/chatchannelidentifier.h"
#include "game/worldtype.h"
#include "network/messagequeuefwd.h"
#include "shared/chatmessagemode.h"

#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::config {
class TClientOptions;
}
namespace velmo::creatures {
class TCreature;
}
namespace velmo::cyclopedia {
class TItemPriceStorage;
}
namespace velmo::effects {
class TEffectStorage;
}

namespace velmo::chat {

class TChatChannelStorage;
class TTextStorage;
class TWhiteBlacklist;

/// Turns what the server says into chat lines, texts on the map and rising numbers, as the mode of each message, the
/// player's options and the ignore list decide. An unknown mode or event throws std::runtime_error and changes nothing.
class TChatProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    /// Without prices, loot isn't coloured by its value.
    TChatProtocolMessageHandler(std::shared_ptr<effects::TEffectStorage> effectStorage,
                                std::shared_ptr<TTextStorage> texts, std::shared_ptr<TChatChannelStorage> channels,
                                std::shared_ptr<cyclopedia::TItemPriceStorage> itemPrices,
                                std::shared_ptr<shared::IClockService> clock,
                                std::shared_ptr<config::TClientOptions> clientOptions);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    /// Without one, nobody is ignored.
    void setWhiteBlacklist(std::shared_ptr<TWhiteBlacklist> list) { whiteBlacklist = std::move(list); }

    void handleTalkMessage(const protobuf::protocol::GameserverMessageTalk& message);
    void handleMessageMessage(const protobuf::protocol::GameserverMessageMessage& message);
    void handleOpenChannelMessage(const protobuf::protocol::GameserverMessageOpenChannel& message);
    void handleOpenOwnChannelMessage(const protobuf::protocol::GameserverMessageOpenOwnChannel& message);
    void handleCloseChannelMessage(const protobuf::protocol::GameserverMessageCloseChannel& message);
    void handleChannelsMessage(const protobuf::protocol::GameserverMessageChannels& message);
    void handlePrivateChannelMessage(const protobuf::protocol::GameserverMessagePrivateChannel& message);
    void handleChannelEventMessage(const protobuf::protocol::GameserverMessageChannelEvent& message);

public slots:
    /// What the loot tracker announces; it may hold colour markup.
    void showTrackedLoot(const QString& text);
    void onPlayerCreatureAddedToCreatureStorage(std::weak_ptr<velmo::creatures::TCreature> player);
    void onWorldTournamentTypeSet(velmo::game::EWorldTournamentType type) { worldTournamentType = type; }

signals:
    /// Those that the player may open.
    void currentlyAvailableChannels(const velmo::chat::TChatChannelIdentifierList& channelList);

private:
    struct TTalk;

    bool isOn(int option) const;
    bool isOwnName(const QString& name) const;
    bool isIgnored(const QString& name, EChatmessageMode mode) const;
    void writeToChat(const TTalk& talk);
    void showOnMap(const TTalk& talk);
    void showSpeechBubble(const TTalk& talk);
    void writeToChannel(EChatmessageMode mode, quint16 channelId, const QString& text);
    void showLoot(QString text);
    void addNumericalEffect(const protobuf::protocol::GameserverMessageMessage& message, int value, quint8 color);

    const std::shared_ptr<effects::TEffectStorage> effectStorage;
    const std::shared_ptr<TTextStorage> texts;
    const std::shared_ptr<TChatChannelStorage> channels;
    const std::shared_ptr<cyclopedia::TItemPriceStorage> itemPrices;
    const std::shared_ptr<shared::IClockService> clock;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<TWhiteBlacklist> whiteBlacklist;
    game::EWorldTournamentType worldTournamentType = game::EWorldTournamentType::None;
    QString ownCharacterNameLower;
};

}

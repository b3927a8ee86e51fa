#pragma once

#include "sessiondump/sessiondumpmessagereader.h"
#include "sessiondump/sessiondumpmetadatareader.h"
#include "sessiondump/sessiondumppacketreader.h"

#include <functional>

namespace velmo::protocol {
class TProtocolServerMessageProcessor;
}

namespace velmo::sessiondump {

/// Decodes recorded messages into the queue of the server message processor.
class TSessiondumpMessageProcessor {
public:
    /// Both read from the same device.
    TSessiondumpMessageProcessor(std::shared_ptr<TSessiondumpMessageReader> messageReader,
                                 std::shared_ptr<protocol::TProtocolServerMessageProcessor> serverMessageProcessor);
    virtual ~TSessiondumpMessageProcessor() = default;

    /// Throws std::runtime_error for what can't be decoded, or reaches beyond its packet.
    virtual void processMessage(const TSessiondumpPacketInfo& packet);
    void setMessageEncoding(quint32 encoding) { messageEncoding = EMessageEncoding(encoding); }

protected:
    TSessiondumpMessageInfo readHeader(const TSessiondumpPacketInfo& packet);

    const std::shared_ptr<TSessiondumpMessageReader> messageReader;

private:
    void processServerMessage(const TSessiondumpMessageInfo& message);

    const std::shared_ptr<protocol::TProtocolServerMessageProcessor> serverMessageProcessor;
    EMessageEncoding messageEncoding = EMessageEncoding::Raw;
};

/// Decodes nothing: it only tells which messages there are.
class TLightweightSessiondumpMessageProcessor : public TSessiondumpMessageProcessor {
public:
    /// Returns the message's body. Only good while the message is being told.
    using TMessageRawBytesReaderFunction = std::function<QByteArray()>;
    using TCallback = std::function<void(const TSessiondumpPacketInfo&, const TSessiondumpMessageInfo&,
                                         const TMessageRawBytesReaderFunction&)>;

    TLightweightSessiondumpMessageProcessor(std::shared_ptr<TSessiondumpMessageReader> messageReader,
                                            TCallback callback);

    void processMessage(const TSessiondumpPacketInfo& packet) override;

private:
    const TCallback callback;
    const TMessageRawBytesReaderFunction readMessageBytes;
};

}

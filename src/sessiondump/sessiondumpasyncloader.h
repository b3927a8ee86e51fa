#pragma once

#include "appearances/specialappearances.h"
#include "network/messagequeuefwd.h"
#include "sessiondump/sessiondumpmessageprocessor.h"
#include "shared/files/iodevicereader.h"
#include "shared/time/clockservice.h"

#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTemporaryFile>
#include <QTimer>

namespace velmo::sessiondump {

class TSessiondumpProcessor;

/// The object types by which the server's messages are read.
using TTranslatorSettings = appearances::TSpecialAppearancesForProtocolParsing;

/// Downloads a recorded session into a temporary file and decodes it while it arrives. Two chains of readers go through
/// the file: one runs ahead and tells what is there, the other decodes as far as processUntil lets it.
/// After sessiondumpLoadingError nothing more comes; a line that falls silent ends in one, too.
class TSessiondumpAsyncLoader : public QObject {
    Q_OBJECT

public:
    static constexpr qint64 NoPacketReady = std::numeric_limits<qint64>::max();
    /// For all loaders that start from now on.
    static inline std::chrono::milliseconds longestSilence = std::chrono::seconds(15);

    TSessiondumpAsyncLoader(const QUrl& sessiondumpUrl, TTranslatorSettings translatorSettings);
    ~TSessiondumpAsyncLoader() override;

    void start();
    /// Once the metadata are loaded.
    void createDecodingChain() { createDecodingChain(translatorSettings); }
    void createDecodingChain(const TTranslatorSettings& settings);
    const TSessiondumpMetadata& metadata() const { return sessiondumpMetadata; }

    /// Decodes the packets before the limit. False when that takes longer than the budget; both in milliseconds.
    bool processUntil(qint64 limit, qint64 budget);
    qint64 lastProcessedPacketTime() const { return lastPacketTime; }
    /// Of the packet that processUntil looked at last, or NoPacketReady.
    qint64 nextPacketTime() const { return upcomingPacketTime; }
    /// The replay has caught up with the download.
    bool isWaitingForDownload() const { return !isDownloaded && upcomingPacketTime == NoPacketReady; }
    /// The position must be the start of a packet.
    void rewindDecodingTo(quint32 position);

signals:
    /// The whole file is there.
    void finished();
    /// Everything is decoded. Comes with every processUntil until the decoding is rewound.
    void sessiondumpFinished();
    void sessiondumpLoadingError(const QString& ErrorMessage);
    void sessiondumpMetadataLoaded();
    void preprocessingMessageAvailable(
        const velmo::sessiondump::TSessiondumpPacketInfo& PacketInfo,
        const velmo::sessiondump::TSessiondumpMessageInfo& MessageInfo,
        const velmo::sessiondump::TLightweightSessiondumpMessageProcessor::TMessageRawBytesReaderFunction&
            RawMessageBytesReaderFunction);
    void
    gameserverMessageAvailable(const std::shared_ptr<velmo::protobuf::protocol::GameserverMessage>& pGameserverMessage);
    void
    gameclientMessageAvailable(const std::shared_ptr<velmo::protobuf::protocol::GameclientMessage>& pGameclientMessage);

private:
    /// One way through the file.
    struct TChain {
        std::shared_ptr<shared::TIODeviceReader> device;
        std::shared_ptr<TSessiondumpProcessor> processor;
    };

    std::shared_ptr<shared::TIODeviceReader> openFile() const;

    void scheduleNextChunk();
    void processNextChunk();
    void takeDownloadedBytes();
    void readMetadata();
    /// False when more packets are ready than one chunk should take.
    bool preprocessPackets();
    void finishDownload();

    void downloadError(QNetworkReply::NetworkError networkError);
    void fail(const QString& reason);

    const QUrl url;
    const TTranslatorSettings translatorSettings;
    QTemporaryFile file;
    QNetworkAccessManager networkAccessManager;
    /// Null once everything is taken from it.
    QNetworkReply* reply = nullptr;
    QTimer chunkTimer;
    shared::TClockService budgetClock;

    TChain preprocessing;
    TChain decoding;
    std::shared_ptr<network::TProtocolMessageQueue> queue;
    TSessiondumpMetadata sessiondumpMetadata;
    qint64 lastPacketTime = 0;
    qint64 upcomingPacketTime = 0;
    bool isDownloaded = false;
    bool hasFailed = false;
};

}

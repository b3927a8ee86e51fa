#include "sessiondump/sessiondumpasyncloader.h"

#include "network/protocolmessagequeue.h"
#include "protocol/protobufservermessagetranslator.h"
#include "protocol/protocolservermessageprocessor.h"
#include "sessiondump/sessiondumpfactory.h"
#include "sessiondump/sessiondumpprocessor.h"

#include <QDebug>
#include <QFile>
#include <QLocale>

namespace velmo::sessiondump {

using network::TProtocolMessageQueue;
using protocol::TProtocolServerMessageProcessor;

namespace {

constexpr qint64 LargestChunk = 1 << 20;
/// A fast line doesn't fill the memory while the file is being written.
constexpr qint64 NetworkBufferSize = 4 * LargestChunk;
constexpr int MostPacketsPerChunk = 1001;

/// What is downloaded so far, to be read. Readers ask for its size with every message, and a QFile would ask the
/// system.
class TDownloadedFile : public QFile {
public:
    explicit TDownloadedFile(const QTemporaryFile& written) : QFile(written.fileName()), written(written) {}

    qint64 size() const override { return written.pos(); }

private:
    const QTemporaryFile& written;
};

}

TSessiondumpAsyncLoader::TSessiondumpAsyncLoader(const QUrl& sessiondumpUrl, TTranslatorSettings translatorSettings)
    : url(sessiondumpUrl), translatorSettings(std::move(translatorSettings))
{
    file.open();
    chunkTimer.setSingleShot(true);
    connect(&chunkTimer, &QTimer::timeout, this, &TSessiondumpAsyncLoader::processNextChunk);
}

TSessiondumpAsyncLoader::~TSessiondumpAsyncLoader() = default;

void TSessiondumpAsyncLoader::start()
{
    preprocessing.device = openFile();
    const auto factory = std::make_shared<TSessiondumpFactory>();
    const auto reader = factory->createReader(preprocessing.device);
    const auto messageProcessor = std::make_shared<TLightweightSessiondumpMessageProcessor>(
        reader->messageReader(), [this](const auto& packet, const auto& message, const auto& readMessageBytes) {
            emit preprocessingMessageAvailable(packet, message, readMessageBytes);
        });
    preprocessing.processor = std::make_shared<TSessiondumpProcessor>(
        reader, factory->createPacketProcessor(reader->packetReader(), messageProcessor));

    QNetworkRequest request(url);
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::NoLessSafeRedirectPolicy);
    request.setTransferTimeout(int(longestSilence.count()));
    reply = networkAccessManager.get(request);
    reply->setReadBufferSize(NetworkBufferSize);
    connect(reply, &QNetworkReply::readyRead, this, &TSessiondumpAsyncLoader::scheduleNextChunk);
    connect(reply, &QNetworkReply::finished, this, &TSessiondumpAsyncLoader::scheduleNextChunk);
    connect(reply, &QNetworkReply::errorOccurred, this, &TSessiondumpAsyncLoader::downloadError);
}

std::shared_ptr<shared::TIODeviceReader> TSessiondumpAsyncLoader::openFile() const
{
    return std::make_shared<shared::TIODeviceReader>(std::make_shared<TDownloadedFile>(file),
                                                     QDataStream::LittleEndian);
}

void TSessiondumpAsyncLoader::createDecodingChain(const TTranslatorSettings& settings)
{
    decoding.device = openFile();
    queue = std::make_shared<TProtocolMessageQueue>();
    connect(queue.get(), &TProtocolMessageQueue::receivedMessage, this,
            &TSessiondumpAsyncLoader::gameserverMessageAvailable);
    connect(queue.get(), &TProtocolMessageQueue::clientMessageReadyToProcess, this,
            &TSessiondumpAsyncLoader::gameclientMessageAvailable);

    const auto translator = std::make_shared<protocol::TProtobufServerMessageTranslator>(
        std::make_shared<protocol::TProtocolReader>(decoding.device), settings.getCumulative(), settings.getLiquid(),
        settings.getContainer());
    constexpr bool IsStrict = false;
    decoding.processor = std::make_shared<TSessiondumpFactory>()->createProcessor(
        decoding.device, std::make_shared<TProtocolServerMessageProcessor>(translator, queue, IsStrict));
    decoding.processor->open();
}

void TSessiondumpAsyncLoader::scheduleNextChunk()
{
    if (!hasFailed && !chunkTimer.isActive())
        chunkTimer.start(0);
}

void TSessiondumpAsyncLoader::processNextChunk()
{
    try {
        takeDownloadedBytes();
        readMetadata();
        const bool isEverythingPreprocessed = preprocessPackets();
        if (reply != nullptr && reply->isFinished() && reply->bytesAvailable() == 0)
            finishDownload();
        if (!isEverythingPreprocessed || (reply != nullptr && reply->bytesAvailable() > 0))
            scheduleNextChunk();
        else if (isDownloaded && !(sessiondumpMetadata.complete && preprocessing.processor->atEnd()))
            throw std::runtime_error("The recording ends too early.");
    } catch (const std::exception& error) {
        fail(QString::fromUtf8(error.what()));
    }
}

void TSessiondumpAsyncLoader::takeDownloadedBytes()
{
    if (reply == nullptr)
        return;
    const QByteArray bytes = reply->read(LargestChunk);
    if (file.write(bytes) != bytes.size() || !file.flush())
        throw std::runtime_error(file.errorString().toStdString());
}

void TSessiondumpAsyncLoader::readMetadata()
{
    if (sessiondumpMetadata.complete)
        return;
    sessiondumpMetadata = preprocessing.processor->readMetadata();
    if (!sessiondumpMetadata.complete)
        return;

    qDebug().noquote() << QStringLiteral("Sessiondump read:\nWorldName: %1\nTimestamp:%2\nHeader length:%3\n"
                                         "Character:%4")
                              .arg(sessiondumpMetadata.worldName,
                                   QLocale::system().toString(sessiondumpMetadata.recordingTime),
                                   QString::number(sessiondumpMetadata.headerLength),
                                   sessiondumpMetadata.characterName);
    emit sessiondumpMetadataLoaded();
}

bool TSessiondumpAsyncLoader::preprocessPackets()
{
    for (int count = 0; preprocessing.processor->isNextPacketReady(); ++count) {
        if (count == MostPacketsPerChunk)
            return false;
        preprocessing.processor->processNextPacket();
    }
    return true;
}

void TSessiondumpAsyncLoader::finishDownload()
{
    std::exchange(reply, nullptr)->deleteLater();
    isDownloaded = true;
    emit finished();
}

bool TSessiondumpAsyncLoader::processUntil(qint64 limit, qint64 budget)
{
    if (!decoding.processor || hasFailed)
        return true;

    const qint64 start = budgetClock.nowMilliseconds();
    try {
        while (decoding.processor->isNextPacketReady()) {
            upcomingPacketTime = decoding.processor->nextPacketInfo().time;
            if (upcomingPacketTime >= limit)
                return true;
            decoding.processor->processNextPacket();
            lastPacketTime = upcomingPacketTime;
            if (budgetClock.nowMilliseconds() - start > budget)
                return false;
        }
        upcomingPacketTime = NoPacketReady;
        // At the end of a file that still grows the replay only waits.
        if (isDownloaded && decoding.processor->atEnd())
            emit sessiondumpFinished();
    } catch (const std::exception& error) {
        fail(QString::fromUtf8(error.what()));
    }
    return true;
}

void TSessiondumpAsyncLoader::rewindDecodingTo(quint32 position)
{
    decoding.processor->reader()->packetReader()->reset();
    decoding.processor->reader()->messageReader()->reset();
    decoding.device->seek(position);
    lastPacketTime = 0;
}

void TSessiondumpAsyncLoader::downloadError(QNetworkReply::NetworkError networkError)
{
    const QString reason = reply->errorString();
    qDebug() << "QNetworkReply::error" << networkError << reason;
    fail(reason);
}

void TSessiondumpAsyncLoader::fail(const QString& reason)
{
    if (std::exchange(hasFailed, true))
        return;
    chunkTimer.stop();
    if (reply != nullptr) {
        reply->disconnect(this);
        std::exchange(reply, nullptr)->deleteLater();
    }
    emit sessiondumpLoadingError(reason);
}

}

#include "shared/crash/crashhandler.h"

#include "shared/crash/exceptionhandler.h"

#include <climits>
#include <cstring>
#include <ctime>
#include <fcntl.h>
#include <QCryptographicHash>
#include <QJsonDocument>
#include <QJsonObject>
#include <QNetworkInterface>
#include <unistd.h>

namespace velmo::shared {

namespace {

constexpr char TimestampDigits[] = "0000000000";
constexpr int TimestampSize = sizeof TimestampDigits - 1;

QString makeClientId()
{
    QCryptographicHash digest(QCryptographicHash::Sha1);
    digest.addData(QByteArrayLiteral("5f0b7c52-9d1e-4c6a-8f43-2a7be1d09c64"));
    for (const QNetworkInterface& network : QNetworkInterface::allInterfaces())
        digest.addData(network.hardwareAddress().toLocal8Bit());
    return QString::fromLatin1(digest.result().toHex());
}

}

TCrashHandler& TCrashHandler::instance()
{
    static TCrashHandler handler;
    return handler;
}

TCrashHandler::TCrashHandler()
{
    prepareMetadataFile();
}

TCrashHandler::~TCrashHandler() = default;

void TCrashHandler::install(const QString& version, const QString& dumpFolder)
{
    exceptionHandler.reset();
    exceptionHandler = std::make_unique<TExceptionHandler>(dumpFolder, onDumpWritten);
    setMetadata(QStringLiteral("ProductName"), QStringLiteral("Velmo Client"));
    setMetadata(QStringLiteral("Version"), version);
}

void TCrashHandler::setPassCrashOn(bool passOn)
{
    passCrashOn = passOn;
}

void TCrashHandler::setMetadata(const QString& key, const QString& value)
{
    metadata[key] = value;
    prepareMetadataFile();
}

void TCrashHandler::removeMetadata(const QString& key)
{
    metadata.erase(key);
    prepareMetadataFile();
}

void TCrashHandler::prepareMetadataFile()
{
    QJsonObject object;
    for (const auto& [key, value] : metadata)
        object[key] = value;
    object[QStringLiteral("Timestamp")] = QLatin1String(TimestampDigits);

    const int next = 1 - currentMetadataFile;
    TMetadataFile& file = metadataFiles[next];
    file.text = QJsonDocument(object).toJson();
    // No value can hold this text: its quotation marks would be escaped.
    constexpr char member[] = "\"Timestamp\": \"";
    file.timestampPosition = file.text.indexOf(member) + int(std::strlen(member));
    currentMetadataFile = next;
}

void TCrashHandler::writeCrashMetadata(const char* dumpFolder, const char* identifier) const
{
    char path[PATH_MAX];
    if (std::strlen(dumpFolder) + std::strlen(identifier) + sizeof "/.dmp.json" > sizeof path)
        return;
    stpcpy(stpcpy(stpcpy(stpcpy(path, dumpFolder), "/"), identifier), ".dmp.json");

    char digits[TimestampSize];
    std::time_t now = std::time(nullptr);
    for (int i = TimestampSize - 1; i >= 0; --i, now /= 10)
        digits[i] = char('0' + now % 10);

    const TMetadataFile& metadataFile = metadataFiles[currentMetadataFile];
    const char* text = metadataFile.text.constData();
    const int afterTimestamp = metadataFile.timestampPosition + TimestampSize;
    const int file = open(path, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    // Nobody is left to hear of a failure.
    [[maybe_unused]] ssize_t written = write(file, text, metadataFile.timestampPosition);
    written = write(file, digits, TimestampSize);
    written = write(file, text + afterTimestamp, metadataFile.text.size() - afterTimestamp);
    close(file);
}

bool TCrashHandler::onDumpWritten(const char* dumpFolder, const char* identifier, bool isDumpWritten)
{
    const TCrashHandler& handler = instance();
    handler.writeCrashMetadata(dumpFolder, identifier);
    return isDumpWritten && !handler.passCrashOn;
}

QString TCrashHandler::clientId()
{
    static const QString id = makeClientId();
    return id;
}

}

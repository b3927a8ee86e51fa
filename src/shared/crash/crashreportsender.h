#pragma once

#include <map>
#include <memory>
#include <QObject>

class QHttpMultiPart;
class QNetworkAccessManager;
class QNetworkReply;
class QUrl;

namespace velmo::shared {

/// The facts about the client at its crash, and the player's comment.
using TCrashReportData = std::map<QString, QString>;

/// Empty for anything but a JSON object.
TCrashReportData readCrashReportData(const QByteArray& json);

/// Posts one dump with its facts to the crash-report service. Only a failure is logged.
class TCrashReportSender : public QObject {
    Q_OBJECT

public:
    TCrashReportSender(const QString& dumpPath, std::shared_ptr<TCrashReportData> metadata);

    void send(const QUrl& url, const QByteArray& minidump);

    /// The dump first, then the facts in the order of their keys.
    std::unique_ptr<QHttpMultiPart> buildMultipart(const QByteArray& minidump) const;

private slots:
    void onCrashReportSendingFinished(QNetworkReply* reply);

private:
    QNetworkAccessManager* manager;
    QString dumpPath;
    std::shared_ptr<TCrashReportData> metadata;
};

}

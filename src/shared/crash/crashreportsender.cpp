#include "shared/crash/crashreportsender.h"

#include "shared/web/limitednetworkaccessmanager.h"

#include <QFileInfo>
#include <QHttpMultiPart>
#include <QJsonDocument>
#include <QJsonObject>
#include <QNetworkReply>

namespace velmo::shared {

namespace {

QHttpPart makePart(const char* type, const QString& name, const QByteArray& disposition, const QByteArray& body)
{
    QHttpPart part;
    part.setHeader(QNetworkRequest::ContentTypeHeader, type);
    part.setHeader(QNetworkRequest::ContentDispositionHeader,
                   "form-data; name=\"" + QUrl::toPercentEncoding(name) + '"' + disposition);
    part.setBody(body);
    return part;
}

}

TCrashReportData readCrashReportData(const QByteArray& json)
{
    const QJsonObject object = QJsonDocument::fromJson(json).object();
    TCrashReportData data;
    for (auto member = object.begin(); member != object.end(); ++member)
        data[member.key()] = member.value().toString();
    return data;
}

TCrashReportSender::TCrashReportSender(const QString& dumpPath, std::shared_ptr<TCrashReportData> metadata)
    : manager(new TLimitedNetworkAccessManager(this)), dumpPath(dumpPath), metadata(std::move(metadata))
{
    manager->setAutoDeleteReplies(true);
    connect(manager, &QNetworkAccessManager::finished, this, &TCrashReportSender::onCrashReportSendingFinished);
}

void TCrashReportSender::send(const QUrl& url, const QByteArray& minidump)
{
    QHttpMultiPart* form = buildMultipart(minidump).release();
    form->setParent(manager->post(QNetworkRequest(url), form));
}

std::unique_ptr<QHttpMultiPart> TCrashReportSender::buildMultipart(const QByteArray& minidump) const
{
    auto form = std::make_unique<QHttpMultiPart>(QHttpMultiPart::FormDataType);
    form->append(
        makePart("application/octet-stream", QFileInfo(dumpPath).fileName(), "; filename=\"minidump.dmp\"", minidump));
    for (const auto& [key, value] : *metadata)
        form->append(makePart("text/plain; charset=utf-8", key, {}, value.toUtf8()));
    return form;
}

void TCrashReportSender::onCrashReportSendingFinished(QNetworkReply* reply)
{
    if (reply->error() != QNetworkReply::NoError)
        qCritical() << "Uploading crash report failed:" << reply->errorString();
}

}

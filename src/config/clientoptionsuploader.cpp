#include "config/clientoptionsuploader.h"

#include "shared/crash/crashhandler.h"

#include <QJsonObject>

namespace velmo::config {
namespace {

/// What the receiver tells client options by.
constexpr int ClientOptionsDataType = 4;

}

TClientOptionsUploader::TClientOptionsUploader(const QUrl& url,
                                               std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender)
    : TJsonDocumentUploaderBase(nullptr, std::move(sender)), url(url)
{
}

void TClientOptionsUploader::uploadClientOptions(const QString& emailAddress, const QByteArray& options)
{
    if (isUploaded)
        return;
    isUploaded = true;
    upload(url, QJsonDocument(QJsonObject{{"dataType", ClientOptionsDataType},
                                          {"clientID", shared::TCrashHandler::clientId()},
                                          {"account", emailAddress},
                                          {"config", QString::fromUtf8(options)}}));
}

}

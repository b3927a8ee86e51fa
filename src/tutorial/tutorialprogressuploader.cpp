#include "tutorial/tutorialprogressuploader.h"

#include <QJsonObject>

namespace velmo::tutorial {

TTutorialProgressUploader::TTutorialProgressUploader(const QUrl& progressServiceUrl, const QString& clientSessionId,
                                                     const QString& characterName,
                                                     std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender)
    : TJsonDocumentUploaderBase(nullptr, std::move(sender))
    , url(progressServiceUrl)
    , clientSessionId(clientSessionId)
    , characterName(characterName)
{
    connect(this, &TJsonDocumentUploaderBase::finished, this, &TTutorialProgressUploader::onFinished);
}

void TTutorialProgressUploader::uploadTutorialProgress(const QString& progress)
{
    upload(url, QJsonDocument(QJsonObject{
                    {"clientsessionid", clientSessionId}, {"charactername", characterName}, {"progress", progress}}));
}

void TTutorialProgressUploader::onFinished(bool uploadSuccessful)
{
    if (!uploadSuccessful)
        emit onTutorialProgressError();
}

}

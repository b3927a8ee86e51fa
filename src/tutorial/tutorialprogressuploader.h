#pragma once

#include "shared/web/jsondocumentuploaderbase.h"

#include <QUrl>

namespace velmo::tutorial {

/// Tells a web service how far a character has come in the tutorial. Nothing is tried again.
class TTutorialProgressUploader : public shared::TJsonDocumentUploaderBase {
    Q_OBJECT

public:
    TTutorialProgressUploader(const QUrl& progressServiceUrl, const QString& clientSessionId,
                              const QString& characterName,
                              std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender);

    virtual void uploadTutorialProgress(const QString& progress);

signals:
    void onTutorialProgressError();

private:
    void onFinished(bool uploadSuccessful);

    const QUrl url;
    const QString clientSessionId;
    const QString characterName;
};

}

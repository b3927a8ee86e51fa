#pragma once

#include "shared/web/jsondocumentuploaderbase.h"

#include <QUrl>

namespace velmo::config {

/// Tells the game's makers which options a player uses, once and only while the login answer asks for it.
class TClientOptionsUploader : public shared::TJsonDocumentUploaderBase {
    Q_OBJECT

public:
    explicit TClientOptionsUploader(const QUrl& url, std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender =
                                                         std::make_shared<shared::TJsonDocumentHttpPostSender>());

    /// The options as TClientOptions::toJson gives them. Does nothing the second time.
    void uploadClientOptions(const QString& emailAddress, const QByteArray& options);

private:
    QUrl url;
    bool isUploaded = false;
};

}

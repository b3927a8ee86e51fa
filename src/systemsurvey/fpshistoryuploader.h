#pragma once

#include "shared/web/jsondocumentuploaderbase.h"

#include <QUrl>

namespace systemsurvey {

class TFPSHistory;

/// Writes the document in which the history goes to the web service.
class TFPSHistoryToJsonConverter {
public:
    QJsonDocument convert(const TFPSHistory& history, int renderer) const;
};

class TFPSHistoryUploader : public velmo::shared::TJsonDocumentUploaderBase {
    Q_OBJECT

public:
    TFPSHistoryUploader(std::shared_ptr<velmo::shared::TJsonDocumentHttpPostSender> sender, const QUrl& recipient,
                        std::shared_ptr<TFPSHistoryToJsonConverter> converter);

    void uploadHistory(const TFPSHistory& history, int renderer);

private:
    QUrl recipient;
    std::shared_ptr<TFPSHistoryToJsonConverter> converter;
};

/// Sends the history off. What was sent is forgotten, whether it arrived or not.
class TFPSHistoryController : public QObject {
    Q_OBJECT

public:
    /// The renderer is the one chosen at the start of the client.
    TFPSHistoryController(std::shared_ptr<TFPSHistoryUploader> uploader, std::shared_ptr<TFPSHistory> history,
                          int renderer);

public slots:
    void uploadHistoryAndClearIt();

private:
    std::shared_ptr<TFPSHistoryUploader> uploader;
    std::shared_ptr<TFPSHistory> history;
    const int renderer;
};

}

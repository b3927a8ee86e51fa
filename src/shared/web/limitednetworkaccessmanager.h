#pragma once

#include <QNetworkAccessManager>

namespace velmo::shared {

/// Asks the web for all that is read as a whole, and so for everything but recordings. An answer that grows without end
/// or falls silent is given up, and ends as an operation that was cancelled: no service can fill the client's memory or
/// keep it waiting for ever. Qt's setTransferTimeout changes the longest silence.
class TLimitedNetworkAccessManager : public QNetworkAccessManager {
public:
    /// Of bytes, unpacked.
    static constexpr qint64 LargestAnswer = 16 << 20;

    explicit TLimitedNetworkAccessManager(QObject* parent = nullptr);

protected:
    QNetworkReply* createRequest(Operation operation, const QNetworkRequest& request, QIODevice* data) override;
};

}

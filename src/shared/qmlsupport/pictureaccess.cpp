#include "shared/qmlsupport/pictureaccess.h"

#include "shared/decodedpicture.h"
#include "shared/web/limitednetworkaccessmanager.h"

#include <QHostAddress>
#include <QMutex>
#include <QNetworkReply>

namespace velmo::shared {

namespace {

/// Documents load their pictures on a thread of their own.
QMutex mutex;
QUrl permittedFolder;
QString permittedHost;

bool isSafe(const QUrl& url)
{
    const bool isThisComputer = url.host() == QLatin1String("localhost") || QHostAddress(url.host()).isLoopback();
    return url.scheme() == QLatin1String("https") || (url.scheme() == QLatin1String("http") && isThisComputer);
}

class TCarefulNetworkAccessManager : public TLimitedNetworkAccessManager {
public:
    using TLimitedNetworkAccessManager::TLimitedNetworkAccessManager;

protected:
    QNetworkReply* createRequest(Operation operation, const QNetworkRequest& request, QIODevice* data) override
    {
        if (request.url().scheme() == QLatin1String("data") || TPictureAccess::isPermitted(request.url()))
            return withoutOversizedPicture(TLimitedNetworkAccessManager::createRequest(operation, request, data));
        qWarning() << "A text or a picture wanted to load an address that is not permitted:" << request.url();
        return TLimitedNetworkAccessManager::createRequest(operation, QNetworkRequest(), data);
    }

private:
    /// The document takes what is left of the answer when it hears of the end, which is after this. An answer that
    /// nobody waits for any more is closed.
    static QNetworkReply* withoutOversizedPicture(QNetworkReply* reply)
    {
        connect(reply, &QNetworkReply::finished, reply, [reply] {
            if (reply->isOpen() && isOversizedPicture(reply->peek(reply->bytesAvailable())))
                reply->readAll();
        });
        return reply;
    }
};

}

void TPictureAccess::permit(const QUrl& folder)
{
    const QMutexLocker lock(&mutex);
    permittedFolder = isSafe(folder) ? folder.adjusted(QUrl::NormalizePathSegments) : QUrl();
}

void TPictureAccess::permitHostOf(const QUrl& service)
{
    const QMutexLocker lock(&mutex);
    permittedHost = service.host();
}

bool TPictureAccess::isPermitted(const QUrl& picture)
{
    const QMutexLocker lock(&mutex);
    const bool isOnHost = !permittedHost.isEmpty() && picture.host() == permittedHost;
    return isSafe(picture) && (isOnHost || permittedFolder.isParentOf(picture.adjusted(QUrl::NormalizePathSegments)));
}

QNetworkAccessManager* TPictureAccess::create(QObject* parent)
{
    return new TCarefulNetworkAccessManager(parent);
}

}

#pragma once

#include <QQmlNetworkAccessManagerFactory>

class QUrl;

namespace velmo::shared {

/// What QML documents may load from other computers: only what lies in the places that the program has permitted, a
/// folder and a host. The markup of a text could otherwise fetch a picture from anywhere, which tells a stranger the
/// player's own address. Nor do they get a picture that would fill the memory. An engine needs it before its first
/// document.
class TPictureAccess : public QQmlNetworkAccessManagerFactory {
public:
    // Each replaces what it has permitted before; an empty address permits nothing. Only https, or this computer.
    static void permit(const QUrl& folder);
    static void permitHostOf(const QUrl& service);
    static bool isPermitted(const QUrl& picture);

    QNetworkAccessManager* create(QObject* parent) override;
};

}

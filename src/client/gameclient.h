#pragma once

#include "shared/namespaces.h"

#include <memory>
#include <QObject>

class QQmlEngine;
class QQuickItem;

namespace shared {
class TDownloadPool;
}
namespace velmo::config {
class TClientOptions;
class TVelmoConfig;
}
namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::client {

/// The client as the player knows it, from the start screen to the game: it fills the main window's placeholder and
/// decides when the window may close. TGameApplication owns it and what stands around it.
class TGameClient : public QObject {
    Q_OBJECT

public:
    TGameClient(QQmlEngine* engine, QQuickItem* placeholder,
                std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                std::shared_ptr<config::TClientOptions> clientOptions, std::shared_ptr<config::TVelmoConfig> config,
                std::shared_ptr<shared::TDownloadPool> downloadPool);
    ~TGameClient() override;

    /// Whether the launcher has just checked the files.
    void setPackageIsUpToDate(bool isUpToDate) { packageIsUpToDate = isUpToDate; }

    void start();

public slots:
    /// The player wants to close the window.
    void onExitClientRequested();

signals:
    void clientReadyToClose();
    void showErrorAsPopupAndCriticalLog(const QString& message);
    void numberOfSidebarsChanged(int numberOfSidebars);

private:
    QQmlEngine* engine;
    QQuickItem* placeholder;
    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<config::TVelmoConfig> config;
    std::shared_ptr<shared::TDownloadPool> downloadPool;
    bool packageIsUpToDate = false;
};

}

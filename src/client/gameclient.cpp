#include "client/gameclient.h"

#include "config/clientoptions.h"
#include "config/velmoconfig.h"
#include "gamewindow/dialogstackcontroller.h"

#include <QQuickItem>

namespace velmo::client {

TGameClient::TGameClient(QQmlEngine* engine, QQuickItem* placeholder,
                         std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                         std::shared_ptr<config::TClientOptions> clientOptions,
                         std::shared_ptr<config::TVelmoConfig> config,
                         std::shared_ptr<shared::TDownloadPool> downloadPool)
    : engine(engine)
    , placeholder(placeholder)
    , fileSystemHelper(std::move(fileSystemHelper))
    , clientOptions(std::move(clientOptions))
    , config(std::move(config))
    , downloadPool(std::move(downloadPool))
{
    placeholder->setProperty("windowTitle", qtTrId("startscreen_client_title_regular"));
    gamewindow::TDialogStackController::instance = std::make_shared<gamewindow::TDialogStackController>(nullptr);
}

TGameClient::~TGameClient()
{
    gamewindow::TDialogStackController::instance.reset();
}

void TGameClient::start() {}

void TGameClient::onExitClientRequested()
{
    emit clientReadyToClose();
}

}

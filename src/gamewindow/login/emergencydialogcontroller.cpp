#include "gamewindow/login/emergencydialogcontroller.h"

#include "config/clientoptions.h"

#include <QFile>
#include <QJsonDocument>

namespace velmo::gamewindow {

QJsonObject readImportantBalancingMessage()
{
    QFile file(":/data/ImportantBalancingMessageData.json");
    return file.open(QIODevice::ReadOnly) ? QJsonDocument::fromJson(file.readAll()).object() : QJsonObject();
}

TEmergencyDialogController::TEmergencyDialogController(std::shared_ptr<config::TClientOptions> clientOptions,
                                                       QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TDialogControllerBase(qmlEngine, parentItem), clientOptions(std::move(clientOptions))
{
}

void TEmergencyDialogController::showDialog()
{
    ensureItemCreated();
    show();
}

void TEmergencyDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/ImportantBalancingMessageDialog.qml");
}

void TEmergencyDialogController::onOKClicked()
{
    // Before the dialog closes, since the login goes on with that.
    if (!showAgain)
        clientOptions->setIntOption(config::EClientOption::EmergencyDialogVersion, message["id"].toInt());
    close();
}

}

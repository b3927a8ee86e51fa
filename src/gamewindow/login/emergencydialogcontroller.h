#pragma once

#include "gamewindow/dialogcontrollerbase.h"

#include <QJsonObject>

namespace velmo::config {
class TClientOptions;
}

namespace velmo::gamewindow {

/// The note on an important change of the game that comes with the client's resources: "id", "dateOfCurrentChanges"
/// and the texts for the dialog. Empty when the file is missing or broken.
QJsonObject readImportantBalancingMessage();

/// Shows that note after a login. The player can have it left out from then on, until there is a newer one.
class TEmergencyDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(bool showAgain MEMBER showAgain NOTIFY showAgainChanged)
    Q_PROPERTY(QVariant dialogData READ dialogData CONSTANT)

public:
    TEmergencyDialogController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                               QQuickItem* parentItem);
    ~TEmergencyDialogController() override { destroyItems(); }

    void showDialog();
    void ensureItemCreated() override;
    QVariant dialogData() const { return message.toVariantMap(); }

    Q_INVOKABLE void onOKClicked();

signals:
    void showAgainChanged();

private:
    const std::shared_ptr<config::TClientOptions> clientOptions;
    const QJsonObject message = readImportantBalancingMessage();
    bool showAgain = true;
};

}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Saves a backup and loads one. Loading is only possible outside the game.
RowLayout {
    required property QtObject controller

    spacing: VelmoStyle.marginNormal

    VelmoLine {
        Layout.fillWidth: true
        styleType: "Label"
        text: controller.backup.isBusy ? qsTrId("options_backup_busy")
            : controller.backup.isInGame ? qsTrId("options_backup_in_game") : qsTrId("options_backup_text")
    }

    VelmoButton {
        text: qsTrId("options_backup_save")
        enabled: !controller.backup.isBusy
        onClicked: controller.backup.onSaveClicked()
    }

    VelmoButton {
        text: qsTrId("options_backup_load")
        enabled: !controller.backup.isInGame && !controller.backup.isBusy
        onClicked: controller.backup.onLoadClicked()
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Which character stands for the account.
VelmoDialog {
    id: dialog

    function confirm() {
        if (characters.currentIndex >= 0)
            controller.requestMainCharChange(controller.mainCharInfos[characters.currentIndex].characterName);
    }

    width: 600
    caption: qsTrId("maincharacterchange_caption")
    buttons: [
        VelmoButton {
            objectName: "buyNow"
            text: qsTrId("store_buy_now")
            primary: true
            enabled: characters.currentIndex >= 0
            onClicked: dialog.confirm()
        },
        VelmoCancelButton { onClicked: controller.requestClose() }
    ]

    VelmoTableView {
        id: characters

        objectName: "characters"
        implicitHeight: 200
        focus: true
        emptyText: qsTrId("maincharacterchange_message_nocharacteravailable")
        model: controller.mainCharInfos
        onActivated: dialog.confirm()

        VelmoTableColumn {
            role: "characterName"
            title: qsTrId("maincharacterchange_column_character")
            stretches: true
        }

        VelmoTableColumn {
            role: "worldName"
            title: qsTrId("maincharacterchange_column_world")
            width: 150
        }

        VelmoTableColumn {
            role: "profession"
            title: qsTrId("vocation")
            width: 115
        }

        VelmoTableColumn {
            role: "level"
            title: qsTrId("level")
            alignment: Text.AlignRight
        }
    }
}

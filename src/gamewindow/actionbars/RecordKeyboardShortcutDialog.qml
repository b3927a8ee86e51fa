import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Shows the key that the player has pressed for an action. No press reaches it; its controller takes Return as "Ok".
VelmoDialog {
    id: dialog

    caption: qsTrId("record_hotkey_caption")

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        VelmoParagraph {
            styleType: "Label"
            text: dialog.controller.question
        }

        VelmoWell {
            implicitHeight: VelmoStyle.actionBarSlotSize
            focus: true

            VelmoText {
                anchors.centerIn: parent
                styleType: "Title"
                color: dialog.controller.keyText === "" ? VelmoStyle.ash : look.color
                text: dialog.controller.keyText || qsTrId("none")
            }

            VelmoFocusRing {
                square: true
                visible: true
            }
        }

        // Two lines stay free for it, so that the buttons don't move away under the mouse.
        VelmoNotice {
            Layout.minimumHeight: 2 * VelmoStyle.paragraphLineHeight
            opacity: text === "" ? 0 : 1
            text: dialog.controller.warning
        }
    }

    buttons: [
        VelmoButton {
            objectName: "ok"
            text: qsTrId("ok")
            primary: true
            onClicked: dialog.controller.onOkClicked()
        },
        VelmoButton {
            objectName: "clear"
            text: qsTrId("record_hotkey_clear")
            onClicked: dialog.controller.onClearClicked()
        },
        VelmoCancelButton { onClicked: dialog.controller.close() }
    ]
}

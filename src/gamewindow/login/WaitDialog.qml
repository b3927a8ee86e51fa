import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Counts down. People type while a connection breaks, so only Esc and the mouse press the button.
VelmoDialog {
    id: dialog

    caption: controller.dialogCaption

    Column {
        width: parent.width
        spacing: VelmoStyle.marginWide

        Item {
            width: parent.width
            height: Math.max(sign.height, reason.height)

            Image {
                id: sign

                source: "qrc:/images/icon-wait.png"
                smooth: false
            }

            VelmoLongText {
                id: reason

                x: sign.width + VelmoStyle.marginWide
                width: parent.width - x
                roomForOthers: 220
                text: dialog.controller.dialogText
            }
        }

        VelmoBar {
            width: parent.width
            filled: dialog.controller.fillPercentage
        }

        VelmoParagraph {
            width: parent.width
            styleType: "Label"
            text: dialog.controller.waitTextWithRemainingDuration
        }
    }

    buttons: VelmoButton {
        text: qsTrId("abort")
        cancels: true
        focusPolicy: Qt.NoFocus
        onClicked: dialog.controller.abortWait()
    }
}

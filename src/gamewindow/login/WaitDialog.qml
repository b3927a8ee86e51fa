import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Counts down. People type while a connection breaks, so only Esc and the mouse press the button.
VelmoDialog {
    id: dialog

    caption: controller.dialogCaption

    Column {
        width: parent.width
        spacing: VelmoStyle.marginWide

        VelmoNotice {
            width: parent.width
            imageSource: "qrc:/images/icon-wait.png"
            text: dialog.controller.dialogText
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

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Greets a player who comes back after a long time.
VelmoDialog {
    width: 450
    caption: qsTrId("returner_reward_notification_caption")
    buttons: VelmoButton {
        objectName: "continue"
        primary: true
        cancels: true
        text: qsTrId("continue")
        onClicked: controller.onContinueClicked()
    }

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        VelmoWell {
            padding: 1
            content: Image {
                source: "qrc:/images/premium/illustration-welcomeback.png"
                fillMode: Image.PreserveAspectCrop
                smooth: false
            }
        }

        VelmoParagraph {
            textFormat: Text.StyledText
            text: controller.dialogText
        }
    }
}

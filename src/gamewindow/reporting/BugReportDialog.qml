import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Asks what kind of bug the player has found, and what is wrong.
VelmoDialog {
    implicitWidth: 450
    caption: qsTrId("bugreport_caption")

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        VelmoParagraph {
            styleType: "Label"
            text: qsTrId("bugreport_description")
        }

        VelmoFormRow {
            label: qsTrId("bugreport_type")

            VelmoComboBox {
                id: classification

                objectName: "classification"
                Layout.preferredWidth: 160
                model: controller.classifications
                currentIndex: controller.preselectedClassificationIndex
            }
        }

        VelmoTextArea {
            id: comment

            Layout.fillWidth: true
            Layout.preferredHeight: 120
            // Whatever is pasted, the report has to fit into one message.
            maximumLength: 2000
            focus: true
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("send")
            primary: true
            enabled: comment.text.trim() !== ""
            onClicked: controller.requestSendBugReport(classification.currentIndex, comment.text)
        },
        VelmoCancelButton { onClicked: controller.requestClose() }
    ]
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Offers to send a report about a crash, and shows what it would tell.
VelmoDialog {
    id: dialog

    implicitWidth: 600
    caption: qsTrId("crashreport_dialog_caption")

    ColumnLayout {
        width: parent.width
        spacing: VelmoStyle.marginNormal

        VelmoParagraph { text: qsTrId("crashreport_dialog_description") }

        VelmoText {
            Layout.topMargin: VelmoStyle.marginSmall
            styleType: "Section"
            text: qsTrId("crashreport_dialog_report_contents")
        }

        VelmoTextArea {
            Layout.fillWidth: true
            Layout.preferredHeight: 150
            readOnly: true
            text: dialog.controller.submittedInformation
        }

        VelmoText {
            Layout.topMargin: VelmoStyle.marginSmall
            styleType: "Section"
            text: qsTrId("crashreport_dialog_user_comment")
        }

        VelmoTextArea {
            id: comment

            Layout.fillWidth: true
            focus: true
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("send")
            primary: true
            onClicked: dialog.controller.sendButtonClicked(comment.text)
        },
        VelmoButton {
            text: qsTrId("crashreport_dialog_dont_send")
            cancels: true
            onClicked: dialog.controller.closeButtonClicked()
        }
    ]
}

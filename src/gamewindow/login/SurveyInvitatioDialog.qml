import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A survey can be put off only once: the second invitation has no "Ask later".
VelmoDialog {
    id: dialog

    caption: qsTrId("survey_invitation_caption")

    Column {
        width: parent.width
        spacing: VelmoStyle.marginWide

        VelmoLongText {
            width: parent.width
            roomForOthers: 190
            text: dialog.controller.invitationText
        }

        VelmoParagraph {
            width: parent.width
            styleType: "Label"
            text: qsTrId("access_survey_from_website_until").arg(dialog.controller.dateString)
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("yes")
            primary: true
            onClicked: dialog.controller.onYesClicked()
        },
        VelmoButton {
            text: qsTrId("no")
            cancels: !later.visible
            onClicked: dialog.controller.onNoClicked()
        },
        VelmoButton {
            id: later

            text: qsTrId("ask_later")
            cancels: visible
            visible: dialog.controller.showAskLater
            onClicked: dialog.controller.onAskLaterClicked()
        }
    ]
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Shows a book, a letter, a list or another longer text, and lets the player edit it where that is allowed.
VelmoDialog {
    id: dialog

    /// Doesn't change while the dialog is open.
    readonly property QtObject shown: controller.modelData

    component Warning: VelmoNotice {
        width: parent.width
        color: VelmoStyle.danger
    }

    caption: shown.dialogCaption

    Column {
        width: parent.width
        spacing: VelmoStyle.marginNormal

        Row {
            width: parent.width
            spacing: VelmoStyle.marginWide
            visible: slot.visible || description.text !== ""

            ContainerSlot {
                id: slot

                visible: dialog.shown.hasDisplaySprite
                mouseAreaEnabled: false
                look: dialog.shown.look
            }

            VelmoParagraph {
                id: description

                width: parent.width - x
                styleType: "Label"
                text: dialog.shown.editDescription
            }
        }

        Warning {
            text: qsTrId("edit_phishing_warning")
            visible: dialog.shown.showPhishingWarning
        }

        Warning {
            text: qsTrId("edit_recently_traded_warning")
            visible: dialog.shown.showRecentlyTradedWarning
        }

        VelmoTextArea {
            id: input

            width: parent.width
            height: 240
            focus: true
            readOnly: !dialog.shown.textIsEditable
            maximumLength: dialog.shown.maximumEditTextLength
            text: dialog.shown.editText
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("ok")
            primary: true
            onClicked: dialog.controller.submitNewText(input.text)
        },
        VelmoCancelButton { onClicked: dialog.controller.abortEditing() }
    ]
}

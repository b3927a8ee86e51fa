import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Asks for the text that a button or a key says.
AssignActionDialog {
    id: dialog

    longCaption: qsTrId("actionbar_assign_text_dialog_caption")
    shortCaption: qsTrId("actionbar_assign_text_dialog_caption_short")
    onAccepted: controller.onOkClicked(input.text, sendAutomatically.checked)
    onApplied: controller.onApplyClicked(input.text, sendAutomatically.checked)

    VelmoForm {
        VelmoFormRow {
            label: qsTrId("actionbar_assign_text_dialog_label_text")

            VelmoTextField {
                id: input

                Layout.fillWidth: true
                focus: true
                maximumLength: dialog.controller.maximumLength
                text: dialog.controller.text
            }
        }

        VelmoFormRow {
            VelmoCheckBox {
                id: sendAutomatically

                text: qsTrId("hotkeys_send_automatically")
                checked: dialog.controller.sendAutomatically
            }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Asks before the content of a container goes into the stash.
VelmoDialog {
    width: 400
    caption: qsTrId("confirm_move_to_stash_caption")

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        VelmoParagraph {
            text: qsTrId("confirm_move_to_stash_text")
        }

        VelmoCheckBox {
            id: neverAgain

            objectName: "neverAgain"
            text: qsTrId("store_purchase_confirmation_do_not_show_again")
            checked: !controller.showThisDialogAgain
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("yes")
            primary: true
            onClicked: controller.onYesClicked(!neverAgain.checked)
        },
        VelmoButton {
            text: qsTrId("no")
            cancels: true
            onClicked: controller.onNoClicked()
        }
    ]
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What the dialogs that assign a spell, an object or a text have in common: the title and the buttons.
VelmoDialog {
    id: dialog

    /// With a placeholder for the button's name.
    property string longCaption
    property string shortCaption
    property bool canApply: true

    signal accepted()
    signal applied()

    caption: controller.showActionBarTarget ? longCaption.arg(controller.buttonName) : shortCaption

    buttons: [
        VelmoButton {
            text: qsTrId("ok")
            primary: true
            enabled: dialog.canApply
            onClicked: dialog.accepted()
        },
        VelmoButton {
            text: qsTrId("apply")
            enabled: dialog.canApply
            onClicked: dialog.applied()
        },
        VelmoCancelButton { onClicked: dialog.controller.onCloseClicked() }
    ]
}

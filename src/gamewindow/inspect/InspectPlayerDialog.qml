import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What a character wears, and what the server tells about it.
VelmoDialog {
    id: dialog

    readonly property bool isEmpty: controller.inspectObjectList.length === 0

    implicitWidth: 520
    caption: qsTrId("inspect_player_caption")

    footer: [
        VelmoButton {
            objectName: "copy"
            imageSource: "qrc:/images/ui/sign-copy.png"
            tooltipText: qsTrId("inspect_copy_information")
            enabled: !dialog.isEmpty
            onClicked: controller.copyToClipboarClicked(content.item.chosen.clipboardReadyText)
        },
        VelmoButton {
            objectName: "characterInfo"
            imageSource: "qrc:/images/ui/sign-character.png"
            text: qsTrId("inspect_open_charinfo")
            tooltipText: qsTrId("inspect_open_charinfo_tooltip")
            visible: controller.showCharacterInfoButton
            onClicked: controller.openCharacterInfoClicked()
        }
    ]

    buttons: VelmoCloseButton { onClicked: controller.okButtonClicked() }

    Loader {
        id: content

        focus: !dialog.isEmpty
        sourceComponent: dialog.isEmpty ? nothing : character
    }

    Component {
        id: character

        InspectedCharacter {
            entries: controller.inspectObjectList
            smoothFiltering: controller.clientSettingSmoothFiltering
        }
    }

    Component {
        id: nothing

        VelmoText {
            horizontalAlignment: Text.AlignHCenter
            styleType: "Hint"
            text: qsTrId("inspect_nothing")
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Opens one of the listed channels, or a private conversation. The button takes the chosen row only while the field
/// has no name, and the list never takes the keyboard from the field. At first no row is chosen: a hasty Return leads
/// to no public channel.
VelmoDialog {
    id: dialog

    property var channelsModel: []
    readonly property string partner: name.text.trim()
    property string chosenChannel

    function open() {
        if (partner !== "")
            controller.onOpenPrivateChannelTo(partner);
        else
            controller.onOpenChannelFromList(channels.currentIndex);
    }

    caption: qsTrId("openchannel_caption")

    ColumnLayout {
        width: parent.width
        spacing: VelmoStyle.marginNormal

        VelmoParagraph {
            styleType: "Label"
            text: qsTrId("openchannel_description")
        }

        VelmoListView {
            id: channels

            Layout.fillWidth: true
            Layout.preferredHeight: 8 * VelmoStyle.rowHeight + 2 * frameWidth
            takesKeyboard: false
            model: dialog.channelsModel
            onModelChanged: currentIndex = model.indexOf(dialog.chosenChannel)
            onSelected: dialog.chosenChannel = model[index]
            delegate: VelmoListRow { text: modelData }
            onActivated: dialog.controller.onOpenChannelFromList(index)
        }

        RowLayout {
            spacing: VelmoStyle.marginNormal

            VelmoText {
                styleType: "Label"
                text: qsTrId("openchannel_private_channel_name")
            }

            VelmoTextField {
                id: name

                Layout.fillWidth: true
                focus: true
                maximumLength: VelmoStyle.maximumCharacterNameLength
                placeholderText: qsTrId("chat_character_name_hint")
                Keys.onUpPressed: channels.moveTo(channels.currentIndex - 1)
                Keys.onDownPressed: channels.moveTo(channels.currentIndex + 1)
            }
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("openchannel_open_button")
            primary: true
            enabled: dialog.partner !== "" || channels.currentIndex >= 0
            onClicked: dialog.open()
        },
        VelmoCancelButton { onClicked: dialog.controller.onCancelClicked() }
    ]
}

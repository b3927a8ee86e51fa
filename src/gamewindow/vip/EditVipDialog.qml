import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// A VIP's symbol, note, login notice and groups.
VelmoDialog {
    id: dialog

    property alias vipName: name.text
    property int vipIconID
    property alias vipDescription: description.text
    property alias vipNotify: notify.checked
    property var vipGroupInfos: []

    caption: qsTrId("edit_vip_caption")

    ColumnLayout {
        width: parent.width
        spacing: VelmoStyle.marginNormal

        VelmoText { id: name; styleType: "Title" }
        VelmoText { styleType: "Label"; text: qsTrId("edit_vip_select_type") }

        Row {
            id: symbols

            spacing: 7
            activeFocusOnTab: true
            Keys.onLeftPressed: dialog.vipIconID = Math.max(dialog.vipIconID - 1, 0)
            Keys.onRightPressed: dialog.vipIconID = Math.min(dialog.vipIconID + 1, symbolButtons.count - 1)

            Repeater {
                id: symbolButtons

                model: 11

                VelmoButton {
                    imageSource: "image://vip-icons/" + index
                    useButtonShouldBeChecked: true
                    buttonShouldBeChecked: index === dialog.vipIconID
                    focusPolicy: Qt.NoFocus
                    showsFocus: symbols.activeFocus && showsChecked
                    onClicked: dialog.vipIconID = index
                }
            }
        }

        VelmoText { styleType: "Label"; text: qsTrId("edit_vip_description") }

        VelmoTextField {
            id: description

            Layout.fillWidth: true
            focus: true
            maximumLength: 128
        }

        VelmoCheckBox { id: notify; text: qsTrId("edit_vip_notify_on_login") }

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            caption: qsTrId("edit_vip_groups_caption")
            visible: groups.count > 0

            VelmoScrollView {
                width: parent.width
                implicitHeight: 3 * VelmoStyle.rowHeight + 2 * (padding + frameWidth)
                activeFocusOnTab: false

                Column {
                    Repeater {
                        id: groups

                        model: dialog.vipGroupInfos

                        VelmoCheckBox {
                            text: modelData.groupName
                            checked: modelData.selected
                            onToggled: dialog.controller.setGroupSelected(modelData.groupID, checked)
                        }
                    }
                }
            }
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("ok")
            primary: true
            onClicked: dialog.controller.onOkClicked(dialog.vipIconID, description.text, notify.checked)
        },
        VelmoCancelButton { onClicked: dialog.controller.onCancelClicked() }
    ]
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Who may find the character with the search spell: everybody, or some groups and the names on two lists.
VelmoDialog {
    id: dialog

    /// Shows and sets one property of the controller.
    component Permission: VelmoCheckBox {
        property string name

        objectName: name
        checked: controller[name]
        onToggled: controller[name] = checked
    }

    component Names: VelmoTextArea {
        property string names
        property bool inForce

        /// What is typed goes on the free line at the end, not in front of the first name.
        function showNames() {
            text = names.replace(/^\n/, "");
            edit.cursorPosition = edit.length;
        }

        Layout.fillWidth: true
        Layout.preferredWidth: 1
        Layout.preferredHeight: 150
        edit.color: inForce && enabled ? VelmoStyle.ivory : VelmoStyle.ash
        onNamesChanged: showNames()
        Component.onCompleted: showNames()
    }

    function apply() {
        controller.applyButtonClicked(characters.text, guilds.text);
    }

    width: 600
    caption: qsTrId("exivaoptions_caption")
    buttons: [
        VelmoButton {
            text: qsTrId("ok")
            primary: true
            onClicked: {
                dialog.apply();
                controller.close();
            }
        },
        VelmoButton { text: qsTrId("apply"); onClicked: dialog.apply() },
        VelmoCloseButton { primary: false; onClicked: controller.close() }
    ]

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        VelmoParagraph {
            styleType: "Label"
            text: qsTrId("exivaoptions_description")
        }

        Permission {
            name: "allowEveryone"
            text: qsTrId("exivaoptions_allow_everyone")
            focus: true
        }

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            caption: qsTrId("exivaoptions_allow_only")
            enabled: !controller.allowEveryone

            GridLayout {
                flow: GridLayout.TopToBottom
                rows: 3
                rowSpacing: VelmoStyle.marginSmall
                columnSpacing: VelmoStyle.marginWide

                Row {
                    Layout.columnSpan: 2
                    Layout.bottomMargin: VelmoStyle.marginNormal
                    spacing: 2 * VelmoStyle.marginWide

                    Permission { name: "allowGuild"; text: qsTrId("exivaoptions_allow_guild") }
                    Permission { name: "allowParty"; text: qsTrId("exivaoptions_allow_party") }
                    Permission { name: "allowVIPs"; text: qsTrId("exivaoptions_allow_vips") }
                }

                Permission { name: "allowCharacterWhitelist"; text: qsTrId("exivaoptions_allow_characters") }

                Names {
                    id: characters

                    objectName: "characterWhitelist"
                    inForce: controller.allowCharacterWhitelist
                    names: controller.characterWhitelist
                }

                Permission { name: "allowGuildWhitelist"; text: qsTrId("exivaoptions_allow_guilds") }

                Names {
                    id: guilds

                    objectName: "guildWhitelist"
                    inForce: controller.allowGuildWhitelist
                    names: controller.guildWhitelist
                }
            }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The ignore list: at the left whom the player doesn't want to hear, at the right whom always.
VelmoDialog {
    id: dialog

    /// Shows and changes the controller's property of that name.
    component Switch: VelmoCheckBox {
        property string name

        checked: dialog.controller[name]
        onToggled: dialog.controller[name] = checked
    }

    component Side: ColumnLayout {
        Layout.fillWidth: true
        Layout.preferredWidth: 1
        spacing: VelmoStyle.marginNormal
    }

    implicitWidth: 600
    caption: qsTrId("white_black_list_caption")

    RowLayout {
        width: parent.width
        spacing: VelmoStyle.marginWide

        Side {
            Switch { name: "blacklistActive"; text: qsTrId("activate_blacklist_list") }
            VelmoText { styleType: "Section"; text: qsTrId("blacklist_cpation") }

            VelmoWhiteBlacklistTableView {
                Layout.fillHeight: false
                hasKeyboard: true
                model: dialog.controller.blacklistSource
                permanentColor: VelmoStyle.ignorePermanently
                permanentText: qsTrId("ignore_permanently")
            }

            VelmoPanelWithCaption {
                Layout.fillWidth: true
                caption: qsTrId("gloabl_blacklisting_settings")

                Column {
                    Switch { name: "ignoreYelling"; text: qsTrId("ignore_yelling") }
                    Switch { name: "ignorePrivateMessages"; text: qsTrId("ignore_private_messages") }
                }
            }
        }

        Side {
            Switch { name: "whitelistActive"; text: qsTrId("activate_whitelist_list") }
            VelmoText { styleType: "Section"; text: qsTrId("whitelist_cpation") }

            VelmoWhiteBlacklistTableView {
                Layout.fillHeight: false
                model: dialog.controller.whitelistSource
                permanentColor: VelmoStyle.allowPermanently
                permanentText: qsTrId("allow_permanently")
            }

            VelmoPanelWithCaption {
                Layout.fillWidth: true
                Layout.fillHeight: true
                caption: qsTrId("gloabl_whitelisting_settings")

                Column {
                    Switch { name: "allowVips"; text: qsTrId("allow_vip_messages") }
                }
            }
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("ok")
            primary: true
            onClicked: dialog.controller.onOkClicked()
        },
        VelmoCancelButton { onClicked: dialog.controller.onCancelClicked() }
    ]
}

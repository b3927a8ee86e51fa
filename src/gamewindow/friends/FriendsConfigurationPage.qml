import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What each group of friends may see. What everybody may see is open to all of them.
ColumnLayout {
    id: page

    /// TFriendsConfigurationPageController
    property QtObject controller

    readonly property var groupNames: ({
        [SocialDialogController.CloseFriend]: qsTrId("friends_friendgroup_closefriends"),
        [SocialDialogController.Friend]: qsTrId("friends_friendgroup_friends"),
        [SocialDialogController.Contact]: qsTrId("friends_friendgroup_contacts"),
        [SocialDialogController.NoFriend]: qsTrId("friends_friendgroup_nofriends")
    })

    spacing: VelmoStyle.marginNormal

    VelmoParagraph {
        styleType: "Label"
        text: qsTrId("friends_configuration_explanation")
    }

    Repeater {
        model: page.controller.friendSettings

        VelmoPanelWithCaption {
            id: group

            objectName: "group" + settingType
            Layout.fillWidth: true
            enabled: page.controller.areSettingsKnown
            caption: page.groupNames[settingType] || qsTrId("dummy_unknown")

            RowLayout {
                function apply() {
                    page.controller.setFriendGroupSetting(settingType, showCharacter.checked, showAccount.checked,
                                                          inspect.checked);
                }

                VelmoCheckBox {
                    id: showCharacter

                    objectName: "showCharacterInfo"
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    text: qsTrId("friends_show_character_info")
                    tooltipText: qsTrId("friends_show_character_info_tooltip")
                    enabled: enableShowCharacterInfo
                    checked: showCharacterInfo
                    onClicked: parent.apply()
                }

                VelmoCheckBox {
                    id: showAccount

                    objectName: "showAccountInfo"
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    text: qsTrId("friends_show_account_info")
                    tooltipText: qsTrId("friends_show_account_info_tooltip")
                    enabled: enableShowAccountInfo
                    checked: showAccountInfo
                    onClicked: parent.apply()
                }

                VelmoCheckBox {
                    id: inspect

                    objectName: "allowInspect"
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    text: qsTrId("friends_allow_inspect")
                    tooltipText: qsTrId("friends_allow_inspect_tooltip")
                    enabled: enableAllowInspect
                    checked: allowInspect
                    onClicked: parent.apply()
                }
            }
        }
    }

    Item {
        Layout.fillWidth: true
        Layout.fillHeight: true

        VelmoAnswerNotice {
            visible: !page.controller.areSettingsKnown
            loadingText: page.controller.isLoading ? "data_loading_wait" : ""
        }
    }
}

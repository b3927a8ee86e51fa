import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The buttons that open widgets and dialogs.
VelmoSidebarPanel {
    id: panel

    component BarButton: VelmoButton {
        id: button

        property string help

        width: VelmoStyle.panelButtonSize
        height: VelmoStyle.panelButtonSize
        focusPolicy: Qt.NoFocus
        useButtonShouldBeChecked: true

        Lenshelp {
            anchors.fill: parent
            caption: qsTrId("buttonbar_lenshelp_caption")
            content: button.help
        }
    }

    implicitHeight: panelController.controlButtonsVisible ? grid.y + grid.height + 4 : 26

    Row {
        id: fixedButtons

        x: 2
        y: 3
        spacing: VelmoStyle.marginNarrow

        BarButton {
            id: storeButton
            objectName: "storeButton"

            readonly property var controller: panel.panelController.storeButtonController

            width: 106
            enabled: controller !== null
            calls: controller !== null && controller.highlighted
            text: qsTrId("store")
            imageSource: "qrc:/images/icon-store-button.png"
            help: qsTrId("buttonbar_lenshelp_store")
            onClicked: panel.panelController.onStoreButtonClicked()
        }

        BarButton {
            objectName: "dropdownButton"
            imageSource: "qrc:/images/icon-menu.png"
            buttonShouldBeChecked: panel.panelController.controlButtonsVisible
            tooltipText: buttonShouldBeChecked ? qsTrId("buttonbar_control_buttons_hide_tooltip")
                                               : qsTrId("buttonbar_control_buttons_show_tooltip")
            help: qsTrId("buttonbar_lenshelp_drop_down_button")
            onClicked: panel.panelController.onDropdownButtonClicked()
        }

        BarButton {
            objectName: "optionsButton"
            imageSource: "qrc:/images/button-options-up.png"
            tooltipText: qsTrId("buttonbar_options_open_tooltip")
            help: qsTrId("buttonbar_lenshelp_options")
            onClicked: panel.panelController.onOptionsButtonClicked()
        }

        BarButton {
            objectName: "logoutButton"
            imageSource: "qrc:/images/button-logout-up.png"
            tooltipText: qsTrId("buttonbar_leave_game_tooltip")
            help: qsTrId("buttonbar_lenshelp_logout")
            onClicked: panel.panelController.onLogoutButtonClicked()
        }
    }

    VelmoTooltip {
        anchors.fill: undefined
        visible: !storeButton.enabled
        x: fixedButtons.x + storeButton.x
        y: fixedButtons.y
        width: storeButton.width
        height: storeButton.height
        text: qsTrId("buttonbar_not_available_tooltip")
    }

    Grid {
        id: grid

        x: 2
        y: 27
        visible: panel.panelController.controlButtonsVisible
        columns: 7
        spacing: 3

        Repeater {
            model: panel.panelController.buttonsModel

            Item {
                id: slot

                readonly property bool isUsable: buttonId !== ButtonBar.TOURNAMENT_LEADERBOARD_WIDGET
                                                 || panel.panelController.isLeaderboardWidgetEnabled
                readonly property bool needsPremium: buttonId === ButtonBar.PARTY_WIDGET
                                                     && !panel.panelController.hasPremiumStatus

                width: VelmoStyle.controlHeight
                height: VelmoStyle.controlHeight

                BarButton {
                    readonly property var look: panel.panelController.describeButton(buttonId)

                    objectName: "controlButton" + buttonId
                    width: parent.width
                    height: parent.height
                    enabled: slot.isUsable
                    color: slot.needsPremium ? "blue" : "grey"
                    imageSource: look.image
                    buttonShouldBeChecked: panel.panelController.buttonsDown.includes(buttonId)
                    calls: panel.panelController.callingButtons.includes(buttonId)
                    tooltipText: buttonShouldBeChecked ? look.close
                        : slot.needsPremium ? look.open + " " + qsTrId("context_premium_feature") : look.open
                    help: look.help
                    onClicked: panel.panelController.onControlButtonClicked(buttonId)
                }

                VelmoTooltip {
                    visible: !slot.isUsable
                    text: qsTrId("buttonbar_leaderboard_disabled_tooltip")
                }
            }
        }
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The buttons for store, options and logout, above those that the player has chosen.
VelmoSidebarPanel {
    id: panel

    /// The place of a button, with what the lens help tells of it.
    component Place: VelmoControlPlace {
        id: place

        property string help

        width: VelmoStyle.panelButtonSize
        height: VelmoStyle.panelButtonSize
        data: Lenshelp {
            anchors.fill: parent
            caption: qsTrId("buttonbar_lenshelp_caption")
            content: place.help
        }
    }

    component BarButton: VelmoButton {
        focusPolicy: Qt.NoFocus
        useButtonShouldBeChecked: true
        countsQuickClicks: false
    }

    implicitHeight: panelController.controlButtonsVisible ? grid.y + grid.height + 4 : 26

    Row {
        x: 2
        y: 3
        spacing: VelmoStyle.marginNarrow

        Place {
            width: 106
            help: qsTrId("buttonbar_lenshelp_store")
            restingText: qsTrId("buttonbar_not_available_tooltip")

            BarButton {
                readonly property var controller: panel.panelController.storeButtonController

                objectName: "storeButton"
                enabled: controller !== null
                calls: controller !== null && controller.highlighted
                text: qsTrId("store")
                imageSource: "qrc:/images/icon-store-button.png"
                onClicked: panel.panelController.onStoreButtonClicked()
            }
        }

        Place {
            help: qsTrId("buttonbar_lenshelp_drop_down_button")

            BarButton {
                objectName: "dropdownButton"
                imageSource: "qrc:/images/icon-menu.png"
                buttonShouldBeChecked: panel.panelController.controlButtonsVisible
                tooltipText: buttonShouldBeChecked ? qsTrId("buttonbar_control_buttons_hide_tooltip")
                                                   : qsTrId("buttonbar_control_buttons_show_tooltip")
                onClicked: panel.panelController.onDropdownButtonClicked()
            }
        }

        Place {
            help: qsTrId("buttonbar_lenshelp_options")

            BarButton {
                objectName: "optionsButton"
                imageSource: "qrc:/images/button-options-up.png"
                tooltipText: qsTrId("buttonbar_options_open_tooltip")
                onClicked: panel.panelController.onOptionsButtonClicked()
            }
        }

        Place {
            help: qsTrId("buttonbar_lenshelp_logout")

            BarButton {
                objectName: "logoutButton"
                imageSource: "qrc:/images/button-logout-up.png"
                tooltipText: qsTrId("buttonbar_leave_game_tooltip")
                onClicked: panel.panelController.onLogoutButtonClicked()
            }
        }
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

            Place {
                id: place

                readonly property var look: panel.panelController.describeButton(buttonId)
                readonly property bool isUsable: buttonId !== ButtonBar.TOURNAMENT_LEADERBOARD_WIDGET
                                                 || panel.panelController.isLeaderboardWidgetEnabled
                readonly property bool needsPremium: buttonId === ButtonBar.PARTY_WIDGET
                                                     && !panel.panelController.hasPremiumStatus

                width: VelmoStyle.controlHeight
                height: VelmoStyle.controlHeight
                help: look.help
                restingText: qsTrId("buttonbar_leaderboard_disabled_tooltip")

                BarButton {
                    objectName: "controlButton" + buttonId
                    enabled: place.isUsable
                    color: place.needsPremium ? "blue" : "grey"
                    imageSource: place.look.image
                    buttonShouldBeChecked: panel.panelController.buttonsDown.includes(buttonId)
                    calls: panel.panelController.callingButtons.includes(buttonId)
                    tooltipText: buttonShouldBeChecked ? place.look.close
                        : place.needsPremium ? place.look.open + " " + qsTrId("context_premium_feature") : place.look.open
                    onClicked: panel.panelController.onControlButtonClicked(buttonId)
                }
            }
        }
    }
}

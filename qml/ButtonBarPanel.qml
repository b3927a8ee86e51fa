import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The buttons that open widgets and dialogs.
VelmoSidebarPanel {
    id: panel

    /// A button of the grid that has no row here is left out.
    readonly property var looks: ({
        [ButtonBar.SKILLS_WIDGET]: {
            image: "qrc:/images/button-skills-up.png",
            open: qsTrId("buttonbar_skillswidget_open_tooltip"),
            close: qsTrId("buttonbar_skillswidget_close_tooltip"),
            help: qsTrId("buttonbar_lenshelp_skills")
        },
        [ButtonBar.BATTLE_WIDGET]: {
            image: "qrc:/images/button-battlelist-up.png",
            open: qsTrId("buttonbar_battlewidget_open_tooltip"),
            close: qsTrId("buttonbar_battlewidget_close_tooltip"),
            help: qsTrId("buttonbar_lenshelp_battle")
        },
        [ButtonBar.PARTY_WIDGET]: {
            image: "qrc:/images/icon-battlelist-party-button.png",
            open: qsTrId("buttonbar_partylist_open_tooltip"),
            close: qsTrId("buttonbar_partylist_close_tooltip"),
            help: qsTrId("buttonbar_lenshelp_party")
        },
        [ButtonBar.VIP_WIDGET]: {
            image: "qrc:/images/button-viplist-up.png",
            open: qsTrId("buttonbar_vipwidget_open_tooltip"),
            close: qsTrId("buttonbar_vipwidget_close_tooltip"),
            help: qsTrId("buttonbar_lenshelp_vip")
        },
        [ButtonBar.SPELLS_WIDGET]: {
            image: "qrc:/images/button-spelllistwidget-up.png",
            open: qsTrId("buttonbar_spelllistwidget_open_tooltip"),
            close: qsTrId("buttonbar_spelllistwidget_close_tooltip"),
            help: qsTrId("buttonbar_lenshelp_spells")
        },
        [ButtonBar.UNJUSTIFIED_WIDGET]: {
            image: "qrc:/images/button-unjustpoints-up.png",
            open: qsTrId("buttonbar_unjustwidget_open_tooltip"),
            close: qsTrId("buttonbar_unjustwidget_close_tooltip"),
            help: qsTrId("buttonbar_lenshelp_unjustified")
        },
        [ButtonBar.LENSHELP]: {
            image: "qrc:/images/skin/classic/icon-lenshelp.png",
            open: qsTrId("buttonbar_lenshelp_tooltip"),
            help: qsTrId("buttonbar_lenshelp_lenshelp")
        }
    })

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

        // There is no store yet.
        BarButton {
            id: storeButton

            width: 106
            enabled: false
            text: qsTrId("store")
            imageSource: "qrc:/images/icon-store-button.png"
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

        // There is no options dialog yet.
        BarButton {
            id: optionsButton

            enabled: false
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

    Repeater {
        model: [storeButton, optionsButton]

        VelmoTooltip {
            anchors.fill: undefined
            x: fixedButtons.x + modelData.x
            y: fixedButtons.y
            width: modelData.width
            height: modelData.height
            text: qsTrId("buttonbar_not_available_tooltip")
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

            Loader {
                readonly property var look: panel.looks[buttonId]

                active: look !== undefined
                visible: active
                sourceComponent: BarButton {
                    readonly property bool needsPremium:
                        buttonId === ButtonBar.PARTY_WIDGET && !panel.panelController.hasPremiumStatus

                    objectName: "controlButton" + buttonId
                    width: VelmoStyle.controlHeight
                    height: VelmoStyle.controlHeight
                    color: needsPremium ? "blue" : "grey"
                    imageSource: look ? look.image : ""
                    buttonShouldBeChecked: panel.panelController.buttonsDown.includes(buttonId)
                    tooltipText: !look ? "" : buttonShouldBeChecked ? look.close
                        : needsPremium ? look.open + " " + qsTrId("context_premium_feature") : look.open
                    help: look ? look.help : ""
                    onClicked: panel.panelController.onControlButtonClicked(buttonId)
                }
            }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Where and as what a tournament character begins.
VelmoDialog {
    id: dialog

    readonly property var actions: ({
        [VelmoEnums.Reconfigure]: qsTrId("save"),
        [VelmoEnums.BuyRestrictedStore]: qsTrId("buy"),
        [VelmoEnums.BuyRegular]: qsTrId("buy"),
        [VelmoEnums.RedeemVoucher]: qsTrId("redeem_now")
    })

    width: 350
    caption: qsTrId("tournament_ticket_configuration_caption")

    footer: VelmoAmount {
        objectName: "ticketPrice"
        height: VelmoStyle.controlHeight
        visible: controller.price > 0
        imageSource: controller.currency < 0 ? "qrc:/images/icon-goldcoin.png"
                                             : storeAndResourceBalanceHelper.storeBalance.coins[controller.currency].image
        text: TextHelper.formatNumberWithThousandSeparators(controller.price)
    }

    buttons: [
        VelmoButton {
            objectName: "acceptTicket"
            text: dialog.actions[controller.configurationType]
            primary: true
            enabled: region.currentIndex >= 0 && vocation.currentIndex >= 0 && start.currentIndex >= 0
            onClicked: controller.acceptConfigClicked(region.currentText, vocation.currentIndex, start.currentText)
        },
        VelmoCloseButton { primary: false; onClicked: controller.closeButtonClicked() }
    ]

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        VelmoForm {
            VelmoFormRow {
                label: qsTrId("tournament_ticket_configuration_character_name")

                VelmoLine {
                    Layout.fillWidth: true
                    text: controller.characterName
                }
            }

            VelmoFormRow {
                label: qsTrId("tournament_ticket_configuration_server_type")

                VelmoText {
                    Layout.fillWidth: true
                    styleType: "Normal"
                    text: controller.serverTournamentType === VelmoEnums.TournamentServerTypeRegular
                          ? qsTrId("tournament_regular_worlds") : qsTrId("tournament_restricted_worlds")
                }
            }

            VelmoFormRow {
                label: qsTrId("tournament_ticket_configuration_region_select")

                VelmoComboBox {
                    id: region

                    objectName: "region"
                    Layout.fillWidth: true
                    focus: true
                    model: controller.regions
                    currentIndex: controller.initialRegionId
                }
            }

            VelmoFormRow {
                label: qsTrId("tournament_ticket_configuration_vocation_select")

                VelmoComboBox {
                    id: vocation

                    objectName: "vocation"
                    Layout.fillWidth: true
                    model: controller.vocations
                    currentIndex: controller.initialVocationId
                }
            }

            VelmoFormRow {
                label: qsTrId("tournament_ticket_configuration_start_location_select")

                VelmoComboBox {
                    id: start

                    objectName: "start"
                    Layout.fillWidth: true
                    model: controller.startingLocations
                    currentIndex: controller.initialStartingLocationId
                }
            }
        }

        VelmoNotice {
            visible: controller.isLateRegistrationTicket
            text: qsTrId("tournament_ticket_configuration_late_registration_warning")
        }
    }
}

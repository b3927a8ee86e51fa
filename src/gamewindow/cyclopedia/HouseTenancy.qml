import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Who has the house, and what the player can do about it.
VelmoPanelWithCaption {
    id: tenancy

    property QtObject controller
    /// The roles of the chosen house, or null.
    property var chosen: null
    /// Those that the loaded page shows. While the server is asked anew, it waits unseen with what was typed in it.
    property var house: null

    readonly property bool isOffered: chosen !== null && chosen.state === VelmoEnums.HouseStateTransferPending
                                      && chosen.isHouseOfferedToMe
    readonly property Component page: {
        // Under renovation a house is only of interest to those who have it or are offered it.
        if (chosen === null || !chosen.isRentable && !chosen.isOwnHouse && !isOffered)
            return null;
        switch (chosen.state) {
        case VelmoEnums.HouseStateAuctioned: return auction;
        case VelmoEnums.HouseStateRented: return chosen.isOwnHouse ? own : rented;
        case VelmoEnums.HouseStateTransferPending: return isOffered ? offered : chosen.isOwnHouse ? transfer : rented;
        case VelmoEnums.HouseStateMoveOutPending: return chosen.isOwnHouse ? moveOut : rented;
        default: return null;
        }
    }

    function showPage() {
        if (chosen === null || page === null)
            return;
        house = chosen;
        loader.sourceComponent = page;
    }

    onChosenChanged: showPage()
    onPageChanged: showPage()
    caption: page === null ? qsTrId("houses_state") : isOffered ? qsTrId("houses_offered_caption")
           : chosen.state === VelmoEnums.HouseStateAuctioned ? qsTrId("houses_auction_caption")
           : chosen.isOwnHouse ? qsTrId("houses_own_caption") : qsTrId("houses_rented_caption")

    Item {
        VelmoText {
            visible: tenancy.page === null
            styleType: "Label"
            textFormat: Text.StyledText
            text: tenancy.chosen === null ? "" : tenancy.chosen.shortStatusString
        }

        Loader {
            id: loader

            anchors.fill: parent
            visible: tenancy.page !== null
        }
    }

    Component {
        id: auction

        HouseAuction {
            controller: tenancy.controller
            house: tenancy.house
        }
    }

    Component {
        id: rented

        ColumnLayout {
            HouseFacts {
                HouseFact {
                    label: qsTrId("houses_renter")
                    value: tenancy.house.renterName
                }

                HouseFact {
                    label: qsTrId("houses_paid_until")
                    value: tenancy.house.paidUntilString
                }
            }

            Item { Layout.fillHeight: true }
        }
    }

    Component {
        id: own

        OwnHouse {
            controller: tenancy.controller
            house: tenancy.house
        }
    }

    Component {
        id: transfer

        ColumnLayout {
            HouseFact {
                Layout.maximumWidth: 230
                label: qsTrId("houses_paid_until")
                value: tenancy.house.paidUntilString
            }

            VelmoSeparator { Layout.fillWidth: true }

            HouseFacts {
                HouseFact {
                    label: qsTrId("houses_transfer_to")
                    value: tenancy.house.newOwnerName
                }

                HouseFact {
                    label: qsTrId("houses_transfer_date")
                    value: tenancy.house.transferTimestampString
                }

                HouseFact {
                    label: qsTrId("houses_transfer_for")
                    value: TextHelper.formatNumberWithThousandSeparators(tenancy.house.transferPrice)
                }

                HouseFact {
                    label: qsTrId("houses_transfer_answer")
                    value: tenancy.house.hasNewOwnerAccepted ? qsTrId("houses_transfer_accepted")
                                                             : qsTrId("houses_transfer_not_yet")
                }
            }

            HouseActions {
                VelmoHouseActionButton {
                    objectName: "cancelTransfer"
                    text: qsTrId("houses_cancel_transfer_button")
                    restingText: tenancy.house.disableCancelTransferReasonString
                    onClicked: tenancy.controller.onActionCancelTransferClicked()
                }
            }
        }
    }

    Component {
        id: moveOut

        ColumnLayout {
            HouseFacts {
                HouseFact {
                    label: qsTrId("houses_paid_until")
                    value: tenancy.house.paidUntilString
                }

                HouseFact {
                    label: qsTrId("houses_move_out_date")
                    value: tenancy.house.moveOutTimestampString
                }
            }

            HouseActions {
                VelmoHouseActionButton {
                    objectName: "cancelMoveOut"
                    text: qsTrId("houses_cancel_move_out_button")
                    restingText: tenancy.house.disableCancelMoveOutReasonString
                    onClicked: tenancy.controller.onActionCancelMoveOutClicked()
                }
            }
        }
    }

    Component {
        id: offered

        ColumnLayout {
            HouseFacts {
                HouseFact {
                    label: qsTrId("houses_renter")
                    value: tenancy.house.renterName
                }

                HouseFact {
                    label: qsTrId("houses_yours_on")
                    value: tenancy.house.transferTimestampString
                }

                HouseFact {
                    label: qsTrId("houses_transfer_price")
                    value: TextHelper.formatNumberWithThousandSeparators(tenancy.house.transferPrice)
                }
            }

            VelmoSeparator { Layout.fillWidth: true }

            VelmoNotice {
                visible: text !== ""
                text: tenancy.house.disableAcceptTransferReasonString
            }

            HouseActions {
                VelmoHouseActionButton {
                    objectName: "acceptTransfer"
                    text: qsTrId("houses_accept_transfer_button")
                    restingText: tenancy.house.disableAcceptTransferReasonString
                    onClicked: tenancy.controller.onActionAcceptTransferClicked()
                }

                VelmoHouseActionButton {
                    objectName: "rejectTransfer"
                    text: qsTrId("houses_reject_transfer_button")
                    restingText: tenancy.house.disableRejectTransferReasonString
                    onClicked: tenancy.controller.onActionRejectTransferClicked()
                }
            }
        }
    }
}

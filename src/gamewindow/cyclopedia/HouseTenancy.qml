import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Who has the house, and what the player can do about it.
VelmoPanelWithCaption {
    id: tenancy

    property QtObject controller
    /// The roles of the house, or null.
    property var house: null
    readonly property int houseId: house === null ? 0 : house.houseId

    readonly property bool isOffered: house !== null && house.state === VelmoEnums.HouseStateTransferPending
                                      && house.isHouseOfferedToMe
    readonly property Component page: {
        if (house === null || !house.isRentable)
            return null;
        switch (house.state) {
        case VelmoEnums.HouseStateAuctioned: return auction;
        case VelmoEnums.HouseStateRented: return house.isOwnHouse ? own : rented;
        case VelmoEnums.HouseStateTransferPending: return isOffered ? offered : house.isOwnHouse ? transfer : rented;
        case VelmoEnums.HouseStateMoveOutPending: return house.isOwnHouse ? moveOut : rented;
        default: return null;
        }
    }

    function amount(number) {
        return TextHelper.formatNumberWithThousandSeparators(number);
    }

    component Entry: VelmoValueRow {
        Layout.fillWidth: true
        Layout.preferredWidth: 1
    }

    component Entries: GridLayout {
        columns: 2
        columnSpacing: 26
        rowSpacing: 0
    }

    component Actions: RowLayout {
        Layout.alignment: Qt.AlignRight | Qt.AlignBottom
        Layout.fillHeight: true
        spacing: VelmoStyle.marginNormal
    }

    caption: page === null ? qsTrId("houses_state") : isOffered ? qsTrId("houses_offered_caption")
           : house.state === VelmoEnums.HouseStateAuctioned ? qsTrId("houses_auction_caption")
           : house.isOwnHouse ? qsTrId("houses_own_caption") : qsTrId("houses_rented_caption")

    Item {
        VelmoText {
            visible: tenancy.page === null
            styleType: "Label"
            textFormat: Text.StyledText
            text: tenancy.house ? tenancy.house.shortStatusString : ""
        }

        Loader {
            anchors.fill: parent
            sourceComponent: tenancy.page
        }
    }

    Component {
        id: auction

        ColumnLayout {
            Entries {
                Entry {
                    label: qsTrId("houses_highest_bid")
                    value: tenancy.house.hasBids ? tenancy.amount(tenancy.house.highestBid) : qsTrId("houses_no_bid")
                }

                Entry {
                    label: qsTrId("houses_auction_ends_in")
                    value: tenancy.house.hasBids ? tenancy.house.timeUntilAuctionEndString : "-"
                }

                Entry {
                    label: qsTrId("houses_highest_bidder")
                    value: tenancy.house.highestBidderName || "-"
                }

                Entry {
                    label: qsTrId("houses_auction_end")
                    value: tenancy.house.hasBids ? tenancy.house.auctionEndString : "-"
                }

                Entry {
                    objectName: "ownLimit"
                    visible: tenancy.house.ownLimitSet
                    label: qsTrId("houses_own_limit")
                    value: tenancy.amount(tenancy.house.ownBidLimit)
                    valueStyle: tenancy.house.ownBidLimit < tenancy.house.highestBid ? "ModifierNegative" : ""
                }
            }

            VelmoSeparator { Layout.fillWidth: true }

            VelmoParagraph {
                color: VelmoStyle.sand
                text: qsTrId("houses_bid_hint")
            }

            Actions {
                Layout.alignment: Qt.AlignBottom
                Keys.onReturnPressed: bidButton.press()
                Keys.onEnterPressed: bidButton.press()

                VelmoText {
                    styleType: "Label"
                    text: qsTrId("houses_new_limit")
                }

                VelmoNumberField {
                    id: limit

                    objectName: "bidLimit"
                    buttonsVisible: false
                    to: Number.MAX_SAFE_INTEGER

                    Connections {
                        target: tenancy
                        function onHouseIdChanged() { limit.value = 0; }
                    }
                }

                Item { Layout.fillWidth: true }

                VelmoHouseActionButton {
                    id: bidButton

                    objectName: "bid"
                    text: qsTrId("houses_bid_button")
                    disabledReason: tenancy.house.disableBidReasonString
                    canBePressed: limit.value > 0
                    onClicked: tenancy.controller.onActionBidClicked(limit.value)
                }
            }
        }
    }

    Component {
        id: rented

        ColumnLayout {
            Entries {
                Entry {
                    label: qsTrId("houses_renter")
                    value: tenancy.house.renterName
                }

                Entry {
                    label: qsTrId("houses_paid_until")
                    value: tenancy.house.paidUntilString
                }
            }

            Item { Layout.fillHeight: true }
        }
    }

    Component {
        id: own

        ColumnLayout {
            Entry {
                Layout.maximumWidth: 230
                label: qsTrId("houses_paid_until")
                value: tenancy.house.paidUntilString
            }

            VelmoSeparator { Layout.fillWidth: true }

            GridLayout {
                columns: 5
                columnSpacing: VelmoStyle.marginWide
                rowSpacing: VelmoStyle.marginNormal
                Keys.onReturnPressed: transferButton.press()
                Keys.onEnterPressed: transferButton.press()

                VelmoText {
                    styleType: "Label"
                    text: qsTrId("houses_date")
                }

                VelmoComboBox {
                    id: date

                    readonly property var days: tenancy.controller.nextServerSaves
                    readonly property date chosen: days[Math.max(0, currentIndex)]

                    objectName: "actionDate"
                    Layout.columnSpan: 4
                    Layout.preferredWidth: 180
                    model: days.map(day => TextHelper.formatDateTimeWithTimeZoneBerlin(day.getTime() / 1000))
                    currentIndex: 0
                }

                VelmoText {
                    styleType: "Label"
                    text: qsTrId("houses_new_owner")
                }

                VelmoTextField {
                    id: newOwner

                    objectName: "newOwner"
                    Layout.preferredWidth: 180
                    placeholderText: qsTrId("houses_new_owner_placeholder")
                }

                VelmoText {
                    styleType: "Label"
                    text: qsTrId("houses_transfer_price")
                }

                VelmoNumberField {
                    id: price

                    objectName: "transferPrice"
                    Layout.fillWidth: true
                    buttonsVisible: false
                    to: Number.MAX_SAFE_INTEGER
                }

                VelmoHouseActionButton {
                    id: transferButton

                    objectName: "transfer"
                    text: qsTrId("houses_transfer_button")
                    disabledReason: tenancy.house.disableTransferReasonString
                    canBePressed: newOwner.text.trim() !== ""
                    onClicked: tenancy.controller.onActionTransferClicked(date.chosen, newOwner.text.trim(), price.value)
                }
            }

            VelmoSeparator { Layout.fillWidth: true }

            Actions {
                VelmoHouseActionButton {
                    objectName: "moveOut"
                    text: qsTrId("houses_move_out_button")
                    disabledReason: tenancy.house.disableMoveOutReasonString
                    onClicked: tenancy.controller.onActionMoveOutClicked(date.chosen)
                }
            }
        }
    }

    Component {
        id: transfer

        ColumnLayout {
            Entry {
                Layout.maximumWidth: 230
                label: qsTrId("houses_paid_until")
                value: tenancy.house.paidUntilString
            }

            VelmoSeparator { Layout.fillWidth: true }

            Entries {
                Entry {
                    label: qsTrId("houses_transfer_to")
                    value: tenancy.house.newOwnerName
                }

                Entry {
                    label: qsTrId("houses_transfer_date")
                    value: tenancy.house.transferTimestampString
                }

                Entry {
                    label: qsTrId("houses_transfer_for")
                    value: tenancy.amount(tenancy.house.transferPrice)
                }

                Entry {
                    label: qsTrId("houses_transfer_answer")
                    value: tenancy.house.hasNewOwnerAccepted ? qsTrId("houses_transfer_accepted")
                                                             : qsTrId("houses_transfer_not_yet")
                }
            }

            Actions {
                VelmoHouseActionButton {
                    objectName: "cancelTransfer"
                    text: qsTrId("houses_cancel_transfer_button")
                    disabledReason: tenancy.house.disableCancelTransferReasonString
                    onClicked: tenancy.controller.onActionCancelTransferClicked()
                }
            }
        }
    }

    Component {
        id: moveOut

        ColumnLayout {
            Entries {
                Entry {
                    label: qsTrId("houses_paid_until")
                    value: tenancy.house.paidUntilString
                }

                Entry {
                    label: qsTrId("houses_move_out_date")
                    value: tenancy.house.moveOutTimestampString
                }
            }

            Actions {
                VelmoHouseActionButton {
                    objectName: "cancelMoveOut"
                    text: qsTrId("houses_cancel_move_out_button")
                    disabledReason: tenancy.house.disableCancelMoveOutReasonString
                    onClicked: tenancy.controller.onActionCancelMoveOutClicked()
                }
            }
        }
    }

    Component {
        id: offered

        ColumnLayout {
            Entries {
                Entry {
                    label: qsTrId("houses_renter")
                    value: tenancy.house.renterName
                }

                Entry {
                    label: qsTrId("houses_yours_on")
                    value: tenancy.house.transferTimestampString
                }

                Entry {
                    label: qsTrId("houses_transfer_price")
                    value: tenancy.amount(tenancy.house.transferPrice)
                }
            }

            VelmoSeparator { Layout.fillWidth: true }

            VelmoNotice {
                visible: text !== ""
                text: tenancy.house.disableAcceptTransferReasonString
            }

            Actions {
                VelmoHouseActionButton {
                    objectName: "acceptTransfer"
                    text: qsTrId("houses_accept_transfer_button")
                    disabledReason: tenancy.house.disableAcceptTransferReasonString
                    onClicked: tenancy.controller.onActionAcceptTransferClicked()
                }

                VelmoHouseActionButton {
                    objectName: "rejectTransfer"
                    text: qsTrId("houses_reject_transfer_button")
                    disabledReason: tenancy.house.disableRejectTransferReasonString
                    onClicked: tenancy.controller.onActionRejectTransferClicked()
                }
            }
        }
    }
}

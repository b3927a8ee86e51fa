import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// How the auction of a house stands, and a field for a bid.
ColumnLayout {
    id: auction

    property QtObject controller
    /// The roles of the house.
    property var house
    readonly property int houseId: house.houseId

    onHouseIdChanged: limit.clear()

    HouseFacts {
        HouseFact {
            label: qsTrId("houses_highest_bid")
            value: auction.house.hasBids ? TextHelper.formatNumberWithThousandSeparators(auction.house.highestBid)
                                         : qsTrId("houses_no_bid")
        }

        HouseFact {
            label: qsTrId("houses_auction_ends_in")
            value: auction.house.hasBids ? auction.house.timeUntilAuctionEndString : "-"
        }

        HouseFact {
            label: qsTrId("houses_highest_bidder")
            value: auction.house.highestBidderName || "-"
        }

        HouseFact {
            label: qsTrId("houses_auction_end")
            value: auction.house.hasBids ? auction.house.auctionEndString : "-"
        }

        HouseFact {
            objectName: "ownLimit"
            visible: auction.house.ownLimitSet
            label: qsTrId("houses_own_limit")
            value: TextHelper.formatNumberWithThousandSeparators(auction.house.ownBidLimit)
            // Of two equal limits only one leads.
            valueStyle: auction.controller.isPlayer(auction.house.highestBidderName) ? "" : "ModifierNegative"
        }
    }

    VelmoSeparator { Layout.fillWidth: true }

    VelmoParagraph {
        visible: auction.house.disableBidReasonString === ""
        color: VelmoStyle.sand
        text: qsTrId("houses_bid_hint")
    }

    VelmoNotice {
        visible: text !== ""
        text: auction.house.disableBidReasonString
    }

    HouseActions {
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
        }

        Item { Layout.fillWidth: true }

        VelmoHouseActionButton {
            id: bidButton

            objectName: "bid"
            text: qsTrId("houses_bid_button")
            restingText: auction.house.disableBidReasonString
            onClicked: auction.controller.onActionBidClicked(limit.showsValue ? limit.value : 0)
        }
    }
}

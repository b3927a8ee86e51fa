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
    /// In seconds, as all times of the server.
    property real now: Date.now() / 1000
    readonly property bool isTooLow: limit.showsValue && limit.value > 0 && limit.value <= house.highestBid
    readonly property string obstacle: house.disableBidReasonString
                                       || (isTooLow ? qsTrId("houses_error_message_bid6") : "")

    onHouseIdChanged: limit.clear()

    Timer {
        interval: 1000
        repeat: true
        triggeredOnStart: true
        running: auction.visible && auction.house.hasBids
        onTriggered: auction.now = Date.now() / 1000
    }

    HouseFacts {
        HouseFact {
            label: qsTrId("houses_highest_bid")
            value: auction.house.hasBids ? TextHelper.formatNumberWithThousandSeparators(auction.house.highestBid)
                                         : qsTrId("houses_no_bid")
        }

        HouseFact {
            label: qsTrId("houses_auction_ends_in")
            value: !auction.house.hasBids ? "-"
                 : TextHelper.formatSecondsToShortDaysHoursMinOrHoursMinOrMinSecondsOrSecondsTimeString(
                     Math.max(0, auction.house.auctionEnd - auction.now))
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
            valueStyle: auction.house.ownBidLimit < auction.house.highestBid ? "ModifierNegative" : ""
        }
    }

    VelmoSeparator { Layout.fillWidth: true }

    VelmoParagraph {
        visible: auction.obstacle === ""
        color: VelmoStyle.sand
        text: qsTrId("houses_bid_hint")
    }

    VelmoNotice {
        visible: text !== ""
        text: auction.obstacle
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
            controller: auction.controller
            text: qsTrId("houses_bid_button")
            disabledReason: auction.obstacle
            canBePressed: limit.value > 0 && limit.showsValue
            onClicked: auction.controller.onActionBidClicked(limit.value)
        }
    }
}

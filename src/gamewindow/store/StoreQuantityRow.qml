import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// An amount of an offer, its price and the button that buys it. What stands against it is told below.
Column {
    id: row

    /// A TOffer.
    property QtObject quantity

    readonly property QtObject balance: storeAndResourceBalanceHelper.storeBalance
    readonly property bool isAffordable: !balance.isValid
                                         || balance.coins[quantity.currencyType].amount >= quantity.price
    // Not Array.from or "of": when Qt steps through a QStringList, its memory management may free the texts.
    readonly property var reasons: quantity.disabledReasons
        .concat(isAffordable ? [] : [qsTrId("store_offer_disabled_reason_not_enough_coins")])
        .map(reason => qsTrId("store_offer_disabled_reason").arg(reason))

    signal purchaseRequested()

    spacing: VelmoStyle.marginNarrow

    Item {
        width: row.width
        height: VelmoStyle.controlHeight

        VelmoLine {
            id: pieces

            width: sale.x - VelmoStyle.marginSmall
            height: parent.height
            verticalAlignment: Text.AlignVCenter
            styleType: buy.enabled ? "Normal" : "Hint"
            text: qsTrId("store_offer_pieces", row.quantity.quantity).arg(row.quantity.quantity)
        }

        VelmoText {
            id: sale

            x: price.x - width - VelmoStyle.marginNormal
            height: parent.height
            verticalAlignment: Text.AlignVCenter
            styleType: "Normal"
            color: VelmoStyle.positive
            text: row.quantity.saleStringShort
        }

        StorePrice {
            id: price

            x: buy.x - width - VelmoStyle.marginWide
            y: Math.floor((parent.height - height) / 2)
            // Tells which coins it takes also where the row tells why they don't buy it.
            z: 1
            quantity: row.quantity
            dim: !buy.enabled
            oldPriceFirst: true
        }

        VelmoButton {
            id: buy

            objectName: "buy" + row.quantity.offerID
            x: parent.width - width
            enabled: row.quantity.canBeBought && row.isAffordable
            text: qsTrId("store_buy_quantity")
            onClicked: row.purchaseRequested()
        }

        VelmoTooltip {
            visible: !buy.enabled
            heading: qsTrId("store_offer_quantity_disabled")
            elided: pieces
            text: row.reasons.join("\n")
        }
    }

    Item {
        width: row.width
        // Without a reason a line stays free: who buys twice clicks where the button was.
        height: Math.max(VelmoStyle.rowHeight, notice.height)

        VelmoNotice {
            id: notice

            width: parent.width
            visible: row.reasons.length > 0
            color: VelmoStyle.danger
            maximumLineCount: 2
            text: row.reasons.length > 0 ? row.reasons[0] : ""
        }
    }
}

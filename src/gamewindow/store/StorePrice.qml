import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What an amount of an offer costs, and what it cost before the sale.
Row {
    id: price

    /// A TOffer: the quantity to buy.
    property QtObject quantity
    property bool dim: false
    /// Lies on a chosen row.
    property bool selected: false
    property bool oldPriceFirst: false

    readonly property var coins: storeAndResourceBalanceHelper.storeBalance.coins[quantity.currencyType]

    component OldPrice: VelmoText {
        styleType: price.selected ? "Normal" : "Hint"
        font.strikeout: true
        text: price.quantity.basePriceString
    }

    spacing: VelmoStyle.marginNormal
    layoutDirection: oldPriceFirst ? Qt.RightToLeft : Qt.LeftToRight

    VelmoAmount {
        dim: price.dim && !price.selected
        imageSource: price.coins.image
        text: price.quantity.priceString
        tooltipText: price.coins.name
    }

    OldPrice { visible: price.quantity.isOnSale }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What an amount of an offer costs, and what it cost before the sale.
Row {
    id: price

    /// A TOffer: the quantity to buy.
    property QtObject quantity
    property bool dim: false
    /// The old price stands before the new one.
    property bool oldPriceFirst: false

    readonly property var signs: ["icon-velmocoin", "icon-velmocointransferable", "icon-tournamentcoin"]
    readonly property var tooltips: [qsTrId("currency_view_velmocoins_tooltip"),
                                     qsTrId("currency_view_velmocoins_transferable_tooltip"),
                                     qsTrId("currency_view_tournamentcoins_tooltip")]

    component OldPrice: VelmoText {
        styleType: "Hint"
        font.strikeout: true
        text: price.quantity.basePriceString
    }

    spacing: VelmoStyle.marginNormal
    layoutDirection: oldPriceFirst ? Qt.RightToLeft : Qt.LeftToRight

    VelmoAmount {
        enabled: !price.dim
        imageSource: "qrc:/images/" + price.signs[price.quantity.currencyType] + ".png"
        text: price.quantity.priceString

        VelmoTooltip { text: price.tooltips[price.quantity.currencyType] }
    }

    OldPrice { visible: price.quantity.isOnSale }
}

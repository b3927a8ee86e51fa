import QtQuick 2.15
import "qrc:/qml"

/// The sign and the bar of a supply, side by side.
Item {
    id: row

    property StatusBarSupply supply

    Image {
        y: Math.floor((row.height - height) / 2)
        source: row.supply.symbol
    }

    VelmoBar {
        x: 17
        width: row.width - x
        height: row.height
        kind: row.supply.kind
        filled: row.supply.filled
        text: row.supply.text
    }

    StatusBarSupplyTooltip { supply: row.supply }
}

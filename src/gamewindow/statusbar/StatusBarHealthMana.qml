import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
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
        // A narrow bar leaves out the maximum.
        text: row.supply.text + "\u009c"
              + TextHelper.formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(row.supply.current)
    }

    StatusBarSupplyTooltip { supply: row.supply }
}

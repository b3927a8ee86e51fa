import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A figure of a hunting analyser. Its value may be alternative texts, of which the first that fits is shown. Money has
/// a coin; the coins of rows below each other make a column.
Item {
    id: row

    property string label
    property string value
    property string tooltipText
    property bool isMoney: false
    /// Makes the value a gain or a loss.
    property alias balance: valueText.balance

    readonly property int valueX: isMoney ? width - 80 : labelText.implicitWidth + VelmoStyle.marginSmall

    implicitWidth: 156
    implicitHeight: VelmoStyle.valueRowHeight

    VelmoText {
        id: labelText

        styleType: "Label"
        text: row.label
    }

    Image {
        x: row.valueX
        y: 1
        source: row.isMoney ? "qrc:/images/icon-goldcoin.png" : ""
        smooth: false
    }

    BalanceText {
        id: valueText

        x: row.valueX + (row.isMoney ? 15 : 0)
        width: row.width - x
        amount: row.value
    }

    VelmoTooltip { text: row.tooltipText }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A price in gold, red when the player can't pay it.
VelmoAmount {
    property real gold
    readonly property bool payable: gold <= storeAndResourceBalanceHelper.totalGoldBalance

    styleType: payable ? "" : "ModifierNegative"
}

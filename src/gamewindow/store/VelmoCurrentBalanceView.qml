import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What the player owns of something, in the foot of a dialog: his gold, or another amount with a sign of its own.
VelmoAmount {
    sunk: true
    text: storeAndResourceBalanceHelper.totalGoldBalanceString
    tooltipText: qsTrId("balance_gold_tooltip").arg(storeAndResourceBalanceHelper.inventoryGoldBalanceString)
                                               .arg(storeAndResourceBalanceHelper.bankGoldBalanceString)
}

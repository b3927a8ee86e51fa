import QtQuick 2.15
import "qrc:/qmlcomponents"

/// An amount in the foot of a dialog: the player's gold, or another one with a sign of its own.
VelmoAmount {
    sunk: true
    text: storeAndResourceBalanceHelper.totalGoldBalanceString
    tooltipText: qsTrId("balance_gold_tooltip").arg(storeAndResourceBalanceHelper.inventoryGoldBalanceString)
                                               .arg(storeAndResourceBalanceHelper.bankGoldBalanceString)
}

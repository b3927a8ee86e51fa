import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Coins, vouchers and things that are won, in a row.
Row {
    id: rewards

    property int tournamentCoins
    property int velmoCoins
    property int vouchers
    /// Types of objects; 0 for none.
    property var things: []

    component Amount: VelmoAmount {
        property int amount

        anchors.verticalCenter: parent.verticalCenter
        text: TextHelper.formatNumberWithThousandSeparators(amount)
        styleType: "Normal"
        visible: amount > 0
    }

    leftPadding: VelmoStyle.marginNormal
    spacing: VelmoStyle.marginWide

    Amount {
        amount: rewards.tournamentCoins
        imageSource: "qrc:/images/icon-tournamentcoin.png"
    }

    Amount {
        amount: rewards.velmoCoins
        imageSource: "qrc:/images/icon-velmocoin.png"
    }

    Amount {
        amount: rewards.vouchers
        imageSource: "qrc:/images/icon-voucher.png"
    }

    Repeater {
        model: rewards.things.filter(type => type > 0)

        ContainerSlot {
            anchors.verticalCenter: parent.verticalCenter
            mouseAreaEnabled: false
            objectAppearanceInstanceTypeId: modelData
        }
    }
}

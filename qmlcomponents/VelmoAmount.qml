import QtQuick 2.15

/// An amount of money, or of anything else that has a sign: the sign stands before the number. In a well they stand at
/// its ends, so that amounts below each other are easy to compare.
Item {
    id: amount

    property alias text: number.text
    property alias styleType: number.styleType
    property alias imageSource: sign.source
    property bool sunk: false

    readonly property int margin: sunk ? VelmoStyle.marginNormal : 0

    implicitWidth: sunk ? VelmoStyle.textFieldMinWidth : sign.width + VelmoStyle.marginSmall + number.implicitWidth
    implicitHeight: sunk ? VelmoStyle.controlHeight : VelmoStyle.valueRowHeight

    VelmoFrame {
        anchors.fill: parent
        name: amount.sunk ? "well" : ""
    }

    Image {
        id: sign

        x: amount.margin
        y: Math.floor((amount.height - height) / 2)
        source: "qrc:/images/icon-goldcoin.png"
        opacity: amount.enabled ? 1 : 0.4
        smooth: false
    }

    VelmoText {
        id: number

        x: amount.sunk ? amount.width - amount.margin - width : sign.width + VelmoStyle.marginSmall
        height: amount.height
        verticalAlignment: Text.AlignVCenter
        color: amount.enabled ? look.color : VelmoStyle.ash
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// An amount of money, or of anything else that has a sign: the sign stands before the number. In a well they stand at
/// its ends, so that amounts below each other are easy to compare.
Item {
    id: amount

    /// A number with separators, or alternative texts. Where it doesn't fit, a shorter form is shown.
    property string text
    property alias styleType: number.styleType
    property alias imageSource: sign.source
    property bool sunk: false
    property bool dim: !enabled
    property string tooltipText
    property bool useRichTooltip: false

    readonly property int margin: sunk ? VelmoStyle.marginNormal : 0
    readonly property int neededWidth: number.x + Math.ceil(number.implicitWidth) + margin

    implicitWidth: sunk ? Math.max(VelmoStyle.textFieldMinWidth, neededWidth) : neededWidth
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
        opacity: amount.dim ? 0.4 : 1
        smooth: false
    }

    VelmoText {
        id: number

        readonly property bool isNumber: /^\d{1,3}(,\d{3})+$/.test(amount.text)

        x: sign.x + sign.width + VelmoStyle.marginSmall
        width: amount.width - x - amount.margin
        height: amount.height
        horizontalAlignment: amount.sunk ? Text.AlignRight : Text.AlignLeft
        verticalAlignment: Text.AlignVCenter
        color: amount.dim ? VelmoStyle.ash : look.color
        elide: Text.ElideRight
        text: !isNumber ? amount.text : TextHelper.formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(
                                            Number(amount.text.replace(/,/g, "")))
    }

    VelmoTooltip {
        text: amount.tooltipText
        useRichText: amount.useRichTooltip
        elided: number
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// An amount that is green with a plus for a gain, and red for a loss. It may be alternative texts.
VelmoLine {
    property string amount
    /// The amount as a number; 0 leaves it plain.
    property real balance: 0

    readonly property string sign: balance > 0 ? "+" : balance < 0 ? "-" : ""
    // The text of a loss has no shorter forms.
    readonly property string size: balance >= 0 ? amount
        : TextHelper.formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(-balance)

    horizontalAlignment: Text.AlignRight
    styleType: balance > 0 ? "ModifierPositive" : balance < 0 ? "ModifierNegative" : ""
    text: sign + size.replace(/\u009c/g, "\u009c" + sign)
}

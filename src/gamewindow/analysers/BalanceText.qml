import QtQuick 2.15
import "qrc:/qmlcomponents"

/// An amount that is green with a plus for a gain, and red for a loss. It may be alternative texts.
VelmoLine {
    property string amount
    /// The amount as a number; 0 leaves it plain.
    property real balance: 0

    horizontalAlignment: Text.AlignRight
    styleType: balance > 0 ? "ModifierPositive" : balance < 0 ? "ModifierNegative" : ""
    text: balance > 0 ? "+" + amount.replace(/\u009c/g, "\u009c+") : amount
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// An amount, which may be alternative texts. A balance is green with a plus for a gain, and red for a loss.
VelmoLine {
    property string amount
    /// Stands in place of the amount unless it is 0.
    property real balance: 0

    function signed(sign) {
        const size = TextHelper.formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(Math.abs(balance));
        return sign + size.replace(/\u009c/g, "\u009c" + sign);
    }

    horizontalAlignment: Text.AlignRight
    styleType: balance > 0 ? "ModifierPositive" : balance < 0 ? "ModifierNegative" : ""
    text: balance > 0 ? signed("+") : balance < 0 ? signed("-") : amount
}

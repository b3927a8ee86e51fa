import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A cell with the text of its column, as each column without a delegate has it. A delegate made of it sets only what
/// differs:
///
///     VelmoTableColumn {
///         role: "price"
///         delegate: VelmoTableCell { color: value < 0 && !selected ? VelmoStyle.danger : look.color }
///     }
VelmoLine {
    leftPadding: VelmoStyle.marginNormal
    rightPadding: VelmoStyle.marginNormal
    horizontalAlignment: column.alignment
    verticalAlignment: Text.AlignVCenter
    styleType: column.styleType
    text: Number.isInteger(value) ? TextHelper.formatNumberWithThousandSeparators(value) : value
}

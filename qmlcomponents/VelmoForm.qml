import QtQuick 2.15
import QtQuick.Layouts 1.15

/// Labels and their controls in two columns; all controls start behind the longest label:
///
///     VelmoForm {
///         VelmoFormRow { label: "Name"; VelmoTextField { Layout.fillWidth: true } }
///         VelmoFormRow { VelmoCheckBox { text: "Notify me" } }
///     }
ColumnLayout {
    readonly property int labelWidth: Math.max(0, ...Array.from(children).map(row => row.ownLabelWidth || 0))

    spacing: VelmoStyle.marginNormal
}

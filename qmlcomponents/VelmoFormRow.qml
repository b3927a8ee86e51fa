import QtQuick 2.15
import QtQuick.Layouts 1.15

/// A label and the controls that stand in it, side by side. Alone or in a VelmoForm.
RowLayout {
    id: row

    property string label
    readonly property int ownLabelWidth: Math.ceil(caption.implicitWidth)
    readonly property Item form: parent !== null && "labelWidth" in parent ? parent : null

    spacing: VelmoStyle.marginWide

    VelmoText {
        id: caption

        Layout.preferredWidth: row.form !== null ? row.form.labelWidth : row.ownLabelWidth
        styleType: row.enabled ? "Label" : "Hint"
        text: row.label
    }
}

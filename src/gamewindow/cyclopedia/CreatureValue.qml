import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// A line of a creature's page: a label, and at its right end a value or signs.
Item {
    id: row

    property alias label: labelText.text
    property alias value: valueText.text
    default property alias signs: signRow.data

    Layout.fillWidth: true
    implicitHeight: VelmoStyle.valueRowHeight

    VelmoText {
        id: labelText

        styleType: "Label"
    }

    VelmoText {
        id: valueText

        anchors.right: parent.right
    }

    Row {
        id: signRow

        anchors.right: parent.right
        y: 1
    }
}

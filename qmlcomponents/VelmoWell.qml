import QtQuick 2.15
import QtQuick.Layouts 1.15

/// A sunk ground. Its children stand where they like; an item given as content gets its width and gives it its height.
Item {
    id: well

    property int padding: VelmoStyle.marginNormal
    property alias content: area.data

    Layout.fillWidth: true
    implicitWidth: Math.max(VelmoStyle.controlHeight, area.implicitWidth + 2 * padding)
    implicitHeight: Math.max(VelmoStyle.controlHeight, area.implicitHeight + 2 * padding)

    VelmoFrame {
        anchors.fill: parent
        name: "well"
    }

    ContentArea {
        id: area

        anchors.fill: parent
        anchors.margins: well.padding
    }
}

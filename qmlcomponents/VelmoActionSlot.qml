import QtQuick 2.15

/// The button in a slot of an action bar. Its picture hides the face, so the state lies on top of what it carries.
VelmoButton {
    id: slot

    property bool empty: false
    /// Where its picture stands, from the left and from the top.
    readonly property int pictureOffset: down ? 2 : 1
    /// With the white ring of a slot over which something is dragged that fits.
    property bool takesDrop: false
    /// Amounts, hotkeys and whatever else no state may cover.
    property alias labels: labelLayer.data

    implicitWidth: VelmoStyle.actionBarSlotSize
    implicitHeight: VelmoStyle.actionBarSlotSize
    focusPolicy: Qt.NoFocus

    background: VelmoFrame {
        source: slot.empty ? "qrc:/images/slot-actionbar.png" : "qrc:/images/ui/actionbutton.png"
        ring: 3
    }

    VelmoDisabledOverlay {
        z: 1
        anchors.margins: 1
        visible: !slot.enabled
    }

    VelmoFrame {
        z: 1
        anchors.fill: parent
        name: !slot.enabled ? "" : slot.down ? "state-down"
            : slot.showsChecked ? "state-checked" : slot.lit ? "state-hover" : ""
    }

    Loader {
        z: 1
        anchors.fill: parent
        active: slot.takesDrop
        sourceComponent: Rectangle {
            color: "transparent"
            border.color: "white"
        }
    }

    Item {
        id: labelLayer

        z: 2
        anchors.fill: parent
    }
}

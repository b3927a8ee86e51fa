import QtQuick 2.15

/// The button in a slot of an action bar. Its picture hides the face, so the state lies on top of what it carries.
VelmoButton {
    id: slot

    implicitWidth: VelmoStyle.actionBarSlotSize
    implicitHeight: VelmoStyle.actionBarSlotSize
    focusPolicy: Qt.NoFocus
    face: "actionbutton"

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
}

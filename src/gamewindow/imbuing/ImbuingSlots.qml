import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Three slots, of which the object may lack some. The arrows go from one to the next.
Row {
    id: places

    required property QtObject controller
    readonly property var slots: Array.from(controller.imbuementSlots)

    function choose(step) {
        const next = slots.findIndex(slot => slot.isActiveInUi) + step;
        if (next >= 0 && next < slots.length && slots[next].isAvailableForImbuement)
            controller.requestSelectImbuementSlot(next);
    }

    spacing: VelmoStyle.marginNormal
    activeFocusOnTab: true
    Keys.onLeftPressed: choose(-1)
    Keys.onRightPressed: choose(1)

    Repeater {
        model: places.slots

        VelmoButton {
            width: 70
            height: 70
            focusPolicy: Qt.NoFocus
            enabled: modelData.isAvailableForImbuement
            useButtonShouldBeChecked: true
            buttonShouldBeChecked: modelData.isActiveInUi
            showsFocus: places.activeFocus && modelData.isActiveInUi
            onClicked: controller.requestSelectImbuementSlot(modelData.slotId)

            Image {
                anchors.centerIn: parent
                source: modelData.imageSource
                smooth: false
            }
        }
    }
}

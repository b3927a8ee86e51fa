import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A place for one object: in containers, the inventory, the stash and wherever else objects stand side by side. What
/// only some slots need is made for those alone. Side by side in a VelmoGridView they work by keyboard; one alone does
/// with activeFocusOnTab, where Space clicks it.
Item {
    id: slot

    property int slotID
    property string slotText
    property string slotTooltip
    property string lootContainerTooltipText
    property string slotBackgroundImageSource
    property bool slotBackgroundVisible: true
    property bool showGoldenBorder: false
    property bool showSelectionBorder: false
    property bool showPointingHandCursor: false
    property bool mouseAreaEnabled: true
    property bool acceptsDrop: false
    property bool isUpdatable: true
    property int tutorialMarkerID: VelmoStyle.noTutorialMarker
    property bool containsMouse: mouse.containsMouse
    property bool showsFocus: activeFocus

    property string lootvalueImageSourceUnderItem
    property string lootvalueImageSourceOverItem

    property int objectAppearanceInstanceTypeId: 0
    property int objectAppearanceInstanceCumulativeCount: 0
    property int objectAppearanceInstanceLiquidType: ObjectAppearanceInstance.EMPTY
    property int objectAppearanceInstanceHookDirection: ObjectAppearanceInstance.NONE

    signal clicked(int SlotID, int MouseButton, int KeyboardModifier)
    signal doubleClicked(int SlotID, int MouseButton, int KeyboardModifier)
    signal entered(int SlotID)
    signal exited(int SlotID)
    signal targetSelected(int SlotID)
    signal startDrag(int SlotID, var Source)
    signal dragDropped(int SlotID)

    component Picture: Image {
        anchors.centerIn: parent
        smooth: false
    }

    width: VelmoStyle.containerSlotSize
    height: VelmoStyle.containerSlotSize

    Keys.onSpacePressed: clicked(slotID, Qt.LeftButton, Qt.NoModifier)

    BorderImage {
        source: !slot.enabled ? "qrc:/images/containerslot-disabled.png"
              : slot.containsMouse ? "qrc:/images/containerslot-hover.png" : "qrc:/images/containerslot.png"
        visible: slot.slotBackgroundVisible
        smooth: false
    }

    Loader {
        anchors.centerIn: parent
        active: slot.slotBackgroundImageSource !== "" && slot.objectAppearanceInstanceTypeId === 0
        opacity: slot.enabled ? 1 : 0.4
        sourceComponent: Picture { source: slot.slotBackgroundImageSource }
    }

    Loader {
        anchors.centerIn: parent
        active: slot.lootvalueImageSourceUnderItem !== ""
        sourceComponent: Picture { source: slot.lootvalueImageSourceUnderItem }
    }

    Loader {
        anchors.centerIn: parent
        active: slot.objectAppearanceInstanceTypeId !== 0
        opacity: slot.enabled ? 1 : 0.4
        source: "ContainerSlotObject.qml"
    }

    Loader {
        anchors.centerIn: parent
        active: slot.lootvalueImageSourceOverItem !== ""
        sourceComponent: Picture { source: slot.lootvalueImageSourceOverItem }
    }

    Loader {
        anchors.right: parent.right
        anchors.bottom: parent.bottom
        anchors.rightMargin: 2
        anchors.bottomMargin: 1
        active: slot.slotText !== ""
        sourceComponent: VelmoText {
            styleType: "InventoryOverlay"
            style: Text.Outline
            text: slot.slotText
        }
    }

    MouseArea {
        id: mouse

        property point pressedAt
        property bool dragged
        property bool isSecondClick

        anchors.fill: parent
        acceptedButtons: Qt.LeftButton | Qt.RightButton | Qt.MiddleButton
        cursorShape: slot.showPointingHandCursor ? Qt.PointingHandCursor : Qt.ArrowCursor
        enabled: slot.mouseAreaEnabled
        hoverEnabled: true

        onPressed: {
            pressedAt = Qt.point(mouse.x, mouse.y);
            dragged = false;
            isSecondClick = false;
        }
        onPositionChanged: {
            const distance = Math.hypot(mouse.x - pressedAt.x, mouse.y - pressedAt.y);
            if (pressedButtons === Qt.LeftButton && !dragged && distance > VelmoStyle.dragThreshold) {
                dragged = true;
                slot.startDrag(slot.slotID, slot);
            }
        }
        onClicked: slot.clicked(slot.slotID, mouse.button, mouse.modifiers)
        onDoubleClicked: {
            isSecondClick = true;
            slot.doubleClicked(slot.slotID, mouse.button, mouse.modifiers);
        }
        // Qt keeps silent about the second of two quick clicks, but who eats or drinks means both.
        onReleased: {
            if (isSecondClick && !dragged && containsMouse)
                slot.clicked(slot.slotID, mouse.button, mouse.modifiers);
        }
        onEntered: slot.entered(slot.slotID)
        onExited: slot.exited(slot.slotID)

        VelmoTooltip { text: slot.slotTooltip }
    }

    Loader {
        active: slot.lootContainerTooltipText !== ""
        sourceComponent: Picture {
            source: "/images/icon-loot-container.png"

            VelmoTooltip { text: slot.lootContainerTooltipText }
        }
    }

    Loader {
        id: dropArea

        anchors.fill: parent
        active: slot.acceptsDrop
        sourceComponent: VelmoObjectDropArea {
            onDropped: slot.dragDropped(slot.slotID)
        }
    }

    Loader {
        readonly property bool takesDrop: dropArea.item !== null && dropArea.item.containsDrag

        active: takesDrop || slot.showGoldenBorder || slot.showSelectionBorder
        sourceComponent: Picture {
            source: takesDrop ? "/images/ui/slot-drop.png" : "/images/containerslot-goldenborder.png"
        }
    }

    Loader {
        anchors.fill: parent
        active: slot.showsFocus
        sourceComponent: VelmoFocusRing { visible: true }
    }

    Loader {
        anchors.fill: parent
        active: slot.tutorialMarkerID !== VelmoStyle.noTutorialMarker
        sourceComponent: VelmoTutorialMarker { markerID: slot.tutorialMarkerID }
    }

    VelmoTargetSelection {
        anchors.fill: parent
        onTargetSelected: slot.targetSelected(slot.slotID)
    }
}

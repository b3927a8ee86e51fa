import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A place for one object: in containers, the inventory, the stash and wherever else objects stand side by side. In a
/// VelmoGridView they work by keyboard; one alone does with activeFocusOnTab, where Space clicks it.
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

    /// The TObjectLook of the object, or null. A document that has none sets type and count alone.
    property var look: null
    property int objectAppearanceInstanceTypeId: look ? look.typeId : 0
    property int objectAppearanceInstanceCumulativeCount: look ? look.count : 0

    signal clicked(int SlotID, int MouseButton, int KeyboardModifier)
    signal doubleClicked(int SlotID, int MouseButton, int KeyboardModifier)
    signal entered(int SlotID)
    signal exited(int SlotID)
    signal targetSelected(int SlotID)
    signal startDrag(int SlotID, var Source)
    signal dragDropped(int SlotID)

    width: VelmoStyle.containerSlotSize
    height: VelmoStyle.containerSlotSize

    Keys.onSpacePressed: clicked(slotID, Qt.LeftButton, Qt.NoModifier)

    Image {
        source: !slot.enabled ? "qrc:/images/containerslot-disabled.png"
              : slot.containsMouse ? "qrc:/images/containerslot-hover.png" : "qrc:/images/containerslot.png"
        visible: slot.slotBackgroundVisible
        smooth: false
    }

    Image {
        anchors.centerIn: parent
        source: slot.objectAppearanceInstanceTypeId === 0 ? slot.slotBackgroundImageSource
                                                          : slot.lootvalueImageSourceUnderItem
        opacity: object.opacity
        smooth: false
    }

    SingleObjecAppearanceInstanceRenderer {
        id: object

        x: 1
        y: 1
        width: 32
        height: 32
        opacity: slot.enabled ? 1 : 0.4
        animated: true
        typeid: slot.objectAppearanceInstanceTypeId
        cumulativeCount: slot.objectAppearanceInstanceCumulativeCount
        liquidType: slot.look ? slot.look.liquidType : ObjectAppearanceInstance.EMPTY
        hookDirection: slot.look ? slot.look.hookDirection : ObjectAppearanceInstance.NONE
    }

    Loader {
        width: slot.width - 2
        height: slot.height - 1
        z: 1
        active: slot.slotText !== ""
        sourceComponent: VelmoLine {
            horizontalAlignment: Text.AlignRight
            verticalAlignment: Text.AlignBottom
            styleType: "InventoryOverlay"
            style: Text.Outline
            text: slot.slotText
        }
    }

    MouseArea {
        id: mouse

        property point pressedAt
        property bool dragged
        /// The slot may have another number by the time that it is left.
        property int enteredID

        width: slot.width
        height: slot.height
        acceptedButtons: Qt.LeftButton | Qt.RightButton | Qt.MiddleButton
        cursorShape: slot.showPointingHandCursor ? Qt.PointingHandCursor : Qt.ArrowCursor
        enabled: slot.mouseAreaEnabled
        hoverEnabled: true

        onPressed: {
            pressedAt = Qt.point(mouse.x, mouse.y);
            dragged = false;
        }
        onPositionChanged: {
            const distance = Math.hypot(mouse.x - pressedAt.x, mouse.y - pressedAt.y);
            if (pressedButtons === Qt.LeftButton && !dragged && distance > VelmoStyle.dragThreshold) {
                dragged = true;
                slot.startDrag(slot.slotID, slot);
            }
        }
        onClicked: slot.clicked(slot.slotID, mouse.button, mouse.modifiers)
        onDoubleClicked: slot.doubleClicked(slot.slotID, mouse.button, mouse.modifiers)
        onEntered: {
            enteredID = slot.slotID;
            slot.entered(enteredID);
        }
        onExited: slot.exited(enteredID)
        Component.onDestruction: {
            if (containsMouse)
                slot.exited(enteredID);
        }
    }

    VelmoObjectDropArea {
        id: dropArea

        width: slot.width
        height: slot.height
        enabled: slot.acceptsDrop
        onDropped: slot.dragDropped(slot.slotID)
    }

    VelmoTargetSelection {
        width: slot.width
        height: slot.height
        onTargetSelected: slot.targetSelected(slot.slotID)
    }

    // What a slot can do without. Inside the mouse area, or its tooltips would take the mouse from that.
    Loader {
        parent: mouse
        active: dropArea.containsDrag || slot.showGoldenBorder || slot.showSelectionBorder || slot.showsFocus
                || slot.slotTooltip !== "" || slot.lootContainerTooltipText !== ""
                || slot.lootvalueImageSourceOverItem !== "" || slot.tutorialMarkerID !== VelmoStyle.noTutorialMarker

        sourceComponent: Item {
            width: slot.width
            height: slot.height

            Image {
                anchors.centerIn: parent
                source: slot.lootvalueImageSourceOverItem
                smooth: false
            }

            VelmoTooltip { text: slot.slotTooltip }

            Image {
                source: slot.lootContainerTooltipText !== "" ? "qrc:/images/icon-loot-container.png" : ""
                smooth: false

                VelmoTooltip {
                    text: slot.lootContainerTooltipText
                    useRichText: true
                }
            }

            Image {
                source: dropArea.containsDrag ? "qrc:/images/ui/slot-drop.png"
                      : slot.showGoldenBorder || slot.showSelectionBorder ? "qrc:/images/containerslot-goldenborder.png"
                      : ""
                smooth: false
            }

            VelmoFocusRing { visible: slot.showsFocus }

            Loader {
                anchors.fill: parent
                active: slot.tutorialMarkerID !== VelmoStyle.noTutorialMarker
                sourceComponent: VelmoTutorialMarker { markerID: slot.tutorialMarkerID }
            }
        }
    }
}

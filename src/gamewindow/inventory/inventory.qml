import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What the character wears, how it fights and how it fares. Minimised, it keeps all but the slots and what is
/// seldom needed.
VelmoSidebarPanel {
    id: panel

    readonly property QtObject status: panelController.status
    readonly property QtObject tactics: panelController.tactics
    readonly property bool minimized: panelController.inventoryMinimized
    readonly property bool showsPvpModes: expertButton.checked && tactics.exportModeButtonEnable && !minimized
    readonly property int slotStep: VelmoStyle.containerSlotSize + VelmoStyle.marginNarrow
    /// Where the buttons beside the slots begin.
    readonly property int buttonsX: 118

    signal slotClicked(int SlotID, int MouseButton, int KeyboardModifier)
    signal slotEntered(int SlotID)
    signal slotExited(int SlotID)
    signal slotStartDrag(int SlotID, QtObject Source)
    signal slotDragDropped(int SlotID)
    signal slotTargetSelected(int SlotID)

    /// A label above its number, or before it.
    component Value: Item {
        id: value

        property string label
        property int number
        property string numberStyle
        property string tooltipText
        property bool inOneRow

        width: inOneRow ? texts.width : VelmoStyle.containerSlotSize
        height: texts.height

        Grid {
            id: texts

            x: Math.round((value.width - width) / 2)
            columns: value.inOneRow ? 2 : 1
            columnSpacing: VelmoStyle.marginSmall
            rowSpacing: VelmoStyle.marginNarrow
            horizontalItemAlignment: Grid.AlignHCenter

            VelmoText {
                styleType: "Label"
                text: value.label
            }

            VelmoText {
                styleType: value.numberStyle
                text: value.number < 10000 ? TextHelper.formatNumberWithThousandSeparators(value.number)
                                           : Math.floor(value.number / 1000) + "k"
            }
        }

        VelmoTooltip { text: value.tooltipText }
    }

    implicitHeight: minimized ? 74 : showsPvpModes ? 197 : 170
    state: minimized ? "MINIMIZED" : ""

    states: State {
        name: "MINIMIZED"

        PropertyChanges { target: combatControls; x: 3; inOneRow: true }
        PropertyChanges { target: soul; x: 5; y: 33; inOneRow: true }
        PropertyChanges { target: capacity; x: soul.x + soul.width + VelmoStyle.marginNormal; y: 33; inOneRow: true }
        PropertyChanges { target: stopButton; x: 131; y: 30; width: 42 }
    }

    VelmoObjectDropArea {
        objectName: "minimizedInventoryDropArea"
        anchors.fill: parent
        enabled: panel.minimized
        onDropped: panel.slotDragDropped(InventorySlot.Back)
    }

    Item {
        id: equipment

        // Not in the state: that would give back what it found, and before the login nothing of the game is visible.
        visible: !panel.minimized

        Repeater {
            // Row by row.
            model: [InventorySlot.Neck, InventorySlot.Head, InventorySlot.Back,
                    InventorySlot.LeftHand, InventorySlot.Torso, InventorySlot.RightHand,
                    InventorySlot.Finger, InventorySlot.Legs, InventorySlot.Hip,
                    InventorySlot.Feet]

            ContainerSlot {
                readonly property QtObject info: panelController.inventorySlots[modelData]

                objectName: "inventorySlot" + modelData
                x: 3 + (modelData === InventorySlot.Feet ? 1 : index % 3) * panel.slotStep
                y: 3 + Math.floor(index / 3) * panel.slotStep
                slotID: modelData
                slotText: info.text
                slotTooltip: containsMouse
                             ? AppearanceTypeHelper.getObjectAppearanceTypeNameForID(objectAppearanceInstanceTypeId)
                             : ""
                slotBackgroundImageSource: info.backgroundImage
                showGoldenBorder: panel.status.adventurersBlessing
                acceptsDrop: info.acceptsDrop
                tutorialMarkerID: info.tutorialMarkerID
                lootContainerTooltipText: info.lootContainerTooltip
                look: info.look
                onClicked: panel.slotClicked(SlotID, MouseButton, KeyboardModifier)
                onEntered: panel.slotEntered(SlotID)
                onExited: panel.slotExited(SlotID)
                onStartDrag: panel.slotStartDrag(SlotID, Source)
                onDragDropped: panel.slotDragDropped(SlotID)
                onTargetSelected: panel.slotTargetSelected(SlotID)
            }
        }

        VelmoSeparator {
            x: 113
            y: 3
            height: 142
            vertical: true
        }

        CombatButton {
            objectName: "blessings"
            x: panel.buttonsX
            y: 81
            imageSourceUp: "qrc:/images/blessings/button-blessings-" + panel.status.blessingButtonColor + "-idle.png"
            imageSourceDown: "qrc:/images/blessings/button-blessings-" + panel.status.blessingButtonColor
                             + "-pressed.png"
            tooltipText: panel.status.blessings
            onClicked: panelController.onBlessingsButtonClicked()
        }

        VelmoControlPlace {
            x: panel.buttonsX + 28
            y: 81
            restingText: qsTrId("inventory_expert_button_not_possible_tooltip")

            CombatButton {
                id: expertButton

                objectName: "expertMode"
                checkable: true
                buttonShouldBeChecked: checked
                enabled: panel.tactics.exportModeButtonEnable
                imageSourceUp: "qrc:/images/button-expert-small-up.png"
                imageSourceDown: "qrc:/images/button-expert-small-down.png"
                imageSourceDisabled: "qrc:/images/button-expert-small-disabled.png"
                tooltipText: qsTrId("inventory_expert_button_tooltip")
            }
        }

        VelmoButton {
            objectName: "storeInbox"
            x: panel.buttonsX
            y: 129
            width: 52
            height: 17
            focusPolicy: Qt.NoFocus
            imageSourceUp: "qrc:/images/button-store-inbox-up.png"
            imageSourceDown: "qrc:/images/button-store-inbox-down.png"
            // Again would close the inbox that has opened.
            countsQuickClicks: false
            tooltipText: qsTrId("inventory_store_inbox_button_tooltip")
            onClicked: panelController.onStoreInboxButtonClicked()
        }
    }

    Value {
        id: soul

        x: 3
        y: 113
        label: qsTrId("inventory_soulpoints")
        number: panel.status.soulpoints
        tooltipText: qsTrId("inventory_soulpoints_tooltip")
    }

    Value {
        id: capacity

        objectName: "capacity"
        x: 3 + 2 * panel.slotStep
        y: 113
        label: qsTrId("inventory_capacity")
        number: panel.status.capacity
        numberStyle: panel.status.hasZeroCapacity ? "ModifierZero"
                   : panel.status.hasCapacityBoost ? "ModifierPositive" : ""
        tooltipText: qsTrId("inventory_capacity_tooltip")
    }

    CombatControls {
        id: combatControls

        x: panel.buttonsX
        y: 3
        tactics: panel.tactics
    }

    VelmoButton {
        id: stopButton

        objectName: "stop"
        x: panel.buttonsX
        y: 107
        width: 52
        height: VelmoStyle.panelButtonSize
        focusPolicy: Qt.NoFocus
        text: qsTrId("inventory_stop_button")
        tooltipText: qsTrId("inventory_stop_tooltip")
        onClicked: panelController.onStopButtonClicked()
    }

    Loader {
        y: 149
        active: panel.showsPvpModes
        sourceComponent: PvpControls { tactics: panel.tactics }
    }

    VelmoWell {
        x: 3
        y: panel.implicitHeight - height - 3
        width: 154
        height: 18

        StatesBar {
            x: 3
            y: 2
            width: parent.width - 2 * x
            playerStates: panel.status.playerStates
        }
    }

    VelmoHeaderButton {
        objectName: "minimizeInventory"
        x: 160
        y: panel.implicitHeight - height - 6
        sign: panel.minimized ? "maximize" : "minimize"
        tooltipText: panel.minimized ? qsTrId("inventory_maximize_inventory_tooltip")
                                     : qsTrId("inventory_minimize_inventory_tooltip")
        onClicked: panelController.inventoryMinimized = !panel.minimized
    }

    Lenshelp {
        anchors.fill: parent
        caption: qsTrId("inventory_lenshelp_caption")
        content: qsTrId("inventory_lenshelp")
    }
}

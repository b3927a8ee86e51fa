import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// One place of an action bar. A click triggers its button and holding repeats that. Unless the bars are locked,
/// buttons, spells and objects can be dropped on it.
Item {
    id: slot

    property QtObject bar
    property QtObject button

    readonly property int pressedTriggerDelay: 500
    readonly property int repeatDelay: 500
    readonly property int repeatTextDelay: 2500
    readonly property int serverEquipDelay: 500

    readonly property QtObject shown: bar.buttonsDisplayOptions
    readonly property int type: button.type
    readonly property bool isEmpty: type === ActionButton.EMPTY
    readonly property bool isWorn: button.objectIsEquiped
    readonly property bool isHeld: !isEmpty && (mouse.pressedButtons & Qt.LeftButton) && mouse.containsMouse
                                   && !mouse.hasCarried
    /// Who has switched off both signs of a cooldown doesn't wait for it.
    readonly property bool waits: isHeld && (shown.showCooldown || shown.showCooldownNumber) && button.cooldownCell > 0
    /// Since the last press.
    property bool hasRepeated: false

    component Label: VelmoText {
        styleType: "ActionButtonOverlay"
        style: Text.Outline
    }

    function trigger() {
        waitForEquipment.restart();
        button.onTriggered();
    }

    function repeat() {
        hasRepeated = true;
        trigger();
    }

    function take(source) {
        const name = source ? source.objectName : "";
        if (name === VelmoStyle.dragSourceActionButton)
            bar.editor.onSwapActions(source.button.actionBarID, source.button.actionButtonID, button.actionBarID,
                                     button.actionButtonID);
        else if (name === VelmoStyle.dragSourceSpellIcon)
            bar.editor.onSpellIconDropped(button.actionButtonID, source.enumId);
        else
            bar.editor.onDropped(button.actionButtonID);
    }

    objectName: VelmoStyle.dragSourceActionButton
    width: VelmoStyle.actionBarSlotSize
    height: VelmoStyle.actionBarSlotSize
    onIsWornChanged: waitForEquipment.stop()
    onWaitsChanged: {
        if (!waits && isHeld)
            repeat();
    }

    Timer {
        interval: !slot.hasRepeated ? slot.pressedTriggerDelay
                : slot.type === ActionButton.TEXT ? slot.repeatTextDelay : slot.repeatDelay
        repeat: true
        running: slot.isHeld && !slot.waits
        onTriggered: slot.repeat()
    }

    // What is put on looks worn until the server has had time to say so.
    Timer {
        id: waitForEquipment

        interval: slot.serverEquipDelay
    }

    Image {
        source: "qrc:/images/slot-actionbar.png"
        visible: slot.isEmpty || mouse.carrying
        smooth: false
    }

    // Keeps the face below what follows when it comes back from a drag.
    Item {
        VelmoActionSlot {
            id: face

            visible: !slot.isEmpty
            hoverEnabled: false
            down: slot.isHeld
            lit: mouse.containsMouse && !mouse.carrying
            useButtonShouldBeChecked: true
            buttonShouldBeChecked: slot.button.isEquipeAction && (slot.isWorn || waitForEquipment.running)

            Drag.keys: [VelmoStyle.dragKeyActionButton]
            Drag.source: slot

            Image {
                x: face.pictureOffset
                y: face.pictureOffset
                source: slot.button.spellIconUrl
                smooth: false
            }

            Loader {
                x: face.pictureOffset
                y: face.pictureOffset
                active: slot.type === ActionButton.OBJECT
                sourceComponent: SingleObjecAppearanceInstanceRenderer {
                    width: VelmoStyle.mapWindowPixelPerField
                    height: VelmoStyle.mapWindowPixelPerField
                    animated: true
                    typeid: slot.button.objectID
                    cumulativeCount: Math.min(slot.button.objectCount, 255)
                    liquidType: slot.button.liquidType
                }
            }

            VelmoDisabledOverlay {
                anchors.margins: 1
                visible: !slot.button.isEnabled
            }

            labels: [
                CooldownOverlay {
                    objectName: "cooldown"
                    anchors.fill: parent
                    anchors.margins: 1
                    font: hotkey.font
                    color: hotkey.color
                    percent: slot.shown.showCooldown ? slot.button.cooldownCell : 0
                    milliseconds: slot.shown.showCooldownNumber ? slot.button.cooldownTime : 0
                },
                Label {
                    // Two lines keep clear of the hotkey.
                    y: hotkey.visible && lineCount > 1 ? face.height - height - 1 : Math.floor((face.height - height) / 2)
                    width: face.width
                    horizontalAlignment: Text.AlignHCenter
                    maximumLineCount: hotkey.visible ? 2 : 3
                    wrapMode: Text.Wrap
                    elide: Text.ElideRight
                    textFormat: Text.StyledText
                    text: slot.button.text
                },
                Label {
                    y: face.height - height - 1
                    width: face.width
                    horizontalAlignment: Text.AlignHCenter
                    opacity: slot.button.isEnabled ? 1 : 0.4
                    elide: Text.ElideRight
                    textFormat: Text.StyledText
                    text: slot.shown.showSpellParameters ? slot.button.spellParameters : ""
                },
                Label {
                    x: face.width - width - 1
                    y: face.height - height - 1
                    opacity: slot.button.isEnabled ? 1 : 0.4
                    text: slot.type === ActionButton.OBJECT && slot.shown.showAmount ? slot.button.objectCount : ""
                }
            ]
        }
    }

    ActionButtonHotkey {
        id: hotkey

        text: slot.button.hotkeyShort
        visible: text !== "" && slot.shown.showHotkey
    }

    VelmoCarryArea {
        id: mouse

        anchors.fill: parent
        acceptedButtons: Qt.LeftButton | Qt.RightButton
        hoverEnabled: true
        carried: face
        carriedIn: slot.bar.gameWindowQuickItem
        mayCarry: !slot.isEmpty && !slot.bar.locked && !slot.hasRepeated
        onPressed: slot.hasRepeated = false
        onClicked: {
            if (hasCarried || slot.hasRepeated)
                return;
            if (mouse.button === Qt.RightButton)
                slot.button.contextMenuRequested();
            else if (!slot.isEmpty)
                slot.trigger();
        }

        Tooltip {
            anchors.fill: parent
            enabled: slot.shown.allowTooltip && !mouse.pressed
            maxWidth: VelmoStyle.actionBarTooltipMaxWidth
            useRichText: true
            text: slot.button.tooltip
        }
    }

    VelmoObjectDropArea {
        anchors.fill: parent
        keys: [VelmoStyle.dragKeyMoveVelmoObject, VelmoStyle.dragKeyActionButton, VelmoStyle.dragKeySpell]
        enabled: !slot.bar.locked
        onDropped: slot.take(drop.source)

        Rectangle {
            anchors.fill: parent
            visible: parent.containsDrag
            color: "transparent"
            border.color: "white"
        }
    }
}

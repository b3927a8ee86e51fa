import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0

/// A character above its equipment, and beside them the details of the one that is chosen by mouse or arrow keys.
RowLayout {
    id: inspected

    /// The ten slots by their numbers, then the character.
    property var entries
    property bool smoothFiltering: false

    readonly property int characterPlace: 11
    /// What stands where; 0 for a gap.
    readonly property var rows: [[characterPlace, characterPlace, characterPlace],
                                 [InventorySlot.Neck, InventorySlot.Head, InventorySlot.Back],
                                 [InventorySlot.LeftHand, InventorySlot.Torso, InventorySlot.RightHand],
                                 [InventorySlot.Finger, InventorySlot.Legs, InventorySlot.Hip],
                                 [0, InventorySlot.Feet, 0]]
    readonly property var places: [].concat(...rows)
    readonly property int columns: 3

    /// An index of places; at first the character, or what comes next.
    property int position: isFilled(characterPlace) ? 1 : Math.max(0, places.findIndex(isFilled))
    readonly property QtObject chosen: entryAt(places[position])

    function entryAt(place) {
        return entries[place - 1];
    }

    function isFilled(place) {
        return place !== 0 && entryAt(place).clipboardReadyText !== "";
    }

    /// Left and right go through all things in reading order, up and down keep the column; none stops at a gap.
    function step(distance) {
        for (let next = position + distance; next >= 0 && next < places.length; next += distance) {
            if (isFilled(places[next]) && places[next] !== places[position]) {
                position = next;
                return;
            }
        }
    }

    function choose(newPosition) {
        position = newPosition;
        chooser.forceActiveFocus(Qt.MouseFocusReason);
    }

    spacing: VelmoStyle.marginWide

    Column {
        id: chooser

        Layout.alignment: Qt.AlignTop
        spacing: VelmoStyle.marginNormal
        focus: true
        activeFocusOnTab: true

        Keys.onLeftPressed: inspected.step(-1)
        Keys.onRightPressed: inspected.step(1)
        Keys.onUpPressed: inspected.step(-inspected.columns)
        Keys.onDownPressed: inspected.step(inspected.columns)

        MouseArea {
            id: character

            readonly property QtObject entry: inspected.entryAt(inspected.characterPlace)

            objectName: "inspectedCharacter"
            width: equipment.width
            height: 80
            enabled: inspected.isFilled(inspected.characterPlace)
            onClicked: inspected.choose(1)

            VelmoFigure {
                anchors.fill: parent
                showsFocus: chooser.activeFocus && inspected.chosen === character.entry

                VelmoOutfit {
                    width: character.width - 2
                    height: character.height - 2
                    doublesSmall: true
                    smoothTextureFiltering: inspected.smoothFiltering
                    colors: character.entry
                    outfit {
                        typeid: character.entry.look.typeId
                        firstAddOn: character.entry.firstAddOn
                        secondAddOn: character.entry.secondAddOn
                    }
                }
            }

            VelmoTooltip { text: qsTrId("inspect_player_details_toolitp") }
        }

        Item {
            id: equipment

            readonly property int slotStep: VelmoStyle.containerSlotSize + VelmoStyle.containerSlotsMargin

            width: inspected.columns * slotStep - VelmoStyle.containerSlotsMargin
            height: (inspected.rows.length - 1) * slotStep - VelmoStyle.containerSlotsMargin

            Repeater {
                model: inspected.places.filter(place => place !== 0 && place !== inspected.characterPlace)

                InspectedSlot {
                    readonly property int position: inspected.places.indexOf(modelData)

                    objectName: "inspectedSlot" + modelData
                    x: position % inspected.columns * equipment.slotStep
                    y: (Math.floor(position / inspected.columns) - 1) * equipment.slotStep
                    entry: inspected.entryAt(modelData)
                    mouseAreaEnabled: inspected.isFilled(modelData)
                    slotTooltip: mouseAreaEnabled ? qsTrId("inspect_equipment_details_tooltip") : ""
                    showSelectionBorder: inspected.position === position
                    showsFocus: showSelectionBorder && chooser.activeFocus
                    onClicked: inspected.choose(position)
                    showPointingHandCursor: true
                }
            }
        }
    }

    VelmoScrollView {
        id: details

        Layout.fillWidth: true
        Layout.fillHeight: true
        padding: VelmoStyle.marginWide
        barWhenNeeded: true

        InspectedHeading {
            width: details.contentWidth
            entry: inspected.chosen
        }

        VelmoText {
            width: details.contentWidth
            topPadding: VelmoStyle.marginWide
            styleType: "Normal"
            textFormat: Text.RichText
            wrapMode: Text.Wrap
            text: inspected.chosen.objectInformation
        }
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A row of a battle list: a creature's face with its rings, its name, signs and health, and its mana if wanted. The
/// row stays where it is and shows another creature when the order changes.
MouseArea {
    id: entry

    property int creatureID
    property string creatureName
    property var creatureIcon
    property bool isPerson: false
    /// Colours, from the outside in.
    property var rings: []
    /// Sources; empty ones are left out.
    property var statusIcons: []
    // From 0 to 1.
    property real health: 1
    property real mana: 1
    property color healthColor
    property bool showsMana: false
    property bool highlighted: false
    property bool dimmed: false
    /// A click means who stood here when the button went down.
    property int pressedCreatureID

    signal creatureClicked(int CreatureID, int MouseButton, int KeyboardModifiers)
    signal targetSelected(int CreatureID)

    height: VelmoStyle.battleRowHeight
    acceptedButtons: Qt.LeftButton | Qt.RightButton | Qt.MiddleButton
    hoverEnabled: true
    onPressed: pressedCreatureID = creatureID
    onClicked: creatureClicked(pressedCreatureID, mouse.button, mouse.modifiers)

    Rectangle {
        anchors.fill: parent
        visible: entry.highlighted
        color: VelmoStyle.rowHover
    }

    VelmoFace {
        id: face

        x: 1
        y: 1
        rings: entry.rings
        isPerson: entry.isPerson

        AppearanceInstanceSpriteViewer {
            width: entry.isPerson ? VelmoStyle.mapWindowPixelPerField : VelmoStyle.faceSize - 2
            height: width
            opacity: entry.dimmed ? 0.5 : 1
            smoothTextureFiltering: !entry.isPerson
            synchronousUpdate: true
            appearanceInstanceSpriteInfo: entry.creatureIcon
        }
    }

    VelmoText {
        x: bars.x
        y: 1
        width: signs.x - x
        color: entry.dimmed ? VelmoStyle.ash : VelmoStyle.ivory
        elide: Text.ElideRight
        text: entry.creatureName

        VelmoTooltip { elided: parent }
    }

    Row {
        id: signs

        x: bars.x + bars.width - width
        y: 1
        layoutDirection: Qt.RightToLeft

        Repeater {
            model: entry.statusIcons.filter(source => source !== "")

            Image {
                source: modelData
                smooth: false
            }
        }
    }

    Item {
        id: bars

        x: face.x + face.width + VelmoStyle.marginNormal
        y: entry.showsMana ? 16 : 18
        width: entry.width - x - VelmoStyle.marginSmall
        opacity: entry.dimmed ? 0.5 : 1

        SlimProgressbar {
            width: parent.width
            height: 4
            progressbarPercent: entry.health
            progressbarColor: entry.healthColor
        }

        SlimProgressbar {
            y: 4
            width: parent.width
            height: 4
            visible: entry.showsMana
            progressbarPercent: entry.mana
            progressbarColor: VelmoStyle.mana
        }
    }

    VelmoTargetSelection {
        anchors.fill: parent
        onTargetSelected: entry.targetSelected(entry.creatureID)
    }
}

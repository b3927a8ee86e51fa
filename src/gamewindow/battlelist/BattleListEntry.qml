import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A row of a battle list: a creature's face with its rings, its name, signs and health, and in the party's list its
/// mana. The mouse is left to the list, in which rows come and go under it.
Item {
    id: entry

    // Roles of TBattleListDataModel.
    property int creatureID
    property string creatureName
    property var creatureIcon
    property bool isPerson: false
    property var frameColorsOuterToInner: []
    property var statusIcons: []
    property real healthProgressbarPercent: 1
    property color healthProgressbarColor
    property real manaProgressbarPercent: 1
    property bool showMana: false
    property bool isTemporarySelected: false
    property bool isInSharedXPDistance: true
    property int tutorialMarkerID: VelmoStyle.noTutorialMarker

    property bool isPartyView: false
    readonly property bool showsMana: isPartyView && showMana
    readonly property bool dimmed: isPartyView && !isInSharedXPDistance

    height: VelmoStyle.battleRowHeight

    Rectangle {
        anchors.fill: parent
        visible: entry.isTemporarySelected
        color: VelmoStyle.rowHover
    }

    VelmoFace {
        id: face

        x: 1
        y: 1
        rings: entry.frameColorsOuterToInner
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

    VelmoLine {
        x: bars.x
        y: 1
        width: signs.x - x
        color: entry.dimmed ? VelmoStyle.ash : VelmoStyle.ivory
        text: entry.creatureName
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
            progressbarPercent: entry.healthProgressbarPercent
            progressbarColor: entry.healthProgressbarColor
        }

        SlimProgressbar {
            y: 4
            width: parent.width
            height: 4
            visible: entry.showsMana
            progressbarPercent: entry.manaProgressbarPercent
            progressbarColor: VelmoStyle.mana
        }
    }

    Loader {
        anchors.fill: parent
        active: entry.tutorialMarkerID !== VelmoStyle.noTutorialMarker
        sourceComponent: VelmoTutorialMarker { markerID: entry.tutorialMarkerID }
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// A character on its mount with its summon beside it, enlarged, and two buttons that turn them.
VelmoWell {
    id: preview

    // 0 for none.
    property int outfitTypeId
    property int mountTypeId
    property int summonTypeId
    property OutfitColor outfitColors
    property OutfitColor mountColors
    property bool firstAddOn
    property bool secondAddOn
    property bool moving: false
    property bool showsFloor: true
    property bool smoothFiltering: false
    property int lookDirection: OutfitAppearanceInstance.SOUTH

    readonly property int zoom: 3
    readonly property int millisecondsPerField: 500

    function turn(quarters) {
        lookDirection = (lookDirection + quarters + 4) % 4;
    }

    implicitHeight: 232

    Item {
        anchors.fill: parent
        anchors.margins: 1
        clip: true

        Image {
            width: Math.ceil(parent.width / scale)
            height: Math.ceil(parent.height / scale)
            scale: preview.zoom - 1
            transformOrigin: Item.TopLeft
            source: "qrc:/images/outfit-preview-floor.png"
            fillMode: Image.Tile
            smooth: preview.smoothFiltering
            visible: preview.showsFloor
        }

        VelmoOutfit {
            anchors.fill: parent
            scaleFactor: preview.zoom
            smoothTextureFiltering: preview.smoothFiltering
            mountTypeId: preview.mountTypeId
            colors: preview.outfitColors
            outfit {
                typeid: preview.outfitTypeId
                firstAddOn: preview.firstAddOn
                secondAddOn: preview.secondAddOn
                lookDirection: preview.lookDirection
                moving: preview.moving
                movementSpeedInMillisecondsPerField: preview.millisecondsPerField
            }
            mount {
                headColor: preview.mountColors.headColor
                torsoColor: preview.mountColors.torsoColor
                legsColor: preview.mountColors.legsColor
                detailColor: preview.mountColors.detailColor
            }
        }

        VelmoOutfit {
            anchors.right: parent.right
            anchors.bottom: parent.bottom
            width: scaleFactor * Math.max(VelmoStyle.mapWindowPixelPerField, completeBoundingRect.width)
            height: scaleFactor * Math.max(VelmoStyle.mapWindowPixelPerField, completeBoundingRect.height)
            scaleFactor: preview.zoom - 1
            smoothTextureFiltering: preview.smoothFiltering
            outfit {
                typeid: preview.summonTypeId
                lookDirection: preview.lookDirection
                moving: preview.moving
                movementSpeedInMillisecondsPerField: preview.millisecondsPerField
            }
        }
    }

    VelmoButton {
        objectName: "turnLeft"
        x: VelmoStyle.marginSmall
        y: VelmoStyle.marginSmall
        imageSource: "qrc:/images/ui/sign-turn-left.png"
        tooltipText: qsTrId("outfit_turn_left_tooltip")
        onClicked: preview.turn(-1)
    }

    VelmoButton {
        objectName: "turnRight"
        x: preview.width - width - VelmoStyle.marginSmall
        y: VelmoStyle.marginSmall
        imageSource: "qrc:/images/ui/sign-turn-right.png"
        tooltipText: qsTrId("outfit_turn_right_tooltip")
        onClicked: preview.turn(1)
    }
}

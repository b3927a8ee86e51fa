import QtQuick 2.15

/// The name of an area on the map, in the middle of the place that the program gives it. A press on it goes through to
/// the map, which can be dragged there too and passes a click back.
Item {
    id: place

    property QtObject controller
    readonly property alias isUnderMouse: mouse.containsMouse

    VelmoText {
        id: name

        x: Math.round((place.width - width) / 2)
        y: Math.round((place.height - height) / 2)
        color: mouse.containsMouse ? VelmoStyle.strong : place.controller.captionColor
        style: Text.Outline
        text: place.controller.caption

        MouseArea {
            id: mouse

            anchors.fill: parent
            hoverEnabled: true
            cursorShape: Qt.PointingHandCursor
            onEntered: place.controller.onHovered()
            onPressed: mouse.accepted = false
        }
    }

    // At the end of a long name they would stand in the next area.
    Row {
        x: Math.round((place.width - width) / 2)
        y: name.y - height
        spacing: VelmoStyle.marginNarrow

        // One that has begun stands on the map itself, at its place.
        Image {
            objectName: "imminentRaid"
            source: "qrc:/images/icon-raid.png"
            visible: place.controller.numberOfImminentRaids > 0
            smooth: false

            Image {
                x: parent.width - 7
                y: parent.height - 9
                source: "qrc:/images/hourglass-normal.png"
                smooth: false
            }

            VelmoTooltip { text: qsTrId("imminent_raid_tooltip").arg(place.controller.caption) }
        }

        Image {
            source: "qrc:/images/icon-improved-respawn.png"
            visible: place.controller.isImprovedRespawnActive
            smooth: false
        }
    }
}

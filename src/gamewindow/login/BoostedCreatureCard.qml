import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The creature that is worth hunting today.
VelmoCard {
    id: card

    property QtObject controller
    readonly property bool known: controller.boostedCreatureName !== ""

    caption: qsTrId("info_boosted_creature_caption")
    imageSource: "qrc:/images/icon-prey-preycreature.png"

    VelmoWell {
        id: stage

        x: 8
        y: 8
        width: parent.width - 2 * x
        height: 150

        Image {
            anchors.centerIn: creature
            visible: card.known
            source: "qrc:/images/startscreen/stage.png"
        }

        VelmoCreature {
            id: creature

            anchors.fill: parent
            anchors.margins: 1
            // Flying ones rise by three of their pixels.
            anchors.topMargin: 1 + 3 * largestFactor
            largestFactor: 6
            moving: true
            // The name comes last, when the table of the races has been read.
            raceID: card.known ? card.controller.boostedCreatureRace : 0
        }

        Image {
            anchors.centerIn: parent
            visible: !card.known
            source: "qrc:/images/monster-unknown.png"
        }
    }

    VelmoText {
        anchors.top: stage.bottom
        anchors.bottom: parent.bottom
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        styleType: "Section"
        elide: Text.ElideRight
        text: card.controller.boostedCreatureName
    }

    VelmoTooltip { text: card.known ? qsTrId("info_boosted_creature_tooltip").arg(card.controller.boostedCreatureName) : "" }
}

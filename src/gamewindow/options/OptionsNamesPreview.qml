import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A place in the village, with names and bars as the options below make them look.
VelmoWell {
    id: preview

    required property QtObject controller
    readonly property int fieldSize: 64

    implicitHeight: place.height + 2

    Item {
        anchors.fill: parent
        anchors.margins: 1
        clip: true

        Image {
            id: place

            width: 2 * implicitWidth
            height: 2 * implicitHeight
            source: "qrc:/images/options/names-preview.png"
            smooth: false
        }

        Repeater {
            model: controller.namesPreview.creatures

            CreatureHUD {
                x: (2 * index + 0.5) * preview.fieldSize
                y: 46
                width: preview.fieldSize
                creatureHUDInfo: modelData
            }
        }
    }
}

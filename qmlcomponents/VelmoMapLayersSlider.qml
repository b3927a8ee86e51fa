import QtQuick 2.15

/// Chooses one of the sixteen floors, by a click, a drag or the wheel: blue steps above the ground, the green one the
/// ground itself, brown ones beneath. It only asks: currentLayer changes when the controller says so.
MouseArea {
    id: slider

    property int currentLayer: 7

    readonly property int floorCount: 16
    readonly property int stepHeight: 4

    signal layerChosen(int floor)

    function choose(floor) {
        layerChosen(Math.max(0, Math.min(floorCount - 1, floor)));
    }

    implicitWidth: 20
    implicitHeight: steps.height
    hoverEnabled: true
    preventStealing: true
    onPressed: choose(Math.floor((mouse.y - 1) / stepHeight))
    onPositionChanged: if (pressed) choose(Math.floor((mouse.y - 1) / stepHeight))
    onWheel: choose(currentLayer - notches.take(wheel))

    VelmoWheelNotches {
        id: notches
    }

    Image {
        id: steps

        x: 5
        source: "qrc:/images/minimap/floors.png"
    }

    Rectangle {
        x: 3
        y: slider.currentLayer * slider.stepHeight - 1
        width: 14
        height: 8
        border.color: VelmoStyle.ink
        gradient: Gradient {
            GradientStop { position: 0; color: slider.containsMouse ? VelmoStyle.bronzeLight : VelmoStyle.bronze }
            GradientStop { position: 0.7; color: VelmoStyle.bronzeDark }
        }
    }

    VelmoTooltip {
        text: qsTrId("minimap_change_layer_tooltip")
    }
}

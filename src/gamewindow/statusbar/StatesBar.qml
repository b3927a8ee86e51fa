import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The signs of the character's condition in a row. Where they don't fit side by side, they move together.
Item {
    id: bar

    /// Each has an imageSource and a tooltip.
    property var playerStates: []
    readonly property int signSize: 13
    readonly property int signPitch: signSize + 3
    readonly property int step: Math.min(signPitch, (width - signSize) / Math.max(1, playerStates.length - 1))

    implicitHeight: signSize

    Repeater {
        model: bar.playerStates

        Image {
            x: index * bar.step
            source: modelData.imageSource
            smooth: false

            VelmoTooltip { text: modelData.tooltip }
        }
    }
}

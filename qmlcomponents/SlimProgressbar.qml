import QtQuick 2.15

/// A thin bar on black, such as the health over a creature's head.
Rectangle {
    /// From 0 to 1.
    property real progressbarPercent: 1
    property color progressbarColor
    /// With a light first row.
    property bool shaded: false

    color: "black"

    Rectangle {
        x: 1
        y: 1
        width: Math.round(progressbarPercent * (parent.width - 2))
        height: parent.height - 2
        color: progressbarColor

        Rectangle {
            width: parent.width
            height: 1
            color: "white"
            opacity: 0.25
            visible: shaded
        }
    }
}

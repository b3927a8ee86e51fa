import QtQuick 2.15

/// Eight arrows that scroll a map, around a disc that shows the sky and leads back to the player. An arrow that is held
/// goes on scrolling.
MouseArea {
    id: rose

    /// 0 is midnight, 0.5 noon.
    property real timeOfDay: 0.5

    /// From the east clockwise.
    readonly property var arrows: ["e", "se", "s", "sw", "w", "nw", "n", "ne"]
    readonly property point fromMiddle: Qt.point(mouseX - width / 2, mouseY - height / 2)
    readonly property bool pointsAtDisc: Math.hypot(fromMiddle.x, fromMiddle.y) < 8
    readonly property int pointedArrow: (Math.round(Math.atan2(fromMiddle.y, fromMiddle.x) / Math.PI * 4) + 8) % 8
    readonly property real hoursFromNoon: Math.abs(timeOfDay - 0.5) * 24

    /// Each -1, 0 or 1; both are 0 for the disc.
    signal mouseButtonClicked(int offsetX, int offsetY)

    function click() {
        const angle = pointedArrow * Math.PI / 4;
        if (pointsAtDisc)
            mouseButtonClicked(0, 0);
        else
            mouseButtonClicked(Math.round(Math.cos(angle)), Math.round(Math.sin(angle)));
    }

    implicitWidth: picture.width
    implicitHeight: picture.height
    hoverEnabled: true
    preventStealing: true
    pressAndHoldInterval: 350
    onPressAndHold: repeater.start()
    // In onPressed, pointedArrow may still tell where the mouse was before.
    onPressedChanged: {
        repeater.stop();
        if (pressed)
            click();
    }

    Timer {
        id: repeater

        interval: 100
        repeat: true
        onTriggered: rose.click()
    }

    Image {
        id: picture

        source: "qrc:/images/automap-rose-"
                + (rose.containsMouse && !rose.pointsAtDisc ? rose.arrows[rose.pointedArrow] : "idle") + ".png"
    }

    Image {
        objectName: "timedisplay"
        x: Math.floor((rose.width - width) / 2)
        y: Math.floor((rose.height - height) / 2)
        source: rose.hoursFromNoon < 5 ? "qrc:/images/minimap/sky-day.png"
              : rose.hoursFromNoon < 8 ? "qrc:/images/minimap/sky-evening.png" : "qrc:/images/minimap/sky-night.png"
    }

    VelmoTooltip {
        text: qsTrId("minimap_scroll_tooltip")
    }
}

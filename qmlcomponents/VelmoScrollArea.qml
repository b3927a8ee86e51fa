import QtQuick 2.15

/// Ground, scroll bar and mouse wheel for a Flickable of any kind. The controls for lists, grids and long texts are
/// made of it; documents take it only for a view of their own:
///
///     VelmoScrollArea {
///         flickable: page
///         Flickable { id: page; anchors.fill: parent }
///     }
FocusScope {
    id: area

    default property alias viewportData: viewport.data
    property Flickable flickable
    /// The frame around it under "/images/ui/"; "" for none.
    property string frame: "well"
    /// Without it the scroll bar keeps its place, and has no thumb, while everything fits.
    property bool barWhenNeeded: false
    /// Pixels for each notch of the wheel.
    property int wheelStep: 3 * VelmoStyle.rowHeight
    /// Draws the focus ring around the area, without its scroll bar.
    property alias showsFocus: ring.visible
    /// Which part of the content lies above, from 0 to 1.
    readonly property real scrolled: flickable ? flickable.visibleArea.yPosition : 0
    readonly property int frameWidth: frame === "" ? 0 : 1
    readonly property int barWidth: bar.visible ? bar.width + VelmoStyle.marginNarrow : 0

    function scrollBy(distance) {
        if (flickable.contentHeight <= flickable.height)
            return false;
        const start = flickable.originY;
        const end = start + flickable.contentHeight - flickable.height;
        const wanted = Math.round(Math.min(Math.max(flickable.contentY + distance, start), end));
        const moves = wanted !== flickable.contentY;
        flickable.contentY = wanted;
        return moves;
    }

    function scrollByKey(event) {
        const distances = {
            [Qt.Key_Up]: -VelmoStyle.rowHeight, [Qt.Key_Down]: VelmoStyle.rowHeight,
            [Qt.Key_PageUp]: -flickable.height, [Qt.Key_PageDown]: flickable.height,
            [Qt.Key_Home]: -flickable.contentHeight, [Qt.Key_End]: flickable.contentHeight
        };
        event.accepted = event.key in distances && scrollBy(distances[event.key]);
    }

    implicitWidth: VelmoStyle.textFieldMinWidth
    implicitHeight: 5 * VelmoStyle.rowHeight + 2 * frameWidth
    onScrolledChanged: {
        if (!bar.pressed)
            bar.position = scrolled;
    }

    VelmoFrame {
        width: area.width - area.barWidth
        height: area.height
        name: area.frame
    }

    // Lies below the rows, which leave the wheel to it. At its end the wheel moves what this area stands in.
    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.NoButton
        onWheel: wheel.accepted = area.scrollBy(-wheel.angleDelta.y / 120 * area.wheelStep)
    }

    Item {
        id: viewport

        anchors.fill: parent
        anchors.margins: area.frameWidth
        anchors.rightMargin: area.frameWidth + area.barWidth
    }

    VelmoScrollBar {
        id: bar

        anchors.right: parent.right
        height: parent.height
        visible: needed || !area.barWhenNeeded
        size: area.flickable ? area.flickable.visibleArea.heightRatio : 1
        onStepped: area.scrollBy(step * area.wheelStep / 3)
        onPressedChanged: position = area.scrolled
        onPositionChanged: {
            if (pressed)
                area.scrollBy((position - area.scrolled) * area.flickable.contentHeight);
        }
    }

    VelmoFocusRing {
        id: ring

        anchors.rightMargin: area.barWidth
        square: true
    }

    onFlickableChanged: {
        flickable.interactive = false;
        flickable.clip = true;
        flickable.boundsBehavior = Flickable.StopAtBounds;
        flickable.pixelAligned = true;
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A picture of the mouse's pointer, which points at the item's position, with a label below it.
Item {
    property alias cursor: picture.source
    /// Of the pointer in its picture: an arrow's tip, or the middle of crosshairs.
    property point mouseHotspotOffset

    function appearAt(point, newCursor, hotspotOffset = Qt.point(0, 1)) {
        opacity = 0;
        mouseHotspotOffset = hotspotOffset;
        x = point.x;
        y = point.y;
        show(newCursor, "");
    }

    function show(newCursor, text) {
        cursor = newCursor;
        label.text = text;
    }

    Image {
        id: picture

        x: -parent.mouseHotspotOffset.x
        y: -parent.mouseHotspotOffset.y
        smooth: false
    }

    VelmoText {
        id: label

        anchors.horizontalCenter: picture.horizontalCenter
        anchors.top: picture.bottom
        styleType: "LenshelpContent"
        style: Text.Outline
        font.bold: true
    }
}

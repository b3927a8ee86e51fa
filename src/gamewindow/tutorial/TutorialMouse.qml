import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A picture of the mouse's pointer, which points at the item's position, with a label below it.
Item {
    property alias cursor: picture.source
    /// Of the pointer in its picture.
    readonly property point mouseHotspotOffset: Qt.point(8, 4)

    function appearAt(point, newCursor) {
        opacity = 0;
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

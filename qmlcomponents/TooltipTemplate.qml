import QtQuick 2.15
import QtQuick.Window 2.15

/// What every tooltip with a text looks like. Filled in by the area that shows it. A text that would be higher than the
/// window gets longer lines; what is too much even so ends in dots.
VelmoFrame {
    property alias text: tooltipText.text
    property alias heading: headingText.text
    property int tooltipMaxWidth: 0
    property bool useRichText: false

    readonly property int usualRoom: (tooltipMaxWidth > 0 ? tooltipMaxWidth : VelmoStyle.tooltipRestrictedWidth) - 14
    readonly property int greatestRoom: Window.width - 14
    readonly property int greatestHeight: Window.height - tooltipText.y - 5
    readonly property bool isCut: tooltipText.implicitHeight > greatestHeight
    property int room: usualRoom

    function fit() {
        room = usualRoom;
        while (isCut && room < greatestRoom)
            room = Math.min(room + 100, greatestRoom);
    }

    name: "tooltip"
    // The implicit width of a text that may wrap counts wrapped lines as one.
    width: Math.ceil(Math.max(headingText.contentWidth, tooltipText.contentWidth)) + 14
    height: tooltipText.y + tooltipText.height + 5
    clip: isCut
    Component.onCompleted: fit()

    VelmoText {
        id: headingText

        x: 7
        y: 5
        width: Math.min(implicitWidth, room)
        wrapMode: Text.Wrap
    }

    VelmoText {
        id: tooltipText

        x: headingText.x
        y: headingText.y + (heading === "" ? 0 : headingText.height)
        width: Math.min(implicitWidth, room)
        height: Math.min(implicitHeight, greatestHeight)
        styleType: "Normal"
        textFormat: useRichText ? Text.RichText : Text.PlainText
        wrapMode: Text.Wrap
        elide: Text.ElideRight
        onTextChanged: fit()
    }

    // Rich text has no dots of its own.
    Rectangle {
        x: 2
        y: parent.height - height - 2
        width: parent.width - 4
        height: dots.height
        visible: isCut && useRichText
        color: VelmoStyle.ink

        VelmoText {
            id: dots

            x: 5
            text: "\u2026"
        }
    }
}

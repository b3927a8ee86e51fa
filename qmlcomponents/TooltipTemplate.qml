import QtQuick 2.15
import QtQuick.Window 2.15

/// What every tooltip with a text looks like. Filled in by the area that shows it. What would be higher than the window
/// ends there.
VelmoFrame {
    property alias text: tooltipText.text
    property alias heading: headingText.text
    property int tooltipMaxWidth: 0
    property bool useRichText: false
    readonly property int room: (tooltipMaxWidth > 0 ? tooltipMaxWidth : VelmoStyle.tooltipRestrictedWidth) - 14

    readonly property int greatestHeight: Window.height - tooltipText.y - 5

    name: "tooltip"
    // The implicit width of a text that may wrap counts all its lines as one.
    width: Math.ceil(Math.max(headingText.contentWidth, tooltipText.contentWidth)) + 14
    height: tooltipText.y + tooltipText.height + 5
    clip: tooltipText.implicitHeight > greatestHeight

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
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The map's status line once more, below the open dialog that covers it: there the player reads what the world has
/// refused. The mouse reaches what lies below.
VelmoFrame {
    id: statusLine

    /// With its text, textColor and start; null while there is none.
    property QtObject line
    /// Null while none is open.
    property Item dialog

    readonly property bool dialogOpen: dialog !== null
    /// A message fills the window, and its frame stands inside.
    readonly property Item frame: dialog !== null && dialog.height === parent.height && dialog.visibleChildren.length > 0
                                  ? dialog.visibleChildren[0] : dialog
    /// Of what the map has shown before the dialog came.
    property real readStart

    visible: line !== null && dialogOpen && line.start !== readStart
    name: "tooltip"
    width: Math.ceil(sentence.contentWidth) + 2 * sentence.x
    height: sentence.height + 2 * sentence.y
    x: Math.floor((parent.width - width) / 2)
    y: frame === null ? 0 : Math.min(frame.y + frame.height + VelmoStyle.marginNormal, parent.height - height)
    onDialogOpenChanged: readStart = line !== null ? line.start : 0

    VelmoText {
        id: sentence

        x: 10
        y: 6
        width: Math.min(implicitWidth, VelmoStyle.tooltipRestrictedWidth)
        wrapMode: Text.Wrap
        textFormat: Text.StyledText
        color: statusLine.line !== null ? statusLine.line.textColor : VelmoStyle.ivory
        text: statusLine.line !== null ? statusLine.line.text : ""
    }
}

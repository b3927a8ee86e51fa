import QtQuick 2.15

/// A line whose length nobody knows beforehand, such as a name. When it doesn't fit its place, it shows itself whole in
/// a tooltip; of alternative texts it shows the first that fits. Where the tooltip of a whole row lies over it, that
/// one takes the line as `elided`.
VelmoText {
    id: line

    property string tooltipText
    /// Read by nobody, but asks for the width before the text is laid out. A Loader asks only afterwards: Qt would then
    /// measure the shorter text that it shows, and take that for the whole one.
    readonly property real wholeWidth: implicitWidth

    elide: Text.ElideRight
    maximumLineCount: 1

    VelmoTooltip {
        text: line.tooltipText
        elided: line
    }
}

import QtQuick 2.15

/// The name of an event on its dark colour, with an edge in the light one.
Rectangle {
    id: bar

    property QtObject entry
    property alias styleType: name.styleType
    /// What the name leaves free behind it.
    property int roomAtEnd: VelmoStyle.marginNarrow

    implicitHeight: VelmoStyle.rowHeight
    color: entry.secondaryColor

    Rectangle {
        width: 3
        height: parent.height
        color: bar.entry.primaryColor
    }

    VelmoLine {
        id: name

        x: 7
        width: parent.width - x - bar.roomAtEnd
        height: parent.height
        verticalAlignment: Text.AlignVCenter
        style: Text.Raised
        styleColor: VelmoStyle.captionShadow
        text: bar.entry.title
    }
}

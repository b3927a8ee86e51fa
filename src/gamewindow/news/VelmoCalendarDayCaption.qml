import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The head of a day in the calendar: its number, on the colour of the season if there is one.
Rectangle {
    id: caption

    property int number
    property bool dimmed: false
    property QtObject season: null
    property bool namesSeason: false

    implicitHeight: 17
    color: season !== null ? season.secondaryColor : "transparent"

    VelmoText {
        x: VelmoStyle.marginSmall
        y: 2
        styleType: caption.dimmed ? "Hint" : ""
        text: caption.number
    }

    VelmoText {
        x: 22
        y: 2
        width: parent.width - x - VelmoStyle.marginSmall
        horizontalAlignment: Text.AlignRight
        styleType: "Normal"
        elide: Text.ElideRight
        text: caption.namesSeason && caption.season !== null ? caption.season.title : ""
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Lines of a name and its value, and below them, with a heading, the entries of a model with the roles name and count.
Column {
    id: column

    property var lines: []
    property QtObject things: null
    property string thingsHeading

    Repeater {
        model: column.lines

        VelmoValueRow {
            width: column.width
            label: modelData[0]
            value: modelData[1]
        }
    }

    VelmoText {
        styleType: "Section"
        text: column.thingsHeading
        visible: counted.count > 0
    }

    Repeater {
        id: counted

        model: column.things

        VelmoValueRow {
            width: column.width
            label: name
            value: qsTrId("charinfo_store_count_display").arg(count)
        }
    }

    VelmoText {
        styleType: "Hint"
        text: qsTrId("none")
        visible: column.lines.length === 0 && counted.count === 0
    }
}

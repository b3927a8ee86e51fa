import QtQuick 2.15

/// Whether something is so, in a cell of a table.
Item {
    property bool marked: false

    Image {
        anchors.centerIn: parent
        source: marked ? "qrc:/images/icon-yes.png" : "qrc:/images/icon-no.png"
        smooth: false
    }
}

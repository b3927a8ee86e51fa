import QtQuick 2.15

/// Wood or iron behind the controls: "background", "background-light" or "background-dark".
Image {
    property string name: "background"

    source: "qrc:/images/" + name + ".png"
    fillMode: Image.Tile
    horizontalAlignment: Image.AlignLeft
    verticalAlignment: Image.AlignTop
    smooth: false
}

import QtQuick 2.15

/// A stitched leather strap: "strap" and "strap-active" head what folds, such as the widgets of a sidebar,
/// "strap-title" dialogs and cards.
Image {
    property string name: "strap"

    source: "qrc:/images/ui/" + name + ".png"
    fillMode: Image.TileHorizontally
    horizontalAlignment: Image.AlignLeft
    smooth: false
}

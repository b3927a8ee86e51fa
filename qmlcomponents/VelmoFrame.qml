import QtQuick 2.15

/// One of the frames under "/images/ui/", by its name there; ring is the width of its border.
BorderImage {
    property string name
    property int ring: 2

    source: name === "" ? "" : "qrc:/images/ui/" + name + ".png"
    border { left: ring; top: ring; right: ring; bottom: ring }
    smooth: false
}

import QtQuick 2.15

/// A small arrow: "up", "down", "left", "right", "first" or "last".
Image {
    property string direction
    property bool lit: false

    source: "qrc:/images/ui/arrow-" + direction + (!enabled ? "-disabled" : lit ? "-hover" : "") + ".png"
    smooth: false
}

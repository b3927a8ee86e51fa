import QtQuick 2.15

/// A slot or frame whose picture has a border of one pixel around a face that may be tiled. It is made anew for each
/// size: for things that keep theirs.
Image {
    /// The path in the resources, such as "/images/containerslot.png".
    property string borderimagesource

    source: borderimagesource === "" || width < 1 || height < 1
            ? "" : "image://optimized1pixelborderimage" + borderimagesource
    sourceSize: Qt.size(width, height)
    smooth: false
}

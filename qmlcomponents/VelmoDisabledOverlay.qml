import QtQuick 2.15

/// The veil over an action slot that can't be used now.
Rectangle {
    anchors.fill: parent
    color: VelmoStyle.ink
    opacity: 0.63
}

import QtQuick 2.15

/// A bar with its numbers on it: "health", "mana", "shield" or, for work in progress, "work".
VelmoFrame {
    property string kind: "work"
    /// From 0 to 1.
    property real filled: 0
    property string text

    height: kind === "work" ? 12 : 16
    name: "well"

    BorderImage {
        x: 1
        y: 1
        width: Math.round(Math.max(0, Math.min(1, filled)) * (parent.width - 2))
        height: parent.height - 2
        source: "qrc:/images/ui/bar-" + kind + ".png"
        smooth: false
    }

    VelmoText {
        anchors.centerIn: parent
        styleType: parent.height < 14 ? "ActionButtonOverlay" : ""
        style: Text.Outline
        text: parent.text
    }
}

import QtQuick 2.15

/// A bar that fills: "health", "mana", "shield" or, for anything else, "work". It may have any height.
Item {
    id: bar

    property string kind: "work"
    /// From 0 to 1.
    property real filled: 0
    property string text
    /// Fills from its foot, and has no room for a text.
    property bool upright: false

    implicitWidth: upright ? 16 : VelmoStyle.textFieldMinWidth
    implicitHeight: upright ? VelmoStyle.textFieldMinWidth : kind === "work" ? 12 : 16

    VelmoFrame {
        anchors.fill: parent
        name: "well"
    }

    BorderImage {
        x: 1
        y: bar.upright ? bar.height - 1 : 1
        width: Math.round(Math.max(0, Math.min(1, bar.filled)) * ((bar.upright ? bar.height : bar.width) - 2))
        height: (bar.upright ? bar.width : bar.height) - 2
        transformOrigin: Item.TopLeft
        rotation: bar.upright ? -90 : 0
        source: "qrc:/images/ui/bar-" + bar.kind + ".png"
        // The lit first and the dark last row stay one pixel high.
        border { top: 1; bottom: 1 }
        smooth: false
    }

    VelmoText {
        anchors.centerIn: parent
        width: bar.width - 4
        horizontalAlignment: Text.AlignHCenter
        // Of alternative texts, this picks the first that fits.
        elide: Text.ElideRight
        styleType: bar.height < 14 ? "ActionButtonOverlay" : bar.height < 20 ? "" : "Large"
        style: Text.Outline
        text: bar.text
        visible: !bar.upright
    }
}

import QtQuick 2.15

/// The root of every panel document at the top of the first sidebar. The document sets its implicitHeight. Where the
/// wood is free, the player can take the panel and put it above or below another one.
SidebarPart {
    property QtObject panelController

    dragKey: VelmoStyle.dragKeySidebarPanel
    dragAxis: Drag.YAxis
    carriedIn: homePane !== null ? homePane.parent : null

    VelmoPanel {
        anchors.fill: parent
    }
}

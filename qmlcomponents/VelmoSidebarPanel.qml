import QtQuick 2.15

/// The root of every panel document at the top of the first sidebar. The document sets its implicitHeight. The player
/// can take the panel where its wood is free and put it above or below another one; with a handleHeight of 0 it stays.
SidebarPart {
    property QtObject panelController

    dragKey: VelmoStyle.dragKeySidebarPanel
    dragAxis: Drag.YAxis
    carriedIn: homePane !== null ? homePane.parent : null

    VelmoPanel {
        anchors.fill: parent
    }
}

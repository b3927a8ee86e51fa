import QtQuick 2.15

/// The root of every panel document at the top of the first sidebar. It gives its implicitHeight; content starts 2 pixels
/// from the edge. Where the wood is free, the player can take the panel and put it above or below another one.
VelmoPanel {
    id: panel

    property QtObject panelController
    /// Orders the panels.
    property int identifier: -1

    property Item homePane: null
    readonly property bool dragged: handle.drag.active

    // For the pane, which sets the height.
    readonly property int wantedHeight: implicitHeight
    readonly property int leastHeight: wantedHeight

    signal positionInSidebarChanged()

    function settle() {
        if (parent instanceof SidebarPane)
            parent.arrange();
        else
            height = wantedHeight;
    }

    width: VelmoStyle.sidebarWidth
    height: wantedHeight
    onWantedHeightChanged: settle()
    onIdentifierChanged: settle()
    onVisibleChanged: settle()

    Drag.active: dragged
    Drag.keys: [VelmoStyle.dragKeySidebarPanel]
    Drag.hotSpot.x: width / 2
    Drag.hotSpot.y: height / 2

    states: State {
        when: panel.dragged

        ParentChange {
            target: panel
            parent: panel.homePane.parent
        }

        PropertyChanges {
            target: panel
            z: 1
            opacity: 0.8
        }
    }

    MouseArea {
        id: handle

        anchors.fill: parent
        drag.target: panel.homePane !== null ? panel : null
        drag.axis: Drag.YAxis
        drag.smoothed: false
        drag.threshold: VelmoStyle.dragThreshold
        onPressed: panel.homePane = panel.parent instanceof SidebarPane ? panel.parent : null
        onReleased: {
            if (drag.active)
                panel.Drag.drop();
        }
    }
}

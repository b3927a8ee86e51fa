import QtQuick 2.15

/// What stands in a SidebarPane: the common half of VelmoSidebarWidget and VelmoSidebarPanel. The player takes it by
/// its upper handleHeight pixels, where nothing else wants the mouse, and carries it to another place.
FocusScope {
    id: part

    /// Orders the parts of a pane.
    property int identifier: -1
    property string dragKey
    property int dragAxis: Drag.XAndYAxis
    property int handleHeight: height
    /// In which item it is drawn while it is carried, so that it can leave its pane.
    property Item carriedIn: null
    /// The pane that it stood in when its handle was last pressed; null before that.
    property Item homePane: null
    readonly property bool dragged: handle.drag.active

    // The pane sets the height, somewhere between these.
    property int wantedHeight: implicitHeight
    property int leastHeight: wantedHeight

    signal positionInSidebarChanged()
    signal handleDoubleClicked()

    function settle() {
        if (parent instanceof SidebarPane)
            parent.arrange();
        else
            height = wantedHeight;
    }

    /// Scrolls the pane to it.
    function reveal() {
        if (parent instanceof SidebarPane)
            parent.reveal(part);
    }

    width: VelmoStyle.sidebarWidth
    height: wantedHeight
    onWantedHeightChanged: settle()
    onLeastHeightChanged: settle()
    onIdentifierChanged: settle()
    onVisibleChanged: settle()

    Drag.active: dragged
    Drag.keys: [dragKey]
    Drag.hotSpot: handle.takenAt

    states: State {
        when: part.dragged

        ParentChange {
            target: part
            parent: part.carriedIn
        }

        PropertyChanges {
            target: part
            z: 1
            opacity: 0.8
        }
    }

    MouseArea {
        id: handle

        property point takenAt

        width: part.width
        height: part.handleHeight
        drag.target: part.homePane !== null ? part : null
        drag.axis: part.dragAxis
        drag.smoothed: false
        drag.threshold: VelmoStyle.dragThreshold
        onPressed: {
            takenAt = Qt.point(mouse.x, mouse.y);
            part.homePane = part.parent instanceof SidebarPane ? part.parent : null;
        }
        onReleased: {
            if (drag.active)
                part.Drag.drop();
        }
        onDoubleClicked: part.handleDoubleClicked()
    }
}

import QtQuick 2.15

/// The root of every panel document at the top of the first sidebar. Content starts 2 pixels from its edge.
VelmoPanel {
    property QtObject panelController
    /// Orders the panels.
    property int identifier: -1

    signal positionInSidebarChanged()

    width: VelmoStyle.sidebarWidth
}

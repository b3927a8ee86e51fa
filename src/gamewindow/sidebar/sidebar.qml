import QtQuick 2.15
import "qrc:/qmlcomponents"

/// One sidebar: panels above, widgets below.
MouseArea {
    id: sidebar

    property QtObject controller
    readonly property int remainingHeight: widgets.remainingHeight

    width: VelmoStyle.sidebarWidth
    height: parent ? parent.height : 0
    acceptedButtons: Qt.NoButton
    hoverEnabled: true

    Rectangle {
        anchors.fill: parent
        color: VelmoStyle.iron
        border.color: VelmoStyle.ink
    }

    SidebarPane {
        id: panels

        objectName: "sidebarUpperPane"
        width: parent.width
        // In a low window, too, there is room below for an open bag with two rows.
        height: Math.min(stackHeight, Math.max(0, parent.height - (widgets.isEmpty ? 0 : 94)))
        dragKey: VelmoStyle.dragKeySidebarPanel
    }

    SidebarPane {
        id: widgets

        objectName: "sidebarLowerPane"
        anchors.top: panels.bottom
        anchors.bottom: parent.bottom
        width: parent.width
        isUnderMouse: sidebar.containsMouse
        dragKey: VelmoStyle.dragKeySidebarWidget
        acceptsOthers: sidebar.controller !== null && sidebar.controller.acceptsWidgetDrops
        onDropped: {
            item.widgetController.onRequestMoveToSidebar(sidebar.controller.sidebarId);
            if (item.parent === widgets)
                widgets.moveTo(item, index);
        }
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The two buttons beside the map that add a sidebar to one side and take one away.
Item {
    id: manager

    /// Null until the sidebars exist.
    property QtObject controller
    /// "left" or "right".
    property string position

    component SignButton: Item {
        id: place

        property string act
        property bool possible
        property string tooltipText
        readonly property string images: "/images/button-sidebar-" + manager.position + "-" + act

        signal clicked()

        width: VelmoStyle.headerButtonSize
        height: VelmoStyle.headerButtonSize

        VelmoButton {
            objectName: place.act
            anchors.fill: parent
            enabled: place.possible
            focusPolicy: Qt.NoFocus
            imageSourceUp: "qrc:" + place.images + "-up.png"
            imageSourceDown: "qrc:" + place.images + "-down.png"
            imageSourceDisabled: "qrc:" + place.images + "-disabled.png"
            tooltipText: place.tooltipText
            onClicked: place.clicked()
        }

        VelmoTooltip {
            enabled: !place.possible
            text: place.tooltipText
        }
    }

    width: buttons.width
    height: buttons.height

    Column {
        id: buttons

        spacing: 1

        SignButton {
            act: "add"
            possible: manager.controller !== null && manager.controller.canOpenSidebar
            tooltipText: possible ? qsTrId("sidebar_manager_add_tooltip")
                                  : qsTrId("sidebar_manager_add_not_possible_tooltip")
            onClicked: manager.controller.openAdditionalSidebar(manager.position)
        }

        SignButton {
            act: "remove"
            possible: manager.controller !== null && (manager.position === "left" ? manager.controller.canCloseLeftSidebar
                                                                                  : manager.controller.canCloseRightSidebar)
            tooltipText: possible ? qsTrId("sidebar_manager_remove_tooltip")
                                  : qsTrId("sidebar_manager_remove_not_possible_tooltip")
            onClicked: manager.controller.closeSidebarClosestToGamewindow(manager.position)
        }
    }

    Lenshelp {
        anchors.fill: parent
        caption: qsTrId("sidebar_manager_lenshelp_caption")
        content: qsTrId("sidebar_manager_lenshelp")
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The two buttons beside the map that add a sidebar to one side and take one away.
Item {
    id: manager

    /// A TSidebarManager, or null.
    property QtObject controller
    /// "left" or "right".
    property string position

    component SignButton: VelmoButton {
        property string act
        readonly property string images: "qrc:/images/button-sidebar-" + manager.position + "-" + act

        objectName: act
        implicitWidth: VelmoStyle.headerButtonSize
        implicitHeight: VelmoStyle.headerButtonSize
        focusPolicy: Qt.NoFocus
        imageSourceUp: images + "-up.png"
        imageSourceDown: images + "-down.png"
        imageSourceDisabled: images + "-disabled.png"
    }

    width: buttons.width
    height: buttons.height

    Column {
        id: buttons

        spacing: 1

        VelmoControlPlace {
            restingText: qsTrId("sidebar_manager_add_not_possible_tooltip")

            SignButton {
                act: "add"
                enabled: manager.controller !== null && manager.controller.canOpenSidebar
                tooltipText: qsTrId("sidebar_manager_add_tooltip")
                onClicked: manager.controller.openAdditionalSidebar(manager.position)
            }
        }

        VelmoControlPlace {
            restingText: qsTrId("sidebar_manager_remove_not_possible_tooltip")

            SignButton {
                act: "remove"
                enabled: manager.controller !== null
                         && (manager.position === "left" ? manager.controller.canCloseLeftSidebar
                                                         : manager.controller.canCloseRightSidebar)
                tooltipText: qsTrId("sidebar_manager_remove_tooltip")
                onClicked: manager.controller.closeSidebarClosestToGamewindow(manager.position)
            }
        }
    }

    Lenshelp {
        anchors.fill: parent
        caption: qsTrId("sidebar_manager_lenshelp_caption")
        content: qsTrId("sidebar_manager_lenshelp")
    }
}

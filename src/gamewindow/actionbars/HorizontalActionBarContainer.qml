import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The place of the action bars, which their manager puts into it, and the lock of them all.
Item {
    id: root

    /// Null while there is no manager.
    property QtObject controller
    readonly property int barCount: controller !== null ? controller.actionBarCount : 0
    readonly property bool locked: controller !== null && controller.locked

    visible: barCount > 0
    implicitHeight: barCount * (VelmoStyle.actionBarSlotSize + VelmoStyle.marginNarrow)

    GridLayout {
        id: actionBarContainer

        objectName: "actionBarContainer"
        x: VelmoStyle.marginNarrow
        y: VelmoStyle.marginNarrow
        width: lockButton.x - 2 * x
        columns: 1
        rowSpacing: VelmoStyle.marginNarrow
    }

    VelmoButton {
        id: lockButton

        objectName: "lockButton"
        x: root.width - width - VelmoStyle.marginNarrow
        y: actionBarContainer.y
        width: VelmoStyle.actionBarLockButtonWidth
        height: Math.max(0, root.height - y)
        focusPolicy: Qt.NoFocus
        imageSource: root.locked ? "qrc:/images/icon-locked.png" : "qrc:/images/icon-unlocked.png"
        imageSourceDown: root.locked ? "qrc:/images/icon-unlocked.png" : "qrc:/images/icon-locked.png"
        tooltipText: root.locked ? qsTrId("actionbar_button_locked_tooltip") : qsTrId("actionbar_button_unlocked_tooltip")
        onClicked: root.controller.onLockButtonClicked()
    }

    Lenshelp {
        anchors.fill: parent
        caption: qsTrId("actionbar_lenshelp_caption")
        content: qsTrId("actionbar_lenshelp")
    }
}

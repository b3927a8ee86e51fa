import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// One action bar: as many of its buttons as fit, between the arrows that lead to the others.
Item {
    id: root

    property QtObject controller

    readonly property var buttons: controller.actionButtonModel
    readonly property int arrowSize: VelmoStyle.actionBarSlotSize / 2
    readonly property int spacePerButton: VelmoStyle.actionBarSlotSize + VelmoStyle.actionBarSlotMargin
    readonly property int visibleSlots: Math.max(0, Math.min(buttons.length,
        Math.floor((width - 2 * arrowSize - VelmoStyle.actionBarSlotMargin) / spacePerButton)))
    readonly property int lastStart: buttons.length - visibleSlots
    readonly property int firstVisible: Math.max(0, Math.min(controller.firstVisibleButtonId, lastStart))

    component Arrow: VelmoControlPlace {
        id: arrow

        property string direction
        property string tooltipText
        /// The first button to be seen after a click.
        property int leadsTo

        width: root.arrowSize
        height: root.arrowSize
        restingText: qsTrId("actionbar_button_no_scroll")

        VelmoButton {
            objectName: arrow.direction + "Arrow"
            enabled: arrow.leadsTo !== root.firstVisible
            autoRepeat: true
            focusPolicy: Qt.NoFocus
            imageSource: "qrc:/images/ui/arrow-" + arrow.direction + ".png"
            tooltipText: arrow.tooltipText
            onClicked: root.controller.firstVisibleButtonId = arrow.leadsTo
        }
    }

    objectName: "actionBar" + controller.actionBarId
    Layout.fillWidth: true
    Layout.row: controller.actionBarId
    implicitWidth: 100
    implicitHeight: VelmoStyle.actionBarSlotSize

    Column {
        Arrow {
            direction: "left"
            tooltipText: qsTrId("actionbar_button_left_tooltip")
            leadsTo: Math.max(0, root.firstVisible - 1)
        }

        Arrow {
            direction: "first"
            tooltipText: qsTrId("actionbar_button_begin_tooltip")
            leadsTo: 0
        }
    }

    // The slots stay and the buttons move through them, so that scrolling makes no new slots.
    Repeater {
        model: root.buttons.length

        Loader {
            x: Math.floor((root.width + VelmoStyle.actionBarSlotMargin - root.visibleSlots * root.spacePerButton) / 2)
               + index * root.spacePerButton
            objectName: "slot" + (index + 1)
            active: index < root.visibleSlots
            sourceComponent: ActionButtonSlot {
                bar: root.controller
                button: root.buttons[Math.min(root.firstVisible + index, root.buttons.length - 1)]
            }
        }
    }

    Column {
        x: root.width - width

        Arrow {
            direction: "right"
            tooltipText: qsTrId("actionbar_button_right_tooltip")
            leadsTo: Math.min(root.lastStart, root.firstVisible + 1)
        }

        Arrow {
            direction: "last"
            tooltipText: qsTrId("actionbar_button_end_tooltip")
            leadsTo: root.lastStart
        }
    }
}

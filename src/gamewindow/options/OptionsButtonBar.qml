import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The buttons of the button bar in the player's order. The arrows move the chosen one.
RowLayout {
    id: group

    required property QtObject controller

    function move(step) {
        const target = list.currentIndex + step;
        controller.buttonBar.move(list.currentIndex, target);
        list.select(target);
        // At either end an arrow rests, and would take the keyboard with it.
        if (target <= 0 || target >= list.count - 1)
            list.forceActiveFocus(Qt.TabFocusReason);
    }

    spacing: VelmoStyle.marginNormal

    VelmoListView {
        id: list

        objectName: "barButtons"
        Layout.fillWidth: true
        Layout.preferredHeight: 8 * VelmoStyle.controlHeight + 2
        model: controller.buttonBar.buttons
        subject: "barButtons"
        currentIndex: controller.buttonBar.foundRow
        Keys.onSpacePressed: controller.buttonBar.show(currentIndex, !model[currentIndex].isShown)

        delegate: VelmoListRow {
            id: row

            implicitHeight: VelmoStyle.controlHeight

            VelmoCheckBox {
                x: VelmoStyle.marginNormal
                height: row.height
                focusPolicy: Qt.NoFocus
                checked: modelData.isShown
                onToggled: controller.buttonBar.show(index, checked)
            }

            Image {
                x: 28
                y: Math.floor((row.height - height) / 2)
                source: modelData.image
                smooth: false
            }

            VelmoLine {
                x: 50
                width: row.width - x
                height: row.height
                verticalAlignment: Text.AlignVCenter
                styleType: "Normal"
                text: modelData.open
            }
        }
    }

    ColumnLayout {
        Layout.alignment: Qt.AlignTop
        spacing: VelmoStyle.marginNormal

        VelmoButton {
            enabled: list.currentIndex > 0
            tooltipText: qsTrId("options_move_up_tooltip")
            onClicked: group.move(-1)

            VelmoArrow { anchors.centerIn: parent; direction: "up"; lit: parent.lit }
        }

        VelmoButton {
            enabled: list.currentIndex >= 0 && list.currentIndex < list.count - 1
            tooltipText: qsTrId("options_move_down_tooltip")
            onClicked: group.move(1)

            VelmoArrow { anchors.centerIn: parent; direction: "down"; lit: parent.lit }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The game's events, a month at a time.
VelmoDialog {
    id: dialog

    /// Counted from the present one.
    property int month: 0

    function turn(months) {
        month = Math.max(0, Math.min(month + months, controller.monthCount - 1));
    }

    implicitWidth: 876
    caption: qsTrId("calendar_caption")

    Keys.onPressed: {
        if (event.key === Qt.Key_PageUp || event.key === Qt.Key_PageDown)
            turn(event.key === Qt.Key_PageUp ? -1 : 1);
    }

    ColumnLayout {
        width: parent.width
        spacing: VelmoStyle.marginNormal

        RowLayout {
            spacing: VelmoStyle.marginNormal

            VelmoButton {
                enabled: dialog.month > 0
                imageSource: "qrc:/images/ui/arrow-left.png"
                tooltipText: qsTrId("calendar_previous_month")
                onClicked: dialog.turn(-1)
            }

            VelmoText {
                Layout.preferredWidth: 130
                horizontalAlignment: Text.AlignHCenter
                styleType: "Title"
                text: dialog.controller.getMonthTitle(dialog.month)
            }

            VelmoButton {
                enabled: dialog.month < dialog.controller.monthCount - 1
                imageSource: "qrc:/images/ui/arrow-right.png"
                tooltipText: qsTrId("calendar_next_month")
                onClicked: dialog.turn(1)
            }

            VelmoText {
                Layout.fillWidth: true
                horizontalAlignment: Text.AlignRight
                styleType: "Label"
                text: qsTrId("calendar_server_time")
            }

            VelmoText { text: dialog.controller.currentTimeServer }
        }

        VelmoCalendarDatePicker {
            controller: dialog.controller
            month: dialog.month
        }

        RowLayout {
            spacing: VelmoStyle.marginNormal

            VelmoText {
                styleType: "Section"
                text: qsTrId("calendar_current_events_caption")
            }

            VelmoLine {
                Layout.fillWidth: true
                text: dialog.controller.todaysEvents || qsTrId("calendar_no_events")
            }

            VelmoText {
                styleType: "Hint"
                text: qsTrId("calendar_serversave_explanation")
            }
        }
    }

    buttons: VelmoCloseButton { onClicked: dialog.controller.closeButtonClicked() }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

Item {
    implicitHeight: button.height

    VelmoButton {
        id: button

        x: parent.width - width
        text: qsTrId("options_open_screenshots")
        onClicked: controller.openScreenshotFolder()
    }
}

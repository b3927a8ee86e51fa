import QtQuick 2.15
import "qrc:/qmlcomponents"

Item {
    // Beside the options; the column leaves out what has no height.
    implicitHeight: 1

    VelmoButton {
        x: parent.width - width
        y: -height - VelmoStyle.marginWide
        text: qsTrId("options_open_screenshots")
        onClicked: controller.openScreenshotFolder()
    }
}

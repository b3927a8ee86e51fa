import QtQuick 2.15
import "qrc:/qmlcomponents"

Item {
    required property QtObject controller
    readonly property bool isFound: controller.searchText !== ""

    // Beside the options, but below those that a search has found; the column leaves out what has no height.
    implicitHeight: isFound ? openButton.height : 1

    VelmoButton {
        id: openButton

        x: parent.width - width
        y: parent.isFound ? 0 : -height - VelmoStyle.marginWide
        text: qsTrId("options_open_screenshots")
        onClicked: controller.openScreenshotFolder()
    }
}

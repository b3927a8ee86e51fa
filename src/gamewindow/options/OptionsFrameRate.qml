import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What all these options come to.
VelmoText {
    required property QtObject controller

    height: VelmoStyle.rowHeight
    verticalAlignment: Text.AlignVCenter
    styleType: "Label"
    text: qsTrId("options_present_frame_rate").arg(controller.frameRate)
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Explains a part of the game to a newcomer by a picture.
VelmoDialog {
    objectName: "tutorialHintDialog"
    width: 450
    caption: controller.caption
    buttons: VelmoButton {
        objectName: "ok"
        text: qsTrId("ok")
        primary: true
        cancels: true
        onClicked: controller.requestClose()
    }

    VelmoWell {
        padding: 1
        content: Image {
            id: contentImage

            objectName: "contentImage"
            source: controller.imagePath === "" ? "" : "qrc:" + controller.imagePath
            smooth: false
        }
    }
}

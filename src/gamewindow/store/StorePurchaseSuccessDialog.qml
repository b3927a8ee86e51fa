import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// A dragon brings what was bought. A click on the gift opens it, which ends the dialog.
VelmoDialog {
    id: dialog

    /// The strips have so many pictures.
    readonly property int frameCount: 8
    property int frame: 0
    property bool isOpening: false

    width: 350
    caption: qsTrId("store_purchase_success")
    buttons: VelmoButton {
        objectName: "ok"
        text: qsTrId("ok")
        primary: true
        cancels: true
        onClicked: controller.requestClose()
    }

    Timer {
        interval: 100
        repeat: true
        running: dialog.visible
        onTriggered: {
            if (dialog.isOpening && dialog.frame === dialog.frameCount - 1)
                controller.requestClose();
            else
                dialog.frame = (dialog.frame + 1) % dialog.frameCount;
        }
    }

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        ColumnLayout {
            spacing: 0

            Image {
                Layout.alignment: Qt.AlignHCenter
                source: "image://dragonheader-animation/" + dialog.frame
            }

            VelmoSeparator { Layout.fillWidth: true }
        }

        RowLayout {
            spacing: VelmoStyle.marginWide

            Image {
                source: "image://purchasecomplete-" + (dialog.isOpening ? "pressed" : "idle") + "-animation/"
                        + dialog.frame

                MouseArea {
                    objectName: "gift"
                    anchors.fill: parent
                    enabled: !dialog.isOpening
                    onClicked: {
                        dialog.frame = 0;
                        dialog.isOpening = true;
                    }
                }
            }

            VelmoLongText {
                roomForOthers: 240
                text: controller.message
            }
        }
    }
}

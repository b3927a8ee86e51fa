import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// What the server tells about one or more objects.
VelmoDialog {
    id: dialog

    readonly property int maximumContentHeight: 500

    implicitWidth: 420
    caption: qsTrId("inspect_object_caption")

    footer: VelmoButton {
        objectName: "copy"
        imageSource: "qrc:/images/ui/sign-copy.png"
        tooltipText: qsTrId("inspect_copy_information")
        onClicked: controller.copyToClipboarClicked()
    }

    buttons: VelmoCloseButton { onClicked: controller.okButtonClicked() }

    VelmoScrollView {
        id: view

        implicitHeight: Math.min(objects.height, dialog.maximumContentHeight)
        frame: ""
        barWhenNeeded: true

        Column {
            id: objects

            spacing: VelmoStyle.marginWide

            Repeater {
                model: controller.inspectObjectList

                Column {
                    width: view.contentWidth
                    spacing: VelmoStyle.marginWide

                    VelmoSeparator {
                        width: parent.width
                        visible: index > 0
                    }

                    RowLayout {
                        width: parent.width
                        spacing: VelmoStyle.marginWide

                        InspectedSlot {
                            entry: modelData
                            mouseAreaEnabled: false
                        }

                        InspectedHeading { entry: modelData }
                    }

                    VelmoWell {
                        width: parent.width
                        padding: VelmoStyle.marginWide
                        content: VelmoText {
                            styleType: "Normal"
                            textFormat: Text.RichText
                            wrapMode: Text.Wrap
                            text: modelData.objectInformation
                        }
                    }
                }
            }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Tells of an important change of the game: a title, a text, points and a closing text, each of which may be missing.
VelmoDialog {
    id: dialog

    readonly property var message: controller.dialogData
    readonly property int highestText: 300

    width: 450
    caption: qsTrId("balancing_message_caption")
    buttons: VelmoCloseButton { onClicked: controller.onOKClicked() }

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        RowLayout {
            spacing: VelmoStyle.marginWide

            Image { source: "qrc:/images/icon-balancing.png" }
            VelmoParagraph { styleType: "Title"; text: dialog.message.title || "" }
        }

        VelmoScrollView {
            id: view

            Layout.fillWidth: true
            Layout.preferredHeight: Math.min(texts.height + 2 * padding + VelmoStyle.marginSmall, dialog.highestText)

            Column {
                id: texts

                width: view.contentWidth
                spacing: VelmoStyle.marginNormal

                VelmoParagraph {
                    width: texts.width
                    visible: text !== ""
                    text: dialog.message.text || ""
                }

                Repeater {
                    model: dialog.message.points
                    delegate: VelmoParagraph {
                        width: texts.width
                        leftPadding: VelmoStyle.marginWide + VelmoStyle.marginSmall
                        text: modelData

                        Rectangle {
                            x: VelmoStyle.marginNarrow
                            y: (VelmoStyle.paragraphLineHeight - height) / 2
                            width: 4
                            height: 4
                            color: VelmoStyle.bronze
                        }
                    }
                }

                VelmoParagraph {
                    width: texts.width
                    visible: text !== ""
                    text: dialog.message.closingText || ""
                }
            }
        }

        VelmoCheckBox {
            text: qsTrId("balancing_message_dont_show_again")
            checked: !controller.showAgain
            onToggled: controller.showAgain = !checked
        }
    }
}

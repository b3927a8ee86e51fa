import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A question or a notice. Its controller names the buttons and knows which keys press them.
FocusScope {
    id: root

    property QtObject controller
    property string caption
    property string message
    /// Each has a label, an identifier and isPressedByReturn.
    property var buttons: []
    property bool textCentered: false
    property bool useStyledText: false

    /// A picture left of the message.
    property url sign
    property bool customButtonLeadsToStore: false

    /// The root itself fills the window.
    readonly property alias frameTop: dialog.y
    readonly property bool hasAnswers: Array.from(buttons).some(
        button => button.identifier !== MessageDialogButton.ButtonCustom)
    readonly property var leftButtons: Array.from(buttons).filter(button => standsApart(button))
    readonly property var rightButtons: Array.from(buttons).filter(button => !standsApart(button))

    /// A custom button stands at the left, unless it is an answer itself.
    function standsApart(button) {
        return hasAnswers && button.identifier === MessageDialogButton.ButtonCustom && !button.isPressedByReturn;
    }

    anchors.fill: parent
    // The old buttons take the keyboard with them.
    onButtonsChanged: Qt.callLater(dialog.takeKeyboard)

    VelmoDialog {
        id: dialog

        function returnPressed() {
            root.controller.onDialogReturnKeyPressed();
        }

        function cancelPressed() {
            root.controller.onDialogEscapeKeyPressed();
        }

        focus: true
        caption: root.caption

        Keys.onPressed: root.controller.onDialogKeyPressed(event.key, event.modifiers)

        Item {
            implicitHeight: Math.max(signImage.height, message.height)

            Image {
                id: signImage

                source: root.sign
                smooth: false
            }

            VelmoLongText {
                id: message

                x: signImage.width > 0 ? signImage.width + VelmoStyle.marginWide : 0
                width: parent.width - x
                horizontalAlignment: root.textCentered ? Text.AlignHCenter : Text.AlignLeft
                textFormat: root.useStyledText ? Text.StyledText : Text.PlainText
                text: root.message
            }
        }

        footer: Repeater {
            model: root.leftButtons

            VelmoButton {
                text: modelData.label
                color: root.customButtonLeadsToStore ? "blue" : "grey"
                imageSource: root.customButtonLeadsToStore ? "qrc:/images/ui/sign-store.png" : ""
                onClicked: root.controller.onDialogButtonClicked(modelData.identifier)
            }
        }

        buttons: Repeater {
            model: root.rightButtons
            // The next message can come while this one has the keyboard.
            onItemAdded: dialog.takeKeyboard()

            VelmoButton {
                text: modelData.label
                primary: modelData.isPressedByReturn === true
                onClicked: root.controller.onDialogButtonClicked(modelData.identifier)
            }
        }
    }
}

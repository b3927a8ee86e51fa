import QtQuick 2.15

/// A question or a notice. Its controller names the buttons and knows which keys press them.
FocusScope {
    id: root

    property QtObject controller
    property string caption
    property string message
    /// Each has a label and an identifier.
    property var buttons: []
    property bool textCentered: false
    property bool useStyledText: false

    /// Return presses "ok" or "yes", or the last button where there is neither.
    readonly property int primaryIndex: {
        const affirming = Array.from(buttons).findIndex(button => button.identifier === 0 || button.identifier === 2);
        return affirming >= 0 ? affirming : buttons.length - 1;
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
            readonly property int highest: root.height - 160

            width: parent.width
            implicitHeight: Math.min(message.implicitHeight, highest)

            VelmoParagraph {
                id: message

                width: parent.width
                horizontalAlignment: root.textCentered ? Text.AlignHCenter : Text.AlignLeft
                textFormat: root.useStyledText ? Text.StyledText : Text.PlainText
                text: root.message
                visible: !scrolled.active
            }

            // For a message that is longer than the window is high.
            Loader {
                id: scrolled

                anchors.fill: parent
                active: message.implicitHeight > parent.highest
                sourceComponent: VelmoScrollView {
                    VelmoParagraph {
                        width: parent.width
                        horizontalAlignment: message.horizontalAlignment
                        textFormat: message.textFormat
                        text: message.text
                    }
                }
            }
        }

        buttons: Repeater {
            model: root.buttons
            // The next message can come while this one has the keyboard.
            onItemAdded: dialog.takeKeyboard()

            VelmoButton {
                text: modelData.label
                primary: index === root.primaryIndex
                onClicked: root.controller.onDialogButtonClicked(modelData.identifier)
            }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Asks for one line of text.
VelmoDialog {
    id: dialog

    property string description
    property string enteredText
    property int maxInputLength: 32767
    property bool intOnly: false
    /// Apps and letters show codes in groups. The blanks between them don't count.
    property bool isCode: false
    property alias besideField: line.data
    /// What stands below the text field.
    default property alias additions: column.data

    // Selected, so that typing replaces it.
    onEnteredTextChanged: {
        input.text = enteredText;
        input.selectAll();
    }

    Column {
        id: column

        width: parent.width
        spacing: VelmoStyle.marginNormal

        VelmoParagraph {
            width: parent.width
            styleType: "Label"
            text: dialog.description
            visible: text !== ""
        }

        RowLayout {
            id: line

            width: parent.width
            spacing: VelmoStyle.marginNormal

            VelmoTextField {
                id: input

                Layout.fillWidth: true
                focus: true
                maximumLength: dialog.isCode ? 32767 : dialog.maxInputLength
                validator: dialog.intOnly ? digits : null
                onTextChanged: {
                    const code = dialog.isCode ? text.replace(/\s/g, "").slice(0, dialog.maxInputLength) : text;
                    if (code !== text)
                        text = code;
                }
            }
        }
    }

    RegExpValidator {
        id: digits

        regExp: /[0-9]{0,9}/
    }

    buttons: [
        VelmoButton {
            text: qsTrId("ok")
            primary: true
            onClicked: dialog.controller.onOkClicked(input.text.trim())
        },
        VelmoCancelButton { onClicked: dialog.controller.onCancelClicked() }
    ]
}

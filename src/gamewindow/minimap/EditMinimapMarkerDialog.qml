import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Asks for the text and the symbol of a marker on the minimap.
VelmoDialog {
    id: dialog

    property string text
    property int symbolID: 0

    caption: qsTrId("editminimapmark_caption")
    width: 350
    // A longer one, from elsewhere, stays whole.
    onTextChanged: {
        enteredTextField.maximumLength = Math.max(100, text.length);
        enteredTextField.text = text;
    }

    Column {
        spacing: VelmoStyle.marginNormal

        VelmoText {
            styleType: "Label"
            text: qsTrId("editminimapmark_description")
        }

        VelmoTextField {
            id: enteredTextField

            objectName: "enteredTextField"
            width: parent.width
            focus: true
            maximumLength: 100
        }

        VelmoText {
            topPadding: VelmoStyle.marginNormal
            styleType: "Label"
            text: qsTrId("editminimapmark_select_type")
        }

        // All symbols are one stop of the Tab key.
        Grid {
            id: symbols

            function step(distance) {
                const symbol = dialog.symbolID + distance;
                if (symbol >= 0 && symbol < VelmoStyle.numberOfMinimapMarkers)
                    dialog.symbolID = symbol;
            }

            anchors.horizontalCenter: parent.horizontalCenter
            columns: VelmoStyle.numberOfMinimapMarkersPerSelectRow
            spacing: VelmoStyle.marginNarrow
            activeFocusOnTab: true

            Keys.onLeftPressed: step(-1)
            Keys.onRightPressed: step(1)
            Keys.onUpPressed: step(-columns)
            Keys.onDownPressed: step(columns)

            Repeater {
                model: VelmoStyle.numberOfMinimapMarkers

                VelmoButton {
                    width: 30
                    height: 30
                    focusPolicy: Qt.NoFocus
                    useButtonShouldBeChecked: true
                    buttonShouldBeChecked: index === dialog.symbolID
                    showsFocus: buttonShouldBeChecked && symbols.activeFocus
                    onClicked: dialog.symbolID = index

                    Image {
                        anchors.centerIn: parent
                        width: 2 * implicitWidth
                        height: width
                        source: "image://minimap-markers/" + index
                        smooth: false
                    }
                }
            }
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("ok")
            primary: true
            onClicked: dialog.controller.onOkClicked(enteredTextField.text, dialog.symbolID)
        },
        VelmoCancelButton { onClicked: dialog.controller.onCancelClicked() }
    ]
}

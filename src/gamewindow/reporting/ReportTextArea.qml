import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// A text of a report to type, below its label and the number of characters that are left.
ColumnLayout {
    id: field

    property string label
    property alias text: area.text
    property int areaHeight: 48

    function takeKeyboard() {
        area.edit.forceActiveFocus(Qt.TabFocusReason);
    }

    spacing: VelmoStyle.marginSmall

    RowLayout {
        VelmoText {
            Layout.fillWidth: true
            styleType: "Label"
            text: field.label
        }

        VelmoText {
            readonly property int lettersLeft: area.maximumLength - area.text.length

            styleType: "Hint"
            text: qsTrId("characters_left", lettersLeft).arg(lettersLeft)
        }
    }

    VelmoTextArea {
        id: area

        Layout.fillWidth: true
        Layout.preferredHeight: field.areaHeight
        maximumLength: 300
    }
}

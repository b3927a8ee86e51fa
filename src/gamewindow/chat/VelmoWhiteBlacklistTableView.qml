import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The names of one side of the ignore list, with the buttons that change them. A name is edited in its row, a new one
/// at once, others after a double click or F2: Return or a click elsewhere keeps it, Esc gives the old one back.
ColumnLayout {
    id: table

    property alias model: list.model
    property color permanentColor
    property alias permanentText: permanent.text
    property alias hasKeyboard: list.focus
    /// -1 for none.
    property int editedRow: -1
    /// Null also while the current row is being removed.
    readonly property var currentEntry: list.currentItem !== null ? list.currentItem.entry : null

    function addName() {
        model.addNewEntry();
        list.view.forceLayout();
        list.select(list.count - 1);
        editedRow = list.currentIndex;
    }

    function removeCurrent() {
        const row = list.currentIndex;
        editedRow = -1;
        model.removeEntryAtIndex(row);
        list.stayAt(row);
    }

    spacing: VelmoStyle.marginNormal
    // The list itself gets the keyboard back, and not the row.
    onEditedRowChanged: if (editedRow < 0) list.view.focus = false

    VelmoListView {
        id: list

        Layout.fillWidth: true
        Layout.preferredHeight: 11 * VelmoStyle.rowHeight + 2 * frameWidth
        onActivated: table.editedRow = index
        onSelected: table.editedRow = -1
        Keys.onDeletePressed: table.removeCurrent()
        Keys.onPressed: if (event.key === Qt.Key_F2) table.editedRow = currentIndex

        delegate: VelmoListRow {
            id: row

            readonly property var entry: model

            VelmoLine {
                x: VelmoStyle.marginNormal
                width: lock.x - x
                anchors.verticalCenter: parent.verticalCenter
                styleType: "Normal"
                color: row.entry.permanently && !row.selected ? table.permanentColor : VelmoStyle.ivory
                text: row.entry.name || ""
            }

            Image {
                id: lock

                x: parent.width - width - VelmoStyle.marginNormal
                anchors.verticalCenter: parent.verticalCenter
                source: "qrc:/images/chat/permanent.png"
                visible: row.entry.permanently === true
            }

            Loader {
                z: 2
                anchors.fill: parent
                // A row that is being removed has the index -1.
                active: index >= 0 && table.editedRow === index
                onLoaded: item.begin()

                sourceComponent: VelmoTextField {
                    property string oldName

                    function begin() {
                        text = oldName = row.entry.name;
                        selectAll();
                        forceActiveFocus();
                    }

                    maximumLength: VelmoStyle.maximumCharacterNameLength
                    // At once, since a click on a button leaves the keyboard here.
                    onTextEdited: row.entry.name = text.trim()
                    onActiveFocusChanged: if (!activeFocus && table.editedRow === index) table.editedRow = -1
                    Keys.onReturnPressed: table.editedRow = -1
                    Keys.onEnterPressed: table.editedRow = -1
                    Keys.onEscapePressed: {
                        row.entry.name = oldName;
                        table.editedRow = -1;
                    }
                }
            }
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginNormal

        VelmoCheckBox {
            id: permanent

            objectName: "permanently"
            Layout.fillWidth: true
            enabled: table.currentEntry !== null
            checked: table.currentEntry !== null && table.currentEntry.permanently === true
            onToggled: table.currentEntry.permanently = checked
        }

        VelmoButton {
            objectName: "addName"
            text: qsTrId("add")
            onClicked: table.addName()
        }

        VelmoButton {
            countsQuickClicks: true
            text: qsTrId("delete")
            enabled: list.currentItem !== null
            onClicked: table.removeCurrent()
        }
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What keys can do, with the two keys of each. The arrow keys lead from key to key, Return records a new one and Delete
/// takes it away, with all that the player has added for it.
VelmoTableView {
    id: table

    property QtObject hotkeys
    property int keyColumn: 0
    property Component keyCell: Component {
        OptionsKey {
            readonly property int keyNumber: column.role === "secondKey" ? 1 : 0

            keyText: value
            showsFocus: selected && table.keyColumn === keyNumber && table.activeFocus
            onClicked: table.edit(row, keyNumber)
            onRemoved: table.hotkeys.removeKey(row, keyNumber)
        }
    }

    function edit(row, column) {
        select(row);
        keyColumn = column;
        hotkeys.editKey(row, column);
    }

    objectName: "hotkeyTable"
    model: hotkeys.rows
    headingRole: "heading"
    searchRole: "text"
    rowHeight: 22
    onActivated: hotkeys.editAction(index)

    Keys.onReturnPressed: currentIndex >= 0 ? edit(currentIndex, keyColumn) : event.accepted = false
    Keys.onEnterPressed: currentIndex >= 0 ? edit(currentIndex, keyColumn) : event.accepted = false
    Keys.onLeftPressed: keyColumn = 0
    Keys.onRightPressed: keyColumn = 1
    Keys.onDeletePressed: hotkeys.removeAction(currentIndex) || hotkeys.removeKey(currentIndex, keyColumn)

    VelmoTableColumn { title: qsTrId("options_action"); role: "text"; stretches: true; sortable: false }
    VelmoTableColumn { title: qsTrId("options_key"); role: "firstKey"; width: 112; sortable: false; delegate: keyCell }

    VelmoTableColumn {
        title: qsTrId("options_second_key")
        role: "secondKey"
        width: 112
        sortable: false
        delegate: keyCell
    }
}

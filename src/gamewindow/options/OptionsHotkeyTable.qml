import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What keys can do, with the two keys of each. The arrow keys lead from key to key, Return records a new one and then
/// accepts the dialog. Delete takes a key away, or all of what the player has added. A double click or Space edits what
/// was added.
VelmoTableView {
    id: table

    property QtObject hotkeys
    property int keyColumn: 0
    /// At the place where the player still is.
    property bool hasRecorded: false
    readonly property Connections recorder: Connections {
        target: table.hotkeys
        function onKeyChosen() {
            table.hasRecorded = true;
        }
    }
    property Component keyCell: Component {
        OptionsKey {
            readonly property int keyNumber: column.role === "secondKey" ? 1 : 0

            keyText: value
            isIdle: keyNumber === 0 && record.isIdle
            showsFocus: selected && table.keyColumn === keyNumber && table.activeFocus
            onClicked: {
                table.choose(row, keyNumber);
                table.hotkeys.editKey(row, keyNumber);
            }
            onRemoved: {
                table.choose(row, keyNumber);
                table.hotkeys.removeKey(row, keyNumber);
            }
        }
    }

    function choose(row, column) {
        select(row);
        keyColumn = column;
        forceActiveFocus(Qt.MouseFocusReason);
    }

    function returnPressed(event) {
        event.accepted = currentIndex >= 0 && !hasRecorded;
        if (event.accepted)
            hotkeys.editKey(currentIndex, keyColumn);
    }

    objectName: "hotkeyTable"
    model: hotkeys.rows
    headingRole: "heading"
    searchRole: "text"
    rowHeight: VelmoStyle.controlHeight
    onCurrentIndexChanged: hasRecorded = false
    onKeyColumnChanged: hasRecorded = false
    onActivated: hotkeys.editAction(index)

    Keys.onReturnPressed: returnPressed(event)
    Keys.onEnterPressed: returnPressed(event)
    Keys.onSpacePressed: hotkeys.editAction(currentIndex)
    Keys.onLeftPressed: keyColumn = 0
    Keys.onRightPressed: keyColumn = 1
    Keys.onDeletePressed: hotkeys.removeAction(currentIndex) || hotkeys.removeKey(currentIndex, keyColumn)

    VelmoTableColumn {
        title: qsTrId("options_action")
        role: "text"
        stretches: true
        delegate: Item {
            VelmoLine {
                id: action

                x: VelmoStyle.marginNormal
                width: Math.min(Math.ceil(implicitWidth), parent.width - x - fixedKey.width)
                height: parent.height
                verticalAlignment: Text.AlignVCenter
                styleType: "Normal"
                text: value
            }

            VelmoText {
                id: fixedKey

                anchors.left: action.right
                height: parent.height
                leftPadding: VelmoStyle.marginNormal
                verticalAlignment: Text.AlignVCenter
                styleType: selected ? "Normal" : "Hint"
                text: record.fixedKey
            }
        }
    }

    VelmoTableColumn { title: qsTrId("options_key"); role: "firstKey"; width: 112; delegate: keyCell }

    VelmoTableColumn {
        title: qsTrId("options_second_key")
        role: "secondKey"
        width: 112
        delegate: keyCell
    }
}

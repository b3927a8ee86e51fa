import QtQuick 2.15

/// A row of a VelmoListView or of a table. Takes a text, or any content of its own, which lies over the row's ground.
MouseArea {
    id: row

    property string text
    /// Off in a row that shows its text by itself.
    property bool textVisible: true
    /// It stands above the rows that follow, and can't be chosen.
    property bool heading: list !== null && list.headingRole !== ""
                           && Boolean((model.modelData !== undefined ? model.modelData : model)[list.headingRole])
    property bool selected: list !== null && list.currentIndex === index && !heading
    readonly property VelmoListView list: ListView.view ? ListView.view.list : null
    property bool lit: containsMouse && !heading
    property bool showsFocus: selected && list !== null && list.activeFocus

    width: ListView.view ? ListView.view.width : implicitWidth
    implicitHeight: heading ? VelmoStyle.headingRowHeight : VelmoStyle.rowHeight
    height: implicitHeight
    // A row that appears under the mouse would note that by itself, and stay lit if it moves away at once.
    hoverEnabled: visible
    acceptedButtons: Qt.LeftButton | Qt.RightButton

    // The window looks for what lies under the mouse before the view places its rows, and again only when something is
    // drawn anew.
    onYChanged: {
        if (containsMouse)
            Qt.callLater(ground.update);
    }
    onPressed: {
        if (list.takesKeyboard)
            list.forceActiveFocus(Qt.MouseFocusReason);
        if (!heading)
            list.select(index);
    }
    onClicked: {
        if (mouse.button === Qt.RightButton)
            list.contextMenuRequested(index);
    }
    onDoubleClicked: {
        if (mouse.button === Qt.LeftButton && !heading && !list.opensByClick)
            list.activated(index);
    }

    Rectangle {
        id: ground

        anchors.fill: parent
        color: row.heading ? VelmoStyle.tableHead
             : row.selected ? VelmoStyle.select : row.lit ? VelmoStyle.rowHover : VelmoStyle.wellAlt
        visible: row.heading || row.selected || row.lit || (row.list !== null && row.list.striped && index % 2 === 1)
    }

    // Tables have many rows, and few of them need any of these two.
    Loader {
        x: VelmoStyle.marginNormal
        width: row.width - 2 * x
        height: row.height
        active: row.textVisible && row.text !== ""
        sourceComponent: VelmoLine {
            verticalAlignment: Text.AlignVCenter
            styleType: row.heading ? "Section" : "Normal"
            color: !row.enabled ? VelmoStyle.ash : row.lit && !row.selected ? VelmoStyle.strong : look.color
            text: row.text
        }
    }

    Loader {
        z: 1
        anchors.fill: parent
        active: row.showsFocus
        sourceComponent: VelmoFocusRing {
            square: true
            visible: true
        }
    }
}

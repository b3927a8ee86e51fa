import QtQuick 2.15

/// A row of a VelmoListView or of a table. Takes a text, or any content of its own: that lies over the row's ground
/// and leaves the mouse to it.
MouseArea {
    id: row

    property string text
    property bool selected: ListView.isCurrentItem
    readonly property VelmoListView list: ListView.view ? ListView.view.list : null
    property bool lit: containsMouse
    property bool showsFocus: selected && list !== null && list.activeFocus

    width: ListView.view ? ListView.view.width : implicitWidth
    implicitHeight: VelmoStyle.rowHeight
    height: implicitHeight
    hoverEnabled: true
    acceptedButtons: Qt.LeftButton | Qt.RightButton

    onPressed: {
        if (list.takesKeyboard)
            list.forceActiveFocus(Qt.MouseFocusReason);
        list.select(index);
    }
    onClicked: {
        if (mouse.button === Qt.RightButton)
            list.contextMenuRequested(index);
    }
    onDoubleClicked: {
        if (mouse.button === Qt.LeftButton)
            list.activated(index);
    }

    Rectangle {
        anchors.fill: parent
        color: row.selected ? VelmoStyle.select : row.lit ? VelmoStyle.rowHover : VelmoStyle.wellAlt
        visible: row.selected || row.lit || (row.list !== null && row.list.striped && index % 2 === 1)
    }

    VelmoText {
        x: VelmoStyle.marginNormal
        width: row.width - 2 * x
        height: row.height
        verticalAlignment: Text.AlignVCenter
        styleType: "Normal"
        color: !row.enabled ? VelmoStyle.ash : row.lit && !row.selected ? VelmoStyle.strong : VelmoStyle.ivory
        elide: Text.ElideRight
        text: row.text

        VelmoTooltip { elided: parent }
    }

    VelmoFocusRing {
        z: 1
        square: true
        visible: row.showsFocus
    }
}

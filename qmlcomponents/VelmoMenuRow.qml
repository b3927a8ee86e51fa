import QtQuick 2.15

/// An entry of a menu.
MouseArea {
    id: row

    property string text
    /// The key that does the same, or any other hint at the right.
    property string shortcutText
    property bool checkable: false
    property bool checked: false
    property bool current: containsMouse

    implicitWidth: 23 + caption.implicitWidth + (shortcutText === "" ? 8 : 24 + shortcut.implicitWidth + 8)
    implicitHeight: VelmoStyle.menuRowHeight
    hoverEnabled: true

    Rectangle {
        anchors.fill: parent
        color: VelmoStyle.select
        visible: row.current && row.enabled

        Rectangle {
            width: parent.width
            height: 1
            color: VelmoStyle.bronze
        }
    }

    Image {
        x: 5
        y: 3
        source: row.checkable ? "qrc:/images/ui/check" + (row.checked ? "-on" : "") + ".png" : ""
        smooth: false
    }

    VelmoText {
        id: caption

        x: 23
        height: row.height
        verticalAlignment: Text.AlignVCenter
        styleType: "Normal"
        color: !row.enabled ? VelmoStyle.ash : row.current ? VelmoStyle.strong : VelmoStyle.ivory
        text: row.text
    }

    VelmoText {
        id: shortcut

        anchors.right: parent.right
        anchors.rightMargin: 8
        height: row.height
        verticalAlignment: Text.AlignVCenter
        styleType: "Hint"
        color: row.current ? VelmoStyle.ivory : VelmoStyle.ash
        text: row.shortcutText
    }
}

import QtQuick 2.15

/// The head of a column, in a table or in the calendar of events.
VelmoAbstractButton {
    id: header

    property int alignment: Text.AlignLeft
    property bool sortable: true
    property bool sorted: false
    property int sortOrder: Qt.AscendingOrder
    property string tooltipText
    property bool lit: hovered && sortable
    property bool showsFocus: activeFocus

    implicitHeight: VelmoStyle.rowHeight
    focusPolicy: sortable ? Qt.TabFocus : Qt.NoFocus

    background: VelmoFrame {
        name: header.lit ? "header-hover" : "header"
    }

    VelmoText {
        id: title

        x: VelmoStyle.marginNormal
        width: header.width - 2 * x - (header.sorted ? arrow.width + 3 : 0)
        height: header.height
        horizontalAlignment: header.alignment
        verticalAlignment: Text.AlignVCenter
        color: header.sorted ? VelmoStyle.bronzeLight : VelmoStyle.sand
        elide: Text.ElideRight
        text: header.text
    }

    VelmoArrow {
        id: arrow

        x: header.width - width - VelmoStyle.marginNormal
        y: Math.floor((header.height - height) / 2)
        visible: header.sorted
        direction: header.sortOrder === Qt.AscendingOrder ? "up" : "down"
        lit: true
    }

    VelmoFocusRing {
        square: true
        visible: header.showsFocus
    }

    VelmoTooltip {
        text: header.tooltipText
        elided: title
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Up to nine creatures to choose from, three in a row. Takes delegates of cellWidth x cellHeight.
PreyChoice {
    id: chooser

    property alias model: grid.model
    property alias delegate: grid.delegate
    readonly property int cellWidth: grid.cellWidth - grid.distance
    readonly property int cellHeight: grid.cellHeight - grid.distance

    area: grid

    VelmoGridView {
        id: grid

        readonly property int distance: VelmoStyle.containerSlotsMargin

        objectName: "raceGrid"
        anchors.fill: parent
        // A scroll bar, which nine creatures don't need, would not take the place of any.
        anchors.rightMargin: -VelmoStyle.scrollBarWidth - VelmoStyle.marginNarrow - distance
        frame: ""
        padding: 0
        barWhenNeeded: true
        cellWidth: Math.floor((chooser.width + distance) / 3)
        cellHeight: Math.floor((height + distance) / 3)
        // It would go around that place as well.
        showsFocus: false
        // Another list has other creatures.
        onModelChanged: currentIndex = -1
    }

    VelmoFocusRing {
        anchors.rightMargin: parent.width - 3 * grid.cellWidth + grid.distance
        anchors.bottomMargin: parent.height - 3 * grid.cellHeight + grid.distance
        square: true
        visible: grid.activeFocus && grid.currentIndex < 0
    }
}

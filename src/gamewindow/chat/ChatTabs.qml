import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The tabs of the chat. They can be dragged into another order, or onto the drop target. When they don't fit, arrows
/// scroll them, and tell of news in those that are out of sight.
Item {
    id: bar

    property QtObject tabModel
    property Item dropTarget
    /// -1 while no tab is dragged.
    property int draggedRow: -1
    property point dragPoint
    readonly property bool isOverDropTarget: draggedRow >= 0 && dropTarget.contains(mapToItem(dropTarget, dragPoint.x, dragPoint.y))

    readonly property bool overflows: row.width > width
    readonly property int currentRow: tabModel ? tabModel.currentRowId : -1
    property int hiddenLeft: 0
    property int hiddenRight: 0

    signal droppedOnTarget(int row)

    function fitsFrom(first, last) {
        return tabs.itemAt(last).x + tabs.itemAt(last).width - tabs.itemAt(first).x <= viewport.width;
    }

    /// Goes no further than the last tab needs.
    function scrollTo(wanted) {
        if (tabs.count === 0)
            return;
        row.forceLayout();
        let first = Math.max(0, Math.min(wanted, tabs.count - 1));
        while (first > 0 && fitsFrom(first - 1, tabs.count - 1))
            --first;
        let last = first;
        while (last + 1 < tabs.count && fitsFrom(first, last + 1))
            ++last;

        row.x = -tabs.itemAt(first).x;
        hiddenLeft = first;
        hiddenRight = tabs.count - 1 - last;
        tabModel.setNumberOfHiddenTabs(hiddenLeft, hiddenRight);
    }

    function showCurrent() {
        row.forceLayout();
        let first = currentRow < 0 ? hiddenLeft : Math.min(hiddenLeft, currentRow);
        while (first < currentRow && !fitsFrom(first, currentRow))
            ++first;
        scrollTo(first);
    }

    function drop() {
        const source = draggedRow;
        const toTarget = isOverDropTarget;
        draggedRow = -1;
        if (toTarget) {
            droppedOnTarget(source);
        } else if (Math.abs(dragPoint.y - height / 2) < 2 * height) {
            const x = Math.max(0, Math.min(mapToItem(row, dragPoint.x, 0).x, row.width - 1));
            tabModel.moveTab(source, row.childAt(x, 1).row);
        }
    }

    component Arrow: VelmoButton {
        property string direction
        property int news

        width: 16
        height: 20
        visible: bar.overflows
        focusPolicy: Qt.NoFocus
        autoRepeat: true

        VelmoArrow {
            anchors.centerIn: parent
            direction: parent.direction
            lit: parent.lit
        }

        Rectangle {
            x: 2
            y: 2
            width: parent.width - 4
            height: 2
            color: parent.news === ChatTabHighlight.Flashing ? VelmoStyle.focus : VelmoStyle.marked
            visible: parent.news !== ChatTabHighlight.Normal
        }
    }

    implicitHeight: VelmoStyle.tabHeight
    onCurrentRowChanged: Qt.callLater(showCurrent)

    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        onClicked: bar.tabModel.onChannelTabClicked(-1, mouse.button, mouse.modifiers)
        onWheel: bar.scrollTo(bar.hiddenLeft - notches.take(wheel))

        VelmoWheelNotches {
            id: notches
        }
    }

    Item {
        id: viewport

        x: bar.overflows ? leftArrow.width + VelmoStyle.marginNarrow : 0
        width: bar.width - 2 * x
        height: bar.height + 1
        clip: bar.overflows
        onWidthChanged: Qt.callLater(bar.showCurrent)

        Row {
            id: row

            spacing: -1
            onWidthChanged: Qt.callLater(bar.showCurrent)

            Repeater {
                id: tabs

                model: bar.tabModel

                VelmoTab {
                    readonly property int row: index

                    objectName: "chatTab " + text
                    text: model.channelName
                    autoExclusive: false
                    checked: model.tabHighlight === ChatTabHighlight.Current
                    hasNews: hasFreshNews || model.tabHighlight === ChatTabHighlight.Marked
                    hasFreshNews: model.tabHighlight === ChatTabHighlight.Flashing
                    lit: handle.containsMouse
                    focusPolicy: Qt.NoFocus

                    // The tab becomes the current one when it is let go, so that it can be dragged beside the current one.
                    MouseArea {
                        id: handle

                        property point pressPoint

                        anchors.fill: parent
                        acceptedButtons: Qt.LeftButton | Qt.RightButton
                        hoverEnabled: true
                        onPressed: {
                            // Another button gives the drag up.
                            bar.draggedRow = -1;
                            pressPoint = Qt.point(mouse.x, mouse.y);
                        }
                        onPositionChanged: {
                            if (pressedButtons !== Qt.LeftButton)
                                return;
                            bar.dragPoint = mapToItem(bar, mouse.x, mouse.y);
                            if (Math.hypot(mouse.x - pressPoint.x, mouse.y - pressPoint.y) > 2 * VelmoStyle.dragThreshold)
                                bar.draggedRow = index;
                        }
                        onCanceled: bar.draggedRow = -1
                        onReleased: {
                            if (bar.draggedRow >= 0 && !containsMouse) {
                                bar.drop();
                                return;
                            }
                            bar.draggedRow = -1;
                            if (pressed || !contains(Qt.point(mouse.x, mouse.y)))
                                return;
                            // Its menu leaves the player where he may be writing.
                            if (mouse.button === Qt.LeftButton)
                                bar.tabModel.onMakeChannelWithRowIdCurrent(index);
                            bar.tabModel.onChannelTabClicked(index, mouse.button, mouse.modifiers);
                        }
                        Component.onDestruction: bar.draggedRow = -1
                    }
                }
            }
        }
    }

    Arrow {
        id: leftArrow

        direction: "left"
        news: bar.tabModel ? bar.tabModel.leftButtonHighlight : ChatTabHighlight.Normal
        enabled: bar.hiddenLeft > 0
        onClicked: bar.scrollTo(bar.hiddenLeft - 1)
    }

    Arrow {
        anchors.right: parent.right
        direction: "right"
        news: bar.tabModel ? bar.tabModel.rightButtonHighlight : ChatTabHighlight.Normal
        enabled: bar.hiddenRight > 0
        onClicked: bar.scrollTo(bar.hiddenLeft + 1)
    }

    Loader {
        x: Math.round(bar.dragPoint.x - width / 2)
        y: Math.round(bar.dragPoint.y - height / 2)
        active: bar.draggedRow >= 0
        enabled: false
        opacity: 0.8
        sourceComponent: VelmoTab {
            text: bar.draggedRow >= 0 ? tabs.itemAt(bar.draggedRow).text : ""
            lit: true
        }
    }
}

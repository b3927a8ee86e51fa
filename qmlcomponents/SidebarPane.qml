import QtQuick 2.15

/// Stacks the widgets or panels of a sidebar by their identifiers. The player carries them to another place by mouse,
/// also into a pane of another sidebar that accepts them. Where there is too little room, the high ones show less of
/// their content, and then the lowest in the stack; what still doesn't fit is reached with the wheel, or with an arrow
/// at the edge that hides it.
Item {
    id: pane

    /// Tells widgets from panels.
    property string dragKey
    property bool acceptsOthers: false
    readonly property int remainingHeight: Math.max(0, height - stackHeight)

    // Height of everything in it, and where a dragged item would leave the others apart.
    property int stackHeight: 0
    property int gapIndex: -1
    property int draggedHeight: 0
    property int scrolled: 0
    /// The mouse is somewhere in the sidebar.
    property bool isUnderMouse: false
    /// The part that keeps its place until the mouse has left the sidebar, and what it has opened, which waits as long to
    /// be seen.
    property Item keeper: null
    property Item newcomer: null
    /// Was opened or made higher last: the others give way to it.
    property Item favoured: null
    readonly property int modestHeight: 150

    /// An item of another pane was dropped here, above the one with this index.
    signal dropped(Item item, int index)

    component ScrollButton: VelmoButton {
        property int step

        z: 1
        width: pane.width
        height: VelmoStyle.scrollBarWidth
        focusPolicy: Qt.NoFocus
        imageSource: step < 0 ? "qrc:/images/ui/arrow-up.png" : "qrc:/images/ui/arrow-down.png"
        tooltipText: qsTrId("sidebar_scroll_tooltip")
        onClicked: pane.scrollBy(step * pane.height / 2)
    }

    function items() {
        return Array.from(children).filter(child => child.identifier !== undefined && child.visible)
                                   .sort((a, b) => a.identifier - b.identifier);
    }

    /// What a part keeps as long as others have more.
    function modestHeightOf(item) {
        return Math.min(item.wantedHeight, Math.max(item.leastHeight, modestHeight));
    }

    /// How much higher a part can become before the others show less than that.
    function roomFor(part) {
        return items().reduce((room, item) => room - (item === part ? item.height : modestHeightOf(item)), height);
    }

    function arrange() {
        const stack = items();
        const gapHeight = gapIndex < 0 ? 0 : draggedHeight;
        // Nothing moves a part that keeps its place, so those above it keep their heights.
        const kept = stack.indexOf(keeper);
        if (kept >= 0)
            keeper.height = Math.max(keeper.leastHeight, Math.min(keeper.height, keeper.wantedHeight));
        const movable = stack.slice(kept + 1);
        let excess = stack.slice(0, kept + 1).reduce((sum, item) => sum + item.height, gapHeight)
            + movable.reduce((sum, item) => sum + item.wantedHeight, 0) - height;
        const heights = movable.map(item => item.wantedHeight);
        const modest = item => item === favoured ? item.wantedHeight : modestHeightOf(item);
        for (const least of [modest, item => item.leastHeight]) {
            for (let i = movable.length - 1; i >= 0; --i) {
                const cut = Math.max(0, Math.min(excess, heights[i] - least(movable[i])));
                heights[i] -= cut;
                excess -= cut;
            }
        }
        movable.forEach((item, i) => item.height = heights[i]);
        if (kept < 0)
            scrolled = Math.max(0, Math.min(scrolled, excess));

        let y = -scrolled;
        stack.forEach((item, index) => {
            if (index === gapIndex)
                y += gapHeight;
            item.x = 0;
            item.y = y;
            y += item.height;
        });
        stackHeight = y + scrolled + (gapIndex === stack.length ? gapHeight : 0);
    }

    function scrollBy(distance) {
        scrolled = Math.max(0, Math.min(scrolled + distance, stackHeight - height));
        arrange();
    }

    /// The others give way to what becomes higher.
    function favour(item) {
        keeper = null;
        favoured = item;
    }

    function reveal(item) {
        newcomer = favoured = item;
        if (keeper === null || !keeper.keepsPlace)
            revealNewcomer();
    }

    function revealNewcomer() {
        keeper = null;
        arrange();
        if (newcomer !== null && newcomer.parent === pane)
            scrollBy(Math.max(0, newcomer.y + newcomer.height - height));
        newcomer = null;
    }

    /// The place at which an item would be dropped, at this height of the sidebar.
    function indexAt(sidebarY) {
        const y = Math.max(0, sidebarY - pane.y);
        const below = items().findIndex(item => y < item.y + item.height / 2);
        return below < 0 ? items().length : below;
    }

    /// Exchanges the identifiers, so that the order of the others stays.
    function moveTo(item, index) {
        const before = items();
        const after = before.filter(other => other !== item);
        after.splice(index, 0, item);
        const identifiers = before.map(other => other.identifier);
        after.forEach((other, place) => other.identifier = identifiers[place]);
        arrange();
        if (after.indexOf(item) !== before.indexOf(item))
            item.positionInSidebarChanged();
    }

    clip: true
    onHeightChanged: arrange()
    onChildrenChanged: arrange()
    onGapIndexChanged: arrange()
    onIsUnderMouseChanged: {
        if (!isUnderMouse)
            revealNewcomer();
    }

    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.NoButton
        onWheel: pane.scrollBy(-wheel.angleDelta.y / 4)
    }

    ScrollButton {
        objectName: "scrollUp"
        step: -1
        visible: pane.scrolled > 0
    }

    ScrollButton {
        objectName: "scrollDown"
        anchors.bottom: parent.bottom
        step: 1
        visible: pane.stackHeight - pane.scrolled > pane.height && pane.gapIndex < 0
    }

    // What is let go above or below the pane becomes its first or its last.
    DropArea {
        parent: pane.parent
        anchors.fill: parent
        z: -1
        keys: [pane.dragKey]
        onEntered: {
            drag.accepted = drag.source.homePane === pane || pane.acceptsOthers;
            pane.draggedHeight = drag.source.height;
            if (drag.accepted)
                pane.gapIndex = pane.indexAt(drag.y);
        }
        onPositionChanged: pane.gapIndex = pane.indexAt(drag.y)
        onExited: pane.gapIndex = -1
        onDropped: {
            const item = drop.source;
            const index = pane.indexAt(drop.y);
            pane.gapIndex = -1;
            // By then the item has returned to the pane that it comes from.
            Qt.callLater(() => item.parent === pane ? pane.moveTo(item, index) : pane.dropped(item, index));
        }
    }
}

import QtQuick 2.15

/// Stacks the widgets or panels of a sidebar by their identifiers. The player carries them to another place by mouse,
/// also into a pane of another sidebar that accepts them. Where there is too little room, the highest show less of
/// their content; what still doesn't fit is reached with the wheel, or with an arrow at the edge that hides it.
Item {
    id: pane

    /// Tells widgets from panels.
    property string dragKey
    property bool acceptsOthers: false
    readonly property int remainingHeight: Math.max(0, height - stackHeight)
    /// Set by arrange(): bound to stackHeight it would be a loop, for the height of the pane can depend on it.
    property bool isEmpty: true

    // Height of everything in it, and where a dragged item would leave the others apart.
    property int stackHeight: 0
    property int gapIndex: -1
    property int draggedHeight: 0
    property int scrolled: 0
    /// The mouse is somewhere in the sidebar.
    property bool isUnderMouse: false
    /// The part that keeps its place while others change their heights, at most until the mouse leaves the sidebar.
    property Item keeper: null
    /// Of what stood above the keeper.
    property int keptHeight: 0

    /// An item of another pane was dropped here, to become the one with this index.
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

    function heightAt(part, level) {
        return Math.max(part.leastHeight, Math.min(part.wantedHeight, level));
    }

    function heightOf(parts) {
        return parts.reduce((sum, part) => sum + part.height, 0);
    }

    /// Cuts what is higher than the others can afford.
    function share(parts, room) {
        const heightOfAll = level => parts.reduce((sum, part) => sum + heightAt(part, level), 0);
        let level = 0;
        for (let above = Math.max(0, room) + 1; above - level > 1;) {
            const middle = Math.floor((level + above) / 2);
            if (heightOfAll(middle) <= room)
                level = middle;
            else
                above = middle;
        }
        let rest = room - heightOfAll(level);
        parts.forEach(part => {
            const height = heightAt(part, level);
            const more = rest > 0 ? heightAt(part, level + 1) - height : 0;
            rest -= more;
            part.height = height + more;
        });
    }

    function arrange() {
        const stack = items();
        const gapHeight = gapIndex < 0 ? 0 : draggedHeight;
        const kept = stack.indexOf(keeper);
        const above = stack.slice(0, Math.max(0, kept));
        const below = stack.slice(kept + 1);
        let room = height - gapHeight;
        if (kept >= 0) {
            share(above, keptHeight);
            const pushed = heightOf(above) - keptHeight;
            keptHeight += pushed;
            scrolled = Math.max(0, scrolled + pushed);
            room -= keptHeight;
            keeper.height = heightAt(keeper, room - below.reduce((sum, part) => sum + part.leastHeight, 0));
            room -= keeper.height;
        }
        share(below, room);
        if (kept < 0)
            scrolled = Math.max(0, Math.min(scrolled, heightOf(stack) + gapHeight - height));

        let y = -scrolled;
        stack.forEach((item, index) => {
            if (index === gapIndex)
                y += gapHeight;
            item.x = 0;
            item.y = y;
            y += item.height;
        });
        stackHeight = y + scrolled + (gapIndex === stack.length ? gapHeight : 0);
        isEmpty = stackHeight === 0;
    }

    function scrollBy(distance) {
        scrolled = Math.max(0, Math.min(scrolled + distance, stackHeight - height));
        arrange();
    }

    function letKeeperGo() {
        keeper = null;
        arrange();
    }

    function isSeen(item) {
        return item.y >= 0 && item.y + item.height <= height;
    }

    function reveal(item) {
        letKeeperGo();
        if (!isSeen(item))
            scrollBy(Math.min(item.y, Math.max(0, item.y + item.height - height)));
    }

    /// For when the player has made a part higher: the others don't ask for the room back.
    function acceptHeights() {
        items().forEach(item => item.acceptHeight());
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
    onHeightChanged: letKeeperGo()
    onChildrenChanged: arrange()
    onGapIndexChanged: arrange()
    onKeeperChanged: keptHeight = keeper !== null ? keeper.y + scrolled : 0
    onIsUnderMouseChanged: {
        if (!isUnderMouse)
            letKeeperGo();
    }

    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.NoButton
        onWheel: pane.scrollBy(-pixels.take(wheel))

        VelmoWheelNotches {
            id: pixels

            anglePerStep: 4
        }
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

    // Takes what is let go above or below the pane as well.
    DropArea {
        parent: pane.parent
        anchors.fill: parent
        z: -1
        keys: [pane.dragKey]
        onEntered: {
            drag.accepted = drag.source.homePane === pane || pane.acceptsOthers;
            pane.keeper = null;
            pane.draggedHeight = drag.source.height;
            if (drag.accepted)
                pane.gapIndex = pane.indexAt(drag.y);
        }
        onPositionChanged: pane.gapIndex = pane.indexAt(drag.y)
        onExited: pane.gapIndex = -1
        onDropped: {
            const item = drop.source;
            const index = pane.indexAt(drop.y);
            // By then the item has returned to the pane that it comes from. Until it fills the gap, that stays: with
            // neither of them, a pane that is scrolled far down would move up.
            Qt.callLater(() => {
                item.parent === pane ? pane.moveTo(item, index) : pane.dropped(item, index);
                pane.gapIndex = -1;
            });
        }
    }
}

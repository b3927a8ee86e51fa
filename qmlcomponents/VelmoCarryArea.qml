import QtQuick 2.15

/// A mouse area out of which the player drags an item of the interface, such as a button or a spell's icon. The item
/// follows the mouse all over carriedIn and comes back when it is dropped; it names its Drag.keys.
MouseArea {
    id: area

    property Item carried
    property Item carriedIn
    property bool mayCarry: true
    readonly property bool carrying: home !== null
    /// Since the last press. The click that ends a drag comes as any other, for the document to ignore.
    property bool hasCarried: false

    property Item home: null
    property point homePosition
    property point pressedAt

    function pickUp() {
        hasCarried = true;
        home = carried.parent;
        homePosition = Qt.point(carried.x, carried.y);
        carried.parent = carriedIn;
        carried.Drag.hotSpot = Qt.point(Math.ceil(carried.width / 2), Math.ceil(carried.height / 2));
    }

    function follow(mouse) {
        const place = mapToItem(carriedIn, mouse.x, mouse.y);
        carried.x = Math.round(place.x) - carried.Drag.hotSpot.x;
        carried.y = Math.round(place.y) - carried.Drag.hotSpot.y;
        carried.Drag.active = true;
    }

    function putBack() {
        if (!carrying)
            return;
        carried.Drag.active = false;
        carried.parent = home;
        carried.x = homePosition.x;
        carried.y = homePosition.y;
        home = null;
    }

    onPressed: {
        pressedAt = Qt.point(mouse.x, mouse.y);
        hasCarried = carrying;
    }
    onPositionChanged: {
        const pulls = (pressedButtons & Qt.LeftButton)
                   && Math.hypot(mouse.x - pressedAt.x, mouse.y - pressedAt.y) > VelmoStyle.dragThreshold;
        if (pulls && mayCarry && !hasCarried)
            pickUp();
        if (carrying)
            follow(mouse);
    }
    onReleased: {
        if (carrying && mouse.button === Qt.LeftButton)
            carried.Drag.drop();
        putBack();
    }
    onCanceled: putBack()
    // A drop area that is never left takes nothing any more.
    Component.onDestruction: putBack()
}

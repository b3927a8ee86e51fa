import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A creature of the bestiary in the middle of the item, by the number of its race. An unknown one shows nothing.
AppearanceInstanceRenderer {
    property int raceID: 0
    property bool moving: false

    function showRace() {
        const creature = raceID !== 0 ? createAppearanceInstanceByRaceID(raceID) : null;
        if (creature !== null && "moving" in creature)
            creature.moving = moving;
        appearanceInstances = creature !== null ? [creature] : [];
    }

    // What it draws.
    width: Math.max(completeBoundingRect.width, completeBoundingRect.height) * scaleFactor
    height: width
    center: true
    animated: visible
    onRaceIDChanged: showRace()
    // Only now there are appearances.
    Component.onCompleted: showRace()
}

import QtQuick 2.15

/// Counts the turns of the wheel for what moves in whole steps. A touchpad sends many small fractions of a notch.
QtObject {
    /// A notch has 120.
    property int anglePerStep: 120
    property int angle: 0

    /// The steps that this event completes: above 0 away from the player.
    function take(wheel) {
        angle += wheel.angleDelta.y;
        const steps = Math.trunc(angle / anglePerStep);
        angle -= steps * anglePerStep;
        return steps;
    }
}

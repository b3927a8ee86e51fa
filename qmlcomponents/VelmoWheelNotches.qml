import QtQuick 2.15

/// Counts the turns of the wheel for what moves in whole steps. A touchpad sends many small fractions of a notch.
QtObject {
    property int anglePerNotch: 120
    property int angle: 0

    /// The notches that this event completes: above 0 away from the player.
    function take(wheel) {
        angle += wheel.angleDelta.y;
        const notches = Math.trunc(angle / anglePerNotch);
        angle -= notches * anglePerNotch;
        return notches;
    }
}

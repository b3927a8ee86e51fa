import QtQuick 2.15

/// Health at the left of the player's character, mana and its shield at the right, as arcs that empty from the top.
Item {
    id: arcs

    property bool hitpoinsHudVisible
    property real fillRateHitpoints
    property color hitpointsBaseColor
    property bool manaHudVisible
    property real fillRateMana
    property color manaBaseColor
    property bool manaShieldVisible
    property real fillRateManaShield
    property color manaShieldBaseColor

    /// Painted at the size at which it is seen, so that it stays sharp at every scale.
    component Arc: Canvas {
        property real filled
        property color color
        /// -1 left, 1 right.
        property int side: 1
        property real radius: 40
        property real thickness: 4
        readonly property real halfAngle: 0.7

        function stroke(context, part, lineWidth, style) {
            context.beginPath();
            context.arc(0, 0, radius, halfAngle, halfAngle * (1 - 2 * part), true);
            context.lineWidth = lineWidth;
            context.strokeStyle = style;
            context.stroke();
        }

        anchors.centerIn: parent
        width: Math.round(arcs.width * arcs.scale)
        height: Math.round(arcs.height * arcs.scale)
        scale: 1 / arcs.scale
        opacity: 0.8
        onFilledChanged: requestPaint()
        onColorChanged: requestPaint()
        onPaint: {
            // Neither const nor let: Qt compiles an inline component twice, and takes their names for declared already.
            var context = getContext("2d");
            context.reset();
            context.translate(width / 2, height / 2);
            context.scale(side * arcs.scale, arcs.scale);
            context.lineCap = "round";
            stroke(context, 1, thickness + 1.5, "#A0000000");
            if (filled > 0)
                stroke(context, filled, thickness, color);
        }
    }

    width: 100
    height: 68

    Arc {
        side: -1
        visible: arcs.hitpoinsHudVisible
        filled: arcs.fillRateHitpoints
        color: arcs.hitpointsBaseColor
    }

    Arc {
        visible: arcs.manaHudVisible
        filled: arcs.fillRateMana
        color: arcs.manaBaseColor
    }

    Arc {
        radius: 45
        thickness: 2
        visible: arcs.manaHudVisible && arcs.manaShieldVisible
        filled: arcs.fillRateManaShield
        color: arcs.manaShieldBaseColor
    }
}

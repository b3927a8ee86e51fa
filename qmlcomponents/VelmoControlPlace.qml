import QtQuick 2.15

/// The place of a control that may rest. Takes the control, fills itself with it and says in a tooltip why it rests:
///
///     VelmoControlPlace {
///         restingText: "You have too little gold."
///         VelmoButton { text: "Buy"; enabled: controller.canBuy; onClicked: controller.buy() }
///     }
Item {
    id: place

    property string restingText
    default property Item control

    implicitWidth: control.implicitWidth
    implicitHeight: control.implicitHeight
    onControlChanged: {
        control.parent = place;
        control.anchors.fill = place;
    }

    // A disabled control has none of its own, and lets the mouse through.
    VelmoTooltip { text: place.control.enabled ? "" : place.restingText }
}

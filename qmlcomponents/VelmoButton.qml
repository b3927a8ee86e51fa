import QtQuick 2.15

/// A button with a text, a sign or both. It works by mouse, Space and Return and keeps the
/// keyboard where it was when it is clicked, so that the chat can be typed on.
///
/// One picture is enough for a sign: the states derive from it. Separate pictures for them go into
/// imageSourceUp, imageSourceDown and imageSourceDisabled.
VelmoAbstractButton {
    id: button

    /// "grey" and "verydarkgrey" are the ordinary button, "blue" marks what is for sale or premium.
    property string color: "grey"
    /// Return presses it when it stands among a dialog's buttons, where one at most is primary. Elsewhere it only looks
    /// so.
    property bool primary: false
    /// Esc presses it when it stands among a dialog's buttons.
    property bool cancels: false

    property url imageSource
    property url imageSourceUp
    property url imageSourceDown
    property url imageSourceDisabled
    property bool imageMirrored: false

    /// That of the text, as in VelmoText.
    property alias styleType: caption.styleType
    property string tooltipText
    property int minimumWidth: VelmoStyle.buttonMinWidth
    /// For buttons below each other, whose signs make a column.
    property bool leftAligned: false

    /// For buttons that show a state kept elsewhere: a click leaves the look to buttonShouldBeChecked.
    property bool useButtonShouldBeChecked: false
    property bool buttonShouldBeChecked: false

    /// Something waits for the player behind this button, such as a reward.
    property bool calls: false

    property bool lit: hovered
    property bool showsFocus: activeFocus
    readonly property bool showsChecked: useButtonShouldBeChecked ? buttonShouldBeChecked : checked

    /// The frame under "/images/ui/".
    property string face: {
        if (!enabled)
            return "button-disabled";
        if (showsChecked && !down)
            return "button-checked";
        return (color === "blue" ? "button-premium" : primary ? "button-primary" : "button")
            + (down ? "-down" : lit ? "-hover" : "");
    }

    function press() {
        if (checkable)
            toggle();
        clicked();
    }

    implicitWidth: text === "" ? VelmoStyle.controlHeight
                               : Math.max(minimumWidth, caption.x + Math.ceil(caption.implicitWidth) + 24)
    implicitHeight: VelmoStyle.controlHeight
    focusPolicy: Qt.TabFocus
    // Words are mostly meant once. Where each click is one more step of the same kind, the button says so.
    countsQuickClicks: text === ""

    // With Ctrl or another key held, Return means something else.
    Keys.onReturnPressed: event.modifiers === Qt.NoModifier ? press() : event.accepted = false
    Keys.onEnterPressed: event.modifiers & ~Qt.KeypadModifier ? event.accepted = false : press()

    background: VelmoFrame {
        name: button.face
        ring: 3
    }

    VelmoBreath {
        active: button.calls && button.enabled && !button.showsChecked
        sourceComponent: VelmoFrame {
            name: "button-primary"
            ring: 3
        }
    }

    Item {
        id: content

        width: caption.x + caption.width
        height: button.height
        x: (button.leftAligned ? VelmoStyle.marginNormal : Math.floor((button.width - width) / 2))
           + (button.down ? 1 : 0)
        y: button.down ? 1 : 0

        Image {
            id: sign

            readonly property string up: (button.imageSourceUp != "" ? button.imageSourceUp : button.imageSource)
            readonly property bool dimmed: !button.enabled && button.imageSourceDisabled == ""
            readonly property bool lit: button.enabled && !button.down && (button.lit || button.showsChecked)

            source: !button.enabled && !dimmed ? button.imageSourceDisabled
                  : button.down && button.imageSourceDown != "" ? button.imageSourceDown
                  : lit && up.startsWith("qrc:") ? up.replace("qrc:", "image://lit")
                  : up
            y: Math.floor((content.height - height) / 2)
            opacity: dimmed ? 0.4 : 1
            mirror: button.imageMirrored
            smooth: false
        }

        VelmoText {
            id: caption

            x: sign.width + (sign.width > 0 && text !== "" ? 5 : 0)
            y: Math.floor((content.height - height) / 2)
            width: Math.max(0, Math.min(Math.ceil(implicitWidth), button.width - 4 - x))
            elide: Text.ElideRight
            text: button.text
            color: !button.enabled ? VelmoStyle.ash
                 : button.showsChecked ? VelmoStyle.bronzeLight
                 : button.lit ? VelmoStyle.strong : VelmoStyle.ivory
            style: button.enabled ? Text.Raised : Text.Normal
            styleColor: VelmoStyle.captionShadow
        }
    }

    VelmoFocusRing {
        visible: button.showsFocus
    }

    VelmoTooltip {
        text: button.tooltipText
        elided: caption
    }
}

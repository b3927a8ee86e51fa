import QtQuick 2.15
import QtQuick.Window 2.15

/// The root of a dialog's document. Takes one item as content, which fills it and gives it its height, and its buttons
/// apart. Return presses the primary button, Esc the one that cancels:
///
///     VelmoDialog {
///         caption: "Stash"
///         buttons: [
///             VelmoButton { text: "Ok"; primary: true; onClicked: controller.accept() },
///             VelmoCancelButton { onClicked: controller.reject() }
///         ]
///         ColumnLayout { ... }
///     }
///
/// A document in which a key does something else has its own returnPressed() or cancelPressed().
FocusScope {
    id: dialog

    property QtObject controller
    property string caption
    property alias buttons: buttonRow.data
    /// What stands left of the buttons, such as the player's money.
    property alias footer: footerRow.data
    default property alias content: area.data

    readonly property Item itemWithKeyboard: Window.activeFocusItem
    /// The control that had the keyboard last.
    property Item lastControl: null
    property Item hiddenControl: null
    readonly property int margin: VelmoStyle.dialogFrame + VelmoStyle.marginWide
    readonly property bool hasFooter: buttonRow.children.length > 0 || footerRow.children.length > 0
    /// The line below the content and the buttons, each with its distance.
    readonly property int footerHeight: hasFooter ? 2 * VelmoStyle.marginWide + 1 + VelmoStyle.controlHeight : 0

    function allButtons() {
        return Array.from(buttonRow.children).map(item => item instanceof VelmoControlPlace ? item.control : item);
    }

    function buttonThat(property) {
        return allButtons().find(button => button[property] === true);
    }

    function returnPressed() {
        const button = buttonThat("primary");
        if (button && button.enabled)
            button.press();
    }

    function cancelPressed() {
        const button = buttonThat("cancels");
        if (button && button.enabled)
            button.press();
    }

    /// A control that is disabled or hidden leaves the keyboard to what it stands in, and gets it back later: a button
    /// that waits for the server, or the arrow to the last page. Null when the keyboard is anywhere else.
    function restingControl() {
        if (lastControl === null || (lastControl !== hiddenControl && (!lastControl.focus || lastControl.enabled)))
            return null;
        let around = lastControl.parent;
        while (around !== null && around !== itemWithKeyboard)
            around = around.parent;
        return around === null ? null : lastControl;
    }

    /// Who presses a button twice means that button both times, also when it rests after the first.
    function pressPrimary() {
        if (!(restingControl() instanceof VelmoButton))
            returnPressed();
    }

    /// Only when no control has used the key.
    function moveOn(forward) {
        const next = (restingControl() || itemWithKeyboard).nextItemInFocusChain(forward);
        next.forceActiveFocus(forward ? Qt.TabFocusReason : Qt.BacktabFocusReason);
    }

    function stepFromButton(forward, event) {
        const steps = itemWithKeyboard instanceof VelmoButton && !event.isAutoRepeat;
        if (steps)
            moveOn(forward);
        return steps;
    }

    function holdsFocus(item) {
        return Array.from(item.children).some(
            child => child.focus || (!(child instanceof FocusScope) && holdsFocus(child)));
    }

    /// Where nothing in the dialog wants the keyboard, the primary button gets it.
    function takeKeyboard() {
        if (!visible)
            return;
        const button = buttonThat("primary");
        (holdsFocus(dialog) ? dialog : button || dialog).forceActiveFocus(Qt.TabFocusReason);
        // What wanted it was a page, of which nothing does.
        if (button && itemWithKeyboard instanceof Loader)
            button.forceActiveFocus(Qt.TabFocusReason);
    }

    implicitWidth: 350
    implicitHeight: area.y + area.implicitHeight + footerHeight + margin
    x: parent ? Math.floor((parent.width - width) / 2) : 0
    y: parent ? Math.floor((parent.height - height) / 2) : 0
    // On a small screen that enlarges everything, some would not fit. Where only the frame doesn't, texts stay sharp.
    scale: {
        const room = parent ? Math.min(parent.width / width, parent.height / height) : 1;
        return room > 0.98 ? 1 : room;
    }
    // Without it letters would lose whole lines, so that an 8 looks like a 0.
    layer.enabled: scale < 1
    layer.smooth: true

    Component.onCompleted: takeKeyboard()
    onVisibleChanged: takeKeyboard()
    onItemWithKeyboardChanged: {
        if (itemWithKeyboard !== null && itemWithKeyboard.activeFocusOnTab)
            lastControl = itemWithKeyboard;
    }

    // Qt itself leaves the keyboard to what is no longer seen.
    Connections {
        target: dialog.lastControl

        function onVisibleChanged() {
            const control = dialog.lastControl;
            // It may be about to be deleted.
            if (control === null)
                return;
            if (!control.visible && control.activeFocus) {
                dialog.hiddenControl = control;
                control.focus = false;
            } else if (control.visible && control === dialog.hiddenControl) {
                if (dialog.restingControl() === control)
                    control.forceActiveFocus();
                dialog.hiddenControl = null;
            }
        }
    }

    // With Ctrl or another key held, these mean something else.
    Keys.onReturnPressed: event.modifiers === Qt.NoModifier ? pressPrimary() : event.accepted = false
    Keys.onEnterPressed: event.modifiers & ~Qt.KeypadModifier ? event.accepted = false : pressPrimary()
    Keys.onEscapePressed: event.modifiers === Qt.NoModifier ? cancelPressed() : event.accepted = false
    Keys.onTabPressed: moveOn(true)
    Keys.onBacktabPressed: moveOn(false)
    // A key that is held may still belong to the walk that the dialog has interrupted.
    Keys.onLeftPressed: event.accepted = stepFromButton(false, event)
    Keys.onRightPressed: event.accepted = stepFromButton(true, event)

    Rectangle {
        x: 4
        y: 5
        width: dialog.width
        height: dialog.height
        color: "black"
        opacity: 0.44
    }

    VelmoTexture {
        anchors.fill: parent
        anchors.margins: 5
    }

    VelmoStrap {
        x: VelmoStyle.dialogFrame
        y: VelmoStyle.dialogFrame
        width: dialog.width - 2 * x
        name: "strap-title"

        VelmoLine {
            width: parent.width
            height: parent.height - 1
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
            styleType: "Title"
            style: Text.Raised
            styleColor: VelmoStyle.captionShadow
            text: dialog.caption
        }
    }

    VelmoFrame {
        anchors.fill: parent
        name: "dialog"
        ring: 20
    }

    ContentArea {
        id: area

        x: dialog.margin
        y: dialog.margin + VelmoStyle.dialogTitleHeight
        width: dialog.width - 2 * x
        height: dialog.height - y - dialog.margin - dialog.footerHeight
    }

    VelmoSeparator {
        x: dialog.margin
        y: area.y + area.height + VelmoStyle.marginWide
        width: dialog.width - 2 * x
        visible: dialog.hasFooter
    }

    Row {
        id: footerRow

        x: dialog.margin
        y: dialog.height - dialog.margin - VelmoStyle.controlHeight
        height: VelmoStyle.controlHeight
        spacing: VelmoStyle.marginNormal
    }

    Row {
        id: buttonRow

        x: dialog.width - width - dialog.margin
        y: footerRow.y
        spacing: VelmoStyle.marginNormal
        onChildrenChanged: {
            for (const button of dialog.allButtons().filter(button => "minimumWidth" in button))
                button.minimumWidth = VelmoStyle.dialogButtonMinWidth;
        }
    }
}

import QtQuick 2.15
import QtQuick.Templates 2.15 as T

/// A line of text to type. A right click offers cut, copy and paste.
T.TextField {
    id: field

    /// Why the text can't be taken. It stands beneath the field, which gets a red frame.
    property string errorText
    /// For the red frame alone, where the reason needs no words.
    property bool isWrong: errorText !== ""
    property string tooltipText
    /// Room that a derived field needs for signs at its right end.
    property int reservedWidth: 0
    /// For numbers: who goes into the field types a new one in place of the old one.
    property bool selectedOnEntering: false
    /// Where the mouse was pressed to go into the field; NaN when the field had the keyboard already.
    property real enteredAt: NaN
    readonly property int errorHeight: errorText === "" ? 0 : VelmoStyle.valueRowHeight
    property bool lit: hovered
    property bool showsFocus: activeFocus

    /// Line ends can't be seen in the field, but would be sent. A password is often copied with the one behind it.
    function joinLines() {
        const joined = text.replace(/[\n\r]+$/, "").replace(/[\t\n\v\f\r\u0085\u2028\u2029]/g, " ");
        if (joined === text)
            return;
        const position = cursorPosition;
        writer.write(joined);
        cursorPosition = position;
    }

    implicitWidth: VelmoStyle.textFieldMinWidth
    implicitHeight: VelmoStyle.controlHeight + errorHeight
    bottomInset: errorHeight
    bottomPadding: errorHeight
    leftPadding: VelmoStyle.marginNormal
    rightPadding: VelmoStyle.marginNormal + reservedWidth
    // Else an empty field and numbers go by the system's language.
    horizontalAlignment: Text.AlignLeft
    verticalAlignment: Text.AlignVCenter
    font: VelmoStyle.normalFont
    color: enabled ? VelmoStyle.ivory : VelmoStyle.ash
    placeholderTextColor: VelmoStyle.ash
    selectionColor: VelmoStyle.select
    selectedTextColor: VelmoStyle.ivory
    renderType: Text.NativeRendering
    passwordCharacter: "\u2022"
    selectByMouse: true
    hoverEnabled: true
    clip: contentWidth > width - leftPadding - rightPadding

    onTextChanged: joinLines()
    onActiveFocusChanged: {
        const isEntered = activeFocus && [Qt.TabFocusReason, Qt.BacktabFocusReason].includes(focusReason);
        if (selectedOnEntering && isEntered)
            selectAll();
    }
    onPressed: {
        enteredAt = activeFocus ? NaN : event.x;
        if (event.button !== Qt.RightButton)
            return;
        // The menu offers what can be done with the selection.
        if (selectedOnEntering && !activeFocus)
            selectAll();
        helper.showMenu();
    }
    // Qt forgets the press of a slow click, and a password would be typed into the field before.
    onPressAndHold: forceActiveFocus(Qt.MouseFocusReason)
    // After the click, which sets the cursor. Who drags the mouse selects for himself.
    onReleased: {
        if (selectedOnEntering && Math.abs(event.x - enteredAt) < VelmoStyle.dragThreshold)
            Qt.callLater(selectAll);
    }

    Keys.onPressed: helper.handleKey(event)

    TextInputHelper {
        id: helper

        input: field
    }

    PropertyWriter {
        id: writer

        target: field
        property: "text"
    }

    cursorDelegate: VelmoTextCursor {}

    background: VelmoFrame {
        name: !field.enabled ? "field-disabled" : field.lit ? "field-hover" : "field"

        VelmoFocusRing {
            square: true
            visible: field.showsFocus
        }

        Rectangle {
            anchors.fill: parent
            visible: field.isWrong
            color: "transparent"
            border.color: VelmoStyle.danger
        }
    }

    VelmoText {
        id: placeholder

        x: field.leftPadding
        width: field.width - field.leftPadding - field.rightPadding
        height: field.height - field.errorHeight
        horizontalAlignment: field.horizontalAlignment
        verticalAlignment: Text.AlignVCenter
        styleType: "Hint"
        elide: Text.ElideRight
        text: field.placeholderText
        visible: field.length === 0 && field.preeditText === ""
    }

    VelmoText {
        y: field.height - field.errorHeight + 1
        styleType: "Normal"
        color: VelmoStyle.danger
        text: field.errorText
        visible: text !== ""
    }

    VelmoTooltip {
        text: field.tooltipText
        elided: placeholder.visible ? placeholder : null
    }
}

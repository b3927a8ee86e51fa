import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A whole number to type, or to change with the buttons beside it, the wheel or the keys Up and Down. What is typed
/// counts at once. What can't be the value stands there in red, and must not be accepted:
///
///     VelmoButton { enabled: price.showsValue; onClicked: controller.buy(price.value) }
FocusScope {
    id: number

    /// Exact up to Number.MAX_SAFE_INTEGER.
    property real value: 0
    property real from: 0
    property real to: 2147483647
    property int stepSize: 1
    property bool buttonsVisible: true
    /// Off where one more is too much for the document, though a larger number can be typed.
    property bool mayGrow: true
    property alias field: field
    /// False while nothing or another number stands in the field. Less than the least becomes that when the field is
    /// left, or with Return; what the document has rounded waits to be corrected.
    property bool showsValue: true
    /// What stands there is no whole number.
    readonly property bool isUnclear: isNaN(typedNumber())

    /// What the document makes of a number that is being typed shows only when the field is left.
    property bool isTyping: false
    property bool isWriting: false
    /// What the field has written itself; empty once that is changed.
    property string shownText
    readonly property int buttonsWidth: buttonsVisible ? 2 * (VelmoStyle.controlHeight + VelmoStyle.marginSmall) : 0

    /// The user changed the value, which lies between from and to; or these moved past it and took it along.
    signal valueModified()

    function change(newValue) {
        const inside = Math.max(from, Math.min(to, newValue));
        if (inside === value)
            return;
        writer.write(inside);
        valueModified();
    }

    /// For another subject: nothing of what was typed is left.
    function clear() {
        writer.write(0);
        show(value);
    }

    function keepInside() {
        change(value);
    }

    /// 0 for an empty field, NaN for what is no whole number.
    function typedNumber() {
        const typed = field.text === "" ? 0 : TextHelper.readNumber(field.text);
        return Number.isInteger(typed) ? typed : NaN;
    }

    /// Whoever types or deletes a digit of "1,234" leaves its separators to the field.
    function regroup() {
        const before = shownText;
        shownText = "";
        const [shorter, longer] = [field.text, before].sort((a, b) => a.length - b.length);
        const isDigitChanged = Array.from(longer).some(
            (letter, i) => /\d/.test(letter) && longer.slice(0, i) + longer.slice(i + 1) === shorter);
        if (!isDigitChanged || !before.includes(","))
            return;
        const behindCursor = field.length - field.cursorPosition;
        show(Number(field.text.replace(/,/g, "")));
        field.cursorPosition = Math.max(0, field.length - behindCursor);
    }

    function isShown() {
        return field.text !== "" && typedNumber() === value;
    }

    function compare() {
        showsValue = isShown();
    }

    function show(shownNumber) {
        isWriting = true;
        field.text = shownText = TextHelper.formatNumberWithThousandSeparators(shownNumber);
        isWriting = false;
        compare();
    }

    function takeTyped() {
        regroup();
        const typed = typedNumber();
        if (typed > to)
            show(to);
        isTyping = true;
        // No older number stays in force behind what is none.
        if (!(typed < from))
            change(isNaN(typed) ? from : typed);
        isTyping = false;
        compare();
    }

    /// What can't be the value waits to be corrected, however the field is left.
    function complete() {
        const typed = typedNumber();
        const isRounded = typed >= from && typed <= to && typed !== value;
        if (isNaN(typed) || isRounded)
            return;
        change(typed);
        show(value);
    }

    function step(steps) {
        if (!showsValue)
            complete();
        if (steps < 0 || mayGrow)
            change(value + steps * stepSize);
    }

    /// Nothing is accepted that was not seen: the first Return completes the number, the next is the dialog's.
    function returnPressed(event) {
        event.accepted = !showsValue;
        if (event.accepted)
            complete();
    }

    implicitWidth: Math.max(VelmoStyle.numberFieldMinWidth, longest.room) + buttonsWidth
    implicitHeight: VelmoStyle.controlHeight
    Component.onCompleted: show(value)
    // Later, because a controller that changes the range may be about to change the value as well.
    onFromChanged: Qt.callLater(keepInside)
    onToChanged: Qt.callLater(keepInside)
    onValueChanged: {
        if (isTyping)
            return;
        if (!isShown()) {
            show(value);
            if (field.activeFocus)
                field.selectAll();
        }
        compare();
    }

    // Of all numbers in the range, with the cursor behind it.
    TextMetrics {
        id: longest

        readonly property int room: Math.ceil(advanceWidth) + field.leftPadding + field.rightPadding + 2

        font: field.font
        text: TextHelper.formatNumberWithThousandSeparators(number.to)
    }

    PropertyWriter {
        id: writer

        target: number
        property: "value"
    }

    VelmoTextField {
        id: field

        focus: true
        width: number.width - number.buttonsWidth
        horizontalAlignment: Text.AlignRight
        selectedOnEntering: true
        isWrong: !number.showsValue
        tooltipText: number.isUnclear ? qsTrId("number_unclear") : ""
        onTextChanged: {
            if (!number.isWriting)
                number.takeTyped();
        }
        onEditingFinished: number.complete()

        Keys.onUpPressed: number.step(1)
        Keys.onDownPressed: number.step(-1)
        Keys.onReturnPressed: number.returnPressed(event)
        Keys.onEnterPressed: number.returnPressed(event)
    }

    // Only for the field in use: who turns the wheel elsewhere wants to move the page.
    MouseArea {
        anchors.fill: field
        acceptedButtons: Qt.NoButton
        cursorShape: Qt.IBeamCursor
        enabled: field.activeFocus
        onWheel: number.step(notches.take(wheel))

        VelmoWheelNotches {
            id: notches
        }
    }

    Row {
        anchors.right: parent.right
        spacing: VelmoStyle.marginSmall
        visible: number.buttonsVisible

        VelmoButton {
            enabled: number.value > number.from
            autoRepeat: true
            focusPolicy: Qt.NoFocus
            imageSource: "/images/ui/sign-minus.png"
            onClicked: number.step(-1)
        }

        VelmoButton {
            enabled: number.value < number.to && number.mayGrow
            autoRepeat: true
            focusPolicy: Qt.NoFocus
            imageSource: "/images/ui/sign-plus.png"
            onClicked: number.step(1)
        }
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A whole number to type, or to change with the buttons beside it, the wheel or the keys Up and Down. What is typed
/// counts at once. While nothing or another number stands there, the value must not be accepted:
///
///     VelmoButton { enabled: price.showsValue; onClicked: controller.buy(price.value) }
FocusScope {
    id: number

    /// Exact up to Number.MAX_SAFE_INTEGER.
    property real value: 0
    property real from: 0
    property real to: 999999999
    property int stepSize: 1
    property bool buttonsVisible: true
    /// Off where one more is too much for the document, though a larger number can be typed.
    property bool mayGrow: true
    property alias field: field
    /// False while nothing or another number stands in the field. Less than the least becomes that when the field is
    /// left, or with Return; what the document has rounded waits to be corrected.
    property bool showsValue: true

    /// What the document makes of a number that is being typed doesn't take its place.
    property bool isTyping: false
    property bool isWriting: false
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

    /// 0 for an empty field.
    function typedNumber() {
        return Number(field.text);
    }

    function isShown() {
        return field.text !== "" && typedNumber() === value;
    }

    function compare() {
        showsValue = isShown();
    }

    function show(shownNumber) {
        isWriting = true;
        // Assigned as a number, a million would read "1e+06".
        field.text = String(shownNumber);
        isWriting = false;
        compare();
    }

    function takeTyped() {
        const typed = typedNumber();
        if (typed > to)
            show(to);
        isTyping = true;
        if (typed >= from)
            change(typed);
        isTyping = false;
        compare();
    }

    function complete() {
        const typed = typedNumber();
        const isRounded = typed >= from && typed <= to && typed !== value;
        if (isRounded)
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

    /// Nothing is accepted that was not seen: Return is the dialog's only while the value stands in the field.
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
        validator: RegExpValidator { regExp: /[0-9]*/ }
        color: activeFocus ? VelmoStyle.ivory : "transparent"
        onTextChanged: {
            if (!number.isWriting)
                number.takeTyped();
        }
        onEditingFinished: number.complete()

        Keys.onUpPressed: number.step(1)
        Keys.onDownPressed: number.step(-1)
        Keys.onReturnPressed: number.returnPressed(event)
        Keys.onEnterPressed: number.returnPressed(event)

        // Only digits can be typed, so their separators show while nobody does.
        VelmoText {
            anchors.fill: parent
            visible: !field.activeFocus && field.text !== ""
            rightPadding: field.rightPadding
            horizontalAlignment: Text.AlignRight
            verticalAlignment: Text.AlignVCenter
            styleType: field.enabled ? "Normal" : "Hint"
            text: TextHelper.formatNumberWithThousandSeparators(number.typedNumber())
        }
    }

    // Only for the field in use: who turns the wheel elsewhere wants to move the page.
    MouseArea {
        anchors.fill: field
        acceptedButtons: Qt.NoButton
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

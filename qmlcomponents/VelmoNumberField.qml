import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A whole number to type, or to change with the buttons beside it, the wheel or the keys Up and Down.
FocusScope {
    id: number

    /// Exact up to Number.MAX_SAFE_INTEGER.
    property real value: 0
    property real from: 0
    property real to: 2147483647
    property int stepSize: 1
    property bool buttonsVisible: true
    property alias field: field

    /// What the document makes of a number that is being typed shows only when the field is left.
    property bool isTyping: false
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

    function keepInside() {
        change(value);
    }

    function typedNumber() {
        return Number(field.text.replace(/,/g, ""));
    }

    function show(shownNumber) {
        field.text = TextHelper.formatNumberWithThousandSeparators(shownNumber);
    }

    implicitWidth: VelmoStyle.numberFieldMinWidth + buttonsWidth
    implicitHeight: VelmoStyle.controlHeight
    Component.onCompleted: show(value)
    // Later, because a controller that changes the range may be about to change the value as well.
    onFromChanged: Qt.callLater(keepInside)
    onToChanged: Qt.callLater(keepInside)
    onValueChanged: {
        if (isTyping || typedNumber() === value)
            return;
        show(value);
        if (field.activeFocus)
            field.selectAll();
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
        validator: RegExpValidator { regExp: number.from < 0 ? /-?[\d,]{0,22}/ : /[\d,]{0,22}/ }
        // Nothing, or less than the least, is only half typed; it becomes a whole number when the field is left.
        onTextEdited: {
            const typed = number.typedNumber();
            if (text === "" || typed < number.from)
                return;
            if (typed > number.to)
                number.show(number.to);
            number.isTyping = true;
            number.change(typed);
            number.isTyping = false;
        }
        onEditingFinished: {
            number.change(number.typedNumber());
            number.show(number.value);
        }

        Keys.onUpPressed: number.change(number.value + number.stepSize)
        Keys.onDownPressed: number.change(number.value - number.stepSize)
    }

    // Only for the field in use: who turns the wheel elsewhere wants to move the page.
    MouseArea {
        anchors.fill: field
        acceptedButtons: Qt.NoButton
        cursorShape: Qt.IBeamCursor
        enabled: field.activeFocus
        onWheel: number.change(number.value + notches.take(wheel) * number.stepSize)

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
            onClicked: number.change(number.value - number.stepSize)
        }

        VelmoButton {
            enabled: number.value < number.to
            autoRepeat: true
            focusPolicy: Qt.NoFocus
            imageSource: "/images/ui/sign-plus.png"
            onClicked: number.change(number.value + number.stepSize)
        }
    }
}

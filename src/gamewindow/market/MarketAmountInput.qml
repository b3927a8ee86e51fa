import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// How many pieces to trade: a slider and a field for the same number, in whole packets.
RowLayout {
    id: input

    property int value: 0
    property int packetSize: 1
    property int largest: 0
    /// As in VelmoNumberField: nothing may be traded while it is false.
    readonly property alias showsValue: field.showsValue
    /// Asks for whole packets while something else stands in the field.
    readonly property string obstacle: showsValue || packetSize === 1 ? ""
                                     : qsTrId("market_packets_only").arg(packetSize)

    readonly property int smallest: Math.min(packetSize, largest)

    /// In place of whatever was typed.
    function set(pieces) {
        take(pieces);
        field.show(value);
    }

    function take(pieces) {
        const whole = Math.floor(pieces / packetSize) * packetSize;
        value = Math.max(smallest, Math.min(whole, largest));
        // Also when it stays as it was, since slider and field have moved.
        valueChanged();
    }

    spacing: VelmoStyle.marginNormal
    onLargestChanged: take(value)
    onPacketSizeChanged: take(value)

    VelmoSlider {
        objectName: "amountSlider"
        Layout.preferredWidth: 150
        Layout.fillWidth: true
        from: input.smallest
        to: input.largest
        stepSize: input.packetSize
        value: input.value
        onMoved: input.set(value)
    }

    VelmoNumberField {
        id: field

        objectName: "amountField"
        Layout.preferredWidth: 60
        buttonsVisible: false
        // Less than a packet is no whole packet either, and stands there as it was typed.
        from: Math.min(1, input.largest)
        to: input.largest
        stepSize: input.packetSize
        value: input.value
        onValueModified: input.take(value)
    }
}

import QtQuick 2.15
import QtQuick.Templates 2.15 as T

/// A value between two ends. valueText stands right of the groove; give it valueWidth enough for its longest form, so
/// that the groove keeps its length.
T.Slider {
    id: slider

    property string valueText
    property int valueWidth: valueText === "" ? 0 : 34
    property string tooltipText
    property bool lit: hovered
    property bool down: pressed
    property bool showsFocus: activeFocus

    implicitWidth: VelmoStyle.textFieldMinWidth
    implicitHeight: VelmoStyle.rowHeight
    rightPadding: valueWidth
    hoverEnabled: true

    Keys.onPressed: {
        const tenth = (to - from) / 10;
        const page = stepSize > 0 ? Math.max(1, Math.round(tenth / stepSize)) * stepSize : tenth;
        const targets = {
            [Qt.Key_PageUp]: value + page, [Qt.Key_PageDown]: value - page, [Qt.Key_Home]: from, [Qt.Key_End]: to
        };
        event.accepted = event.key in targets;
        if (event.accepted) {
            writer.write(targets[event.key]);
            moved();
        }
    }

    PropertyWriter {
        id: writer

        target: slider
        property: "value"
    }

    background: VelmoFrame {
        y: Math.floor((slider.height - height) / 2)
        width: slider.width - slider.rightPadding
        height: 5
        name: "well"
        ring: 1

        Rectangle {
            x: 1
            y: 1
            width: Math.max(0, slider.handle.x + 4)
            height: 3
            color: slider.enabled ? VelmoStyle.bronzeDark : VelmoStyle.bronzeDarkDisabled

            Rectangle {
                width: parent.width
                height: 1
                color: slider.enabled ? VelmoStyle.bronze : VelmoStyle.bronzeDisabled
            }
        }
    }

    handle: Image {
        x: Math.round(slider.visualPosition * (slider.availableWidth - width))
        y: Math.floor((slider.height - height) / 2)
        source: "qrc:/images/ui/slider-knob"
                + (!slider.enabled ? "-disabled" : slider.down ? "-down" : slider.lit ? "-hover" : "") + ".png"
        smooth: false

        VelmoFocusRing {
            visible: slider.showsFocus
        }
    }

    VelmoText {
        anchors.right: parent.right
        height: slider.height
        verticalAlignment: Text.AlignVCenter
        text: slider.valueText
        color: slider.enabled ? VelmoStyle.ivory : VelmoStyle.ash
    }

    VelmoTooltip { text: slider.tooltipText }
}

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
    property bool showsFocus: activeFocus

    implicitWidth: VelmoStyle.textFieldMinWidth
    implicitHeight: VelmoStyle.rowHeight
    rightPadding: valueWidth
    hoverEnabled: true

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
                + (!slider.enabled ? "-disabled" : slider.pressed ? "-down" : slider.lit ? "-hover" : "") + ".png"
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

import QtQuick 2.15

/// A name and its value, as in the skills. A value that changes lights up for a moment.
Item {
    id: row

    /// Or alternative texts, of which the first that fits is shown.
    property string label
    property string value
    /// "ModifierPositive", "ModifierNegative" or any other style of VelmoText.
    property string valueStyle
    property color valueColor: valueText.look.color
    /// From 0 to 1; below 0 there is no bar.
    property real progress: -1
    property color progressColor
    property string tooltipHeading
    property string tooltipText
    property bool useRichTooltip: false

    signal beforeTooltipShow()

    implicitWidth: 156
    implicitHeight: VelmoStyle.valueRowHeight + (progress < 0 ? 0 : 5)
    onValueChanged: {
        // Not for the value that it starts with.
        if (valueText.text !== "")
            flash.restart();
        valueText.text = value;
    }

    Timer {
        id: flash

        interval: VelmoStyle.flashDuration
    }

    VelmoText {
        id: labelText

        width: row.width - valueText.width - VelmoStyle.marginSmall
        styleType: "Label"
        elide: Text.ElideRight
        text: row.label
    }

    TextMetrics {
        id: shortestLabel

        font: labelText.font
        text: row.label.split("\u009c").pop()
    }

    VelmoText {
        id: valueText

        // A long one leaves the name room for its shortest form, but never more than two fifths of the row.
        readonly property int labelRoom: Math.min(Math.ceil(shortestLabel.advanceWidth), Math.floor(0.4 * row.width))

        x: row.width - width
        width: Math.min(Math.ceil(implicitWidth), row.width - labelRoom - VelmoStyle.marginSmall)
        horizontalAlignment: Text.AlignRight
        elide: Text.ElideRight
        styleType: row.valueStyle
        color: flash.running ? VelmoStyle.strong : row.valueColor
    }

    Loader {
        y: VelmoStyle.valueRowHeight
        active: row.progress >= 0
        sourceComponent: SlimProgressbar {
            width: row.width
            height: 4
            shaded: true
            progressbarPercent: row.progress
            progressbarColor: row.progressColor
        }
    }

    VelmoTooltip {
        heading: row.tooltipHeading
        text: row.tooltipText
        useRichText: row.useRichTooltip
        elided: [labelText, valueText]
        onBeforeTooltipShow: row.beforeTooltipShow()
    }
}

import QtQuick 2.15

/// What every tooltip with a text looks like. Filled in by the area that shows it.
VelmoFrame {
    property alias text: tooltipText.text
    property int tooltipMaxWidth: 0
    property bool useRichText: false

    name: "tooltip"
    width: tooltipText.width + 14
    height: tooltipText.height + 10

    VelmoText {
        id: tooltipText

        x: 7
        y: 5
        width: Math.min(implicitWidth, (tooltipMaxWidth > 0 ? tooltipMaxWidth : VelmoStyle.tooltipRestrictedWidth) - 14)
        styleType: "Normal"
        textFormat: useRichText ? Text.RichText : Text.PlainText
        wrapMode: Text.Wrap
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15

/// Running text that wraps at its width. In a layout it takes the whole width by itself.
VelmoText {
    Layout.fillWidth: true
    styleType: "Normal"
    wrapMode: Text.Wrap
    // Fixed, so that its height is a whole number.
    lineHeightMode: Text.FixedHeight
    lineHeight: VelmoStyle.paragraphLineHeight
}

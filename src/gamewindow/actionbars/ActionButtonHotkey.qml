import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The key of an action button, in its upper right corner.
VelmoText {
    x: 1
    width: VelmoStyle.actionBarSlotSize - 2
    styleType: "ActionButtonOverlay"
    style: Text.Outline
    horizontalAlignment: Text.AlignRight
    elide: Text.ElideLeft
}

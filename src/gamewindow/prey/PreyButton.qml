import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A button that is explained at the foot of the page while the mouse or the keyboard is on it.
VelmoButton {
    property string explanation
    readonly property string hoverText: hovered || activeFocus ? explanation : ""
}

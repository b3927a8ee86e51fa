import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A square button of the inventory panel that shows a state kept elsewhere.
VelmoButton {
    width: 24
    height: 24
    focusPolicy: Qt.NoFocus
    useButtonShouldBeChecked: true
    countsQuickClicks: false
}

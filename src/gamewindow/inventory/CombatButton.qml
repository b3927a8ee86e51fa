import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A small square button of the inventory panel.
VelmoButton {
    implicitWidth: 24
    implicitHeight: 24
    focusPolicy: Qt.NoFocus
    useButtonShouldBeChecked: true
    countsQuickClicks: false
}

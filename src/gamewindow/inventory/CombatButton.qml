import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A square button of the inventory panel that shows a state kept elsewhere.
VelmoButton {
    implicitWidth: 24
    implicitHeight: 24
    focusPolicy: Qt.NoFocus
    useButtonShouldBeChecked: true
    countsQuickClicks: false
}

import QtQuick 2.15

/// The button that leaves a dialog in which nothing is decided. Where another one is primary, it has `primary: false`.
VelmoButton {
    primary: true
    cancels: true
    text: qsTrId("close")
}

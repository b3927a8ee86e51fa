import QtQuick 2.15

/// The button that closes a dialog. Where another one is primary, it has `primary: false`.
VelmoButton {
    primary: true
    cancels: true
    text: qsTrId("close")
}

import QtQuick 2.15

/// The button that leaves a dialog and what was entered there.
VelmoButton {
    cancels: true
    text: qsTrId("cancel")
}

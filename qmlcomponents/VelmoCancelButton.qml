import QtQuick 2.15

/// The button that leaves a dialog without doing what the dialog offers.
VelmoButton {
    cancels: true
    text: qsTrId("cancel")
}

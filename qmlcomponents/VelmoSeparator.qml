import QtQuick 2.15

/// An engraved line, 2 pixels thick.
VelmoFrame {
    property bool vertical: false

    name: vertical ? "sep-v" : "sep-h"
    ring: 0
    width: 2
    height: 2
}

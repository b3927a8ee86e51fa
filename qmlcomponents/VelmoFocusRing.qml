import QtQuick 2.15

/// Shows which control has the keyboard.
VelmoFrame {
    /// For fields, rows and whatever else has hard corners, but for slots.
    property bool square: false

    anchors.fill: parent
    name: !visible ? "" : square ? "focus-square" : "focus"
    ring: 3
    visible: false
}

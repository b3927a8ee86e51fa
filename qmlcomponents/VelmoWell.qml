import QtQuick 2.15

/// The sunk ground of lists, chat and free text.
VelmoFrame {
    name: "well"
}

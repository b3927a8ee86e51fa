import QtQuick 2.15

/// Takes the objects that the player drags.
DropArea {
    keys: [VelmoStyle.dragKeyMoveVelmoObject]
}

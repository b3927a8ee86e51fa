import QtQuick 2.15

/// An inspected object, or the empty slot of an inspected character.
ContainerSlot {
    /// One of the controller's inspectObjectList.
    property QtObject entry

    slotText: entry.textOnSprite
    slotBackgroundImageSource: entry.backgroundImageUrl
    look: entry.look
}

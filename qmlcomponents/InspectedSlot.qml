import QtQuick 2.15

/// An inspected object, or the empty slot of an inspected character.
ContainerSlot {
    /// A TInspectObjectQMLData.
    property QtObject entry

    slotText: entry.textOnSprite
    slotBackgroundImageSource: entry.backgroundImageUrl
    look: entry.look
}

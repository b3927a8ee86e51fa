import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A character or a creature in the middle of the item, on its mount if it has one. It follows every change:
/// `VelmoOutfit { outfit.typeid: character.outfitID; colors: character; mountTypeId: character.mount }`
AppearanceInstanceRenderer {
    id: renderer

    readonly property alias outfit: rider
    readonly property alias mount: steed
    /// 0 for none.
    property int mountTypeId: 0
    /// Whatever has a headColor, torsoColor, legsColor and detailColor, or null.
    property var colors: null
    /// A figure that is small enough is shown at twice its size.
    property bool doublesSmall: false

    width: 64 * scaleFactor
    height: 64 * scaleFactor
    center: true
    animated: true
    scaleFactor: doublesSmall && completeBoundingRect.height <= VelmoStyle.figureSize ? 2 : 1

    appearanceInstances: [
        OutfitAppearanceInstance {
            id: steed

            typeid: renderer.mountTypeId
            lookDirection: rider.lookDirection
            moving: rider.moving
            movementSpeedInMillisecondsPerField: rider.movementSpeedInMillisecondsPerField
            onTypeIDChanged: appearanceInstancePropertyChanged()
            onOutfitConfigurationChanged: appearanceInstancePropertyChanged()
        },
        OutfitAppearanceInstance {
            id: rider

            mounted: renderer.mountTypeId !== 0
            headColor: renderer.colors ? renderer.colors.headColor : "white"
            torsoColor: renderer.colors ? renderer.colors.torsoColor : "white"
            legsColor: renderer.colors ? renderer.colors.legsColor : "white"
            detailColor: renderer.colors ? renderer.colors.detailColor : "white"
            onTypeIDChanged: appearanceInstancePropertyChanged()
            onOutfitConfigurationChanged: appearanceInstancePropertyChanged()
            onMovingChanged: appearanceInstancePropertyChanged()
        }
    ]
}

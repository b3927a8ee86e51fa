import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A character or a creature in the middle of the item, on its mount if it has one. It follows every change:
/// `VelmoOutfit { outfit.typeid: model.lookType; outfit.headColor: model.headColor; mountTypeId: model.mount }`
AppearanceInstanceRenderer {
    id: renderer

    readonly property alias outfit: rider
    readonly property alias mount: steed
    /// 0 for none.
    property int mountTypeId: 0

    width: 64 * scaleFactor
    height: 64 * scaleFactor
    center: true
    animated: true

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
            onTypeIDChanged: appearanceInstancePropertyChanged()
            onOutfitConfigurationChanged: appearanceInstancePropertyChanged()
            onMovingChanged: appearanceInstancePropertyChanged()
        }
    ]
}

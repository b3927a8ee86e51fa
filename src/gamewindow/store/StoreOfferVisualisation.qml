import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What an offer of the store or a part of it looks like. Objects and creatures are doubled where there is room, and
/// creatures that are too large shrink.
Item {
    id: picture

    /// A TOfferVisualisation.
    property QtObject visualisation
    property QtObject imageManager
    property bool smoothFiltering: false
    property bool moving: false

    readonly property int room: Math.min(width, height)
    readonly property int type: visualisation !== null ? visualisation.visualisationType : -1

    width: 64
    height: 64

    Component {
        id: image

        DynamicallyLoadedImage {
            width: Math.min(picture.room, bigSize64)
            height: width
            sourceImageSize: width < bigSize64 ? smallSize32 : bigSize64
            dynamicallyLoadedImageManager: picture.imageManager
            imageKey: picture.visualisation.imageIdentifier
        }
    }

    Component {
        id: object

        SingleObjecAppearanceInstanceRenderer {
            width: VelmoStyle.mapWindowPixelPerField * scaleFactor
            height: width
            scaleFactor: 2 * VelmoStyle.mapWindowPixelPerField <= picture.room ? 2 : 1
            smoothTextureFiltering: picture.smoothFiltering
            typeid: picture.visualisation.appearanceTypeID
        }
    }

    Component {
        id: creature

        VelmoOutfit {
            readonly property int size: Math.max(completeBoundingRect.width, completeBoundingRect.height, 1)

            width: picture.width
            height: picture.height
            scaleFactor: 2 * size <= picture.room ? 2 : Math.min(1, picture.room / size)
            animated: picture.moving
            smoothTextureFiltering: picture.smoothFiltering
            colors: picture.visualisation
            outfit {
                typeid: picture.type === TOfferVisualisation.VISUALISATION_BOTH_GENDER_OUTFITS
                        ? picture.visualisation.appearanceTypeForGenderToShow : picture.visualisation.appearanceTypeID
                // A mount shows more of itself from the side.
                lookDirection: picture.type === TOfferVisualisation.VISUALISATION_MOUNT
                               ? OutfitAppearanceInstance.WEST : OutfitAppearanceInstance.SOUTH
                firstAddOn: picture.visualisation.hasAddon1
                secondAddOn: picture.visualisation.hasAddon2
            }
        }
    }

    Loader {
        anchors.centerIn: parent
        sourceComponent: picture.visualisation === null ? null
                       : picture.type === TOfferVisualisation.VISUALISATION_IMAGE_IDENTIFIER ? image
                       : picture.type === TOfferVisualisation.VISUALISATION_OBJECT ? object : creature
    }
}

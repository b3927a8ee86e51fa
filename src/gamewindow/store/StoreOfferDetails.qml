import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The chosen offer of the store: a large picture, what the store says about it, and the amounts to buy.
ColumnLayout {
    id: details

    required property QtObject controller
    /// A TQmlStoreOffer.
    property QtObject offer

    readonly property QtObject look: offer.visualisation

    component GenderButton: VelmoButton {
        property int gender

        width: VelmoStyle.panelButtonSize
        height: VelmoStyle.panelButtonSize
        useButtonShouldBeChecked: true
        buttonShouldBeChecked: details.look.genderToShow === gender
        onClicked: details.look.genderToShow = gender
    }

    /// As high as its content up to a limit, so that room is left for the rest.
    component PartOfPage: VelmoScrollView {
        property int mostHeight

        Layout.fillWidth: true
        Layout.preferredHeight: Math.min(mostHeight, flickable.contentHeight + 2 * frameWidth)
        barWhenNeeded: true
    }

    spacing: VelmoStyle.marginNormal

    VelmoWell {
        Layout.preferredHeight: 138

        Item {
            anchors.fill: parent
            anchors.margins: 1
            clip: true

            Image {
                anchors.fill: parent
                source: "qrc:/images/outfit-preview-floor.png"
                fillMode: Image.Tile
            }

            StoreOfferVisualisation {
                anchors.fill: parent
                visualisation: details.look
                imageManager: controller.dynamicallyLoadedImageManager
                smoothFiltering: controller.smoothTextureFiltering
                moving: true
            }
        }

        Row {
            x: VelmoStyle.marginNormal
            y: VelmoStyle.marginNormal
            spacing: VelmoStyle.marginNarrow
            visible: details.look.visualisationType === TOfferVisualisation.VISUALISATION_BOTH_GENDER_OUTFITS

            GenderButton {
                gender: TOfferVisualisation.MALE
                imageSource: "qrc:/images/ui/sign-male.png"
                tooltipText: qsTrId("outfit_gender_male")
            }

            GenderButton {
                gender: TOfferVisualisation.FEMALE
                imageSource: "qrc:/images/ui/sign-female.png"
                tooltipText: qsTrId("outfit_gender_female")
            }
        }

        VelmoButton {
            objectName: "tryOn"
            x: parent.width - width - VelmoStyle.marginNormal
            y: parent.height - height - VelmoStyle.marginNormal
            visible: details.offer.canTryOn
            imageSource: "qrc:/images/ui/sign-try-on.png"
            text: qsTrId("store_try_outfit")
            onClicked: controller.tryOutfitForCurrentOffer()
        }
    }

    VelmoLine {
        Layout.fillWidth: true
        styleType: "Title"
        text: details.offer.name
    }

    PartOfPage {
        id: products

        frame: ""
        mostHeight: 180
        visible: details.offer.products.length > 0

        Flow {
            width: products.contentWidth
            spacing: VelmoStyle.containerSlotsMargin

            Repeater {
                model: details.offer.products

                VelmoFigure {
                    width: VelmoStyle.containerSlotSize
                    height: VelmoStyle.containerSlotSize

                    StoreOfferVisualisation {
                        width: 32
                        height: 32
                        visualisation: modelData.visualisation
                        imageManager: controller.dynamicallyLoadedImageManager
                        smoothFiltering: controller.smoothTextureFiltering
                    }

                    VelmoTooltip {
                        heading: qsTrId("store_offer_bundle_contents")
                        text: modelData.name
                    }
                }
            }
        }
    }

    VelmoScrollView {
        id: description

        objectName: "description"
        Layout.fillWidth: true
        Layout.fillHeight: true

        VelmoParagraph {
            width: description.contentWidth
            textFormat: Text.StyledText
            text: details.offer.description
        }
    }

    PartOfPage {
        id: quantities

        objectName: "quantities"
        mostHeight: 160

        Column {
            width: quantities.contentWidth
            spacing: VelmoStyle.marginNormal

            Repeater {
                model: details.offer.quantities

                StoreQuantityRow {
                    width: parent.width
                    quantity: modelData
                    onPurchaseRequested: controller.buyOffer(modelData.offerID)
                }
            }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The last question before coins are spent.
VelmoDialog {
    id: dialog

    readonly property QtObject offer: controller.offerToPurchase
    readonly property QtObject quantity: Array.from(offer.quantities).find(
        quantity => quantity.offerID === controller.offerID) || null

    width: 350
    caption: qsTrId("store_purchase_confirmation_caption")
    buttons: [
        VelmoButton {
            objectName: "buy"
            text: qsTrId("buy")
            onClicked: controller.purchaseRequested(!dontAskAgain.checked)
        },
        // It has the keyboard, so that a hasty Return spends nothing.
        VelmoCancelButton {
            objectName: "cancel"
            focus: true
            onClicked: controller.closeRequested()
        }
    ]

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        VelmoParagraph { text: qsTrId("store_purchase_confirmation") }

        RowLayout {
            spacing: VelmoStyle.marginWide

            VelmoFigure {
                Layout.preferredWidth: 66
                Layout.preferredHeight: 66

                StoreOfferVisualisation {
                    visualisation: dialog.offer.visualisation
                    imageManager: controller.dynamicallyLoadedImageManager
                    smoothFiltering: controller.smoothTextureFiltering
                }
            }

            ColumnLayout {
                spacing: VelmoStyle.marginSmall

                VelmoText {
                    Layout.fillWidth: true
                    styleType: "Title"
                    wrapMode: Text.Wrap
                    maximumLineCount: 3
                    elide: Text.ElideRight
                    text: dialog.quantity !== null && dialog.quantity.quantity > 1
                          ? qsTrId("store_offer_name_with_quantity").arg(dialog.quantity.quantity).arg(dialog.offer.name)
                          : dialog.offer.name
                }

                Row {
                    spacing: VelmoStyle.marginNormal
                    visible: dialog.quantity !== null

                    VelmoText {
                        styleType: "Label"
                        text: qsTrId("store_offer_price")
                    }

                    Loader {
                        active: dialog.quantity !== null
                        sourceComponent: StorePrice { quantity: dialog.quantity }
                    }
                }
            }
        }

        VelmoCheckBox {
            id: dontAskAgain

            objectName: "dontAskAgain"
            visible: controller.showAskAgainCheckbox
            text: qsTrId("store_purchase_confirmation_do_not_show_again")
        }
    }
}

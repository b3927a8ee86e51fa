import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// An object with its slots, and what can be done with the chosen one: bind an imbuement to it, or clear it.
VelmoDialog {
    id: dialog

    readonly property QtObject imbuement: controller.currentImbuementData
    readonly property QtObject existing: controller.existingImbuement
    readonly property bool lacksPremium: imbuement.premiumOnly && !controller.isPremium
    readonly property bool hasSources: !imbuement.isDummyWhenNoImbuementAvailable
                                       && imbuement.enoughAstralSourcesForImbuement && !lacksPremium

    /// Asks first, so that Return spends nothing by itself.
    function returnPressed() {
        if (existing === null && plainAttempt.mayTry)
            controller.requestImbue(false);
        else
            controller.close();
    }

    width: 600
    caption: qsTrId("imbuing_caption")
    footer: [
        VelmoCurrentBalanceView {},
        VelmoPremiumButton {
            objectName: "getPremium"
            visible: dialog.lacksPremium
            onClicked: controller.requestOpenStoreWithPremiumCategory()
        }
    ]
    buttons: VelmoCloseButton {
        objectName: "close"
        primary: dialog.existing !== null || !plainAttempt.mayTry
        onClicked: controller.close()
    }

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        RowLayout {
            spacing: VelmoStyle.marginNormal

            VelmoWell {
                Layout.fillWidth: false
                Layout.preferredWidth: 70
                Layout.preferredHeight: 70

                SingleObjecAppearanceInstanceRenderer {
                    anchors.centerIn: parent
                    width: VelmoStyle.mapWindowPixelPerField * scaleFactor
                    height: width
                    animated: true
                    scaleFactor: 2
                    smoothTextureFiltering: controller.clientSettingSmoothFiltering
                    typeid: controller.imbuedItem.typeId
                    cumulativeCount: controller.imbuedItem.count
                    liquidType: controller.imbuedItem.liquidType
                    hookDirection: controller.imbuedItem.hookDirection
                }
            }

            ImbuingSlots {
                objectName: "slots"
                focus: true
                controller: dialog.controller
            }

            ColumnLayout {
                Layout.leftMargin: VelmoStyle.marginNormal
                Layout.alignment: Qt.AlignTop
                spacing: VelmoStyle.marginSmall

                VelmoText {
                    styleType: "Title"
                    text: dialog.existing === null ? qsTrId("imbuing_empty_slot") : qsTrId("imbuing_imbued_slot")
                }

                VelmoParagraph {
                    styleType: "Label"
                    text: dialog.existing === null ? qsTrId("imbuing_empty_slot_hint") : qsTrId("imbuing_imbued_slot_hint")
                }
            }
        }

        ImbuingChoice {
            Layout.fillWidth: true
            controller: dialog.controller
            imbuement: dialog.imbuement
            existing: dialog.existing
        }

        Item {
            Layout.fillWidth: true
            implicitHeight: attempts.implicitHeight

            RowLayout {
                id: attempts

                width: parent.width
                visible: dialog.existing === null
                spacing: VelmoStyle.marginWide

                ImbuingAttempt {
                    id: plainAttempt

                    Layout.fillWidth: true
                    Layout.preferredWidth: 100
                    hasSources: dialog.hasSources
                    caption: qsTrId("imbuing_without_charm")
                    success: dialog.imbuement.successRateString
                    price: dialog.imbuement.goldCost
                    priceText: dialog.imbuement.goldCostString
                    buttonName: "imbue"
                    primary: mayTry
                    action: qsTrId("imbuing_imbue")
                    onChosen: controller.requestImbue(false)
                }

                ImbuingAttempt {
                    Layout.fillWidth: true
                    Layout.preferredWidth: 100
                    hasSources: dialog.hasSources
                    caption: qsTrId("imbuing_with_charm")
                    success: "100%"
                    price: dialog.imbuement.goldPlusProtectionGoldCost
                    priceText: dialog.imbuement.goldPlusProtectionGoldCostString
                    buttonName: "imbueSafely"
                    action: qsTrId("imbuing_imbue_safely")
                    onChosen: controller.requestImbue(true)
                }
            }

            VelmoPanelWithCaption {
                anchors.fill: parent
                visible: dialog.existing !== null
                caption: qsTrId("imbuing_clear_caption")

                RowLayout {
                    spacing: VelmoStyle.marginWide

                    VelmoText {
                        styleType: "Label"
                        text: qsTrId("imbuing_price")
                    }

                    ImbuingPrice {
                        id: clearingPrice

                        gold: dialog.existing === null ? 0 : dialog.existing.clearingGoldCost
                        text: dialog.existing === null ? "" : dialog.existing.clearingGoldCostString
                    }

                    VelmoText {
                        Layout.fillWidth: true
                        styleType: "Label"
                        text: qsTrId("imbuing_clear_hint")
                    }

                    VelmoButton {
                        objectName: "clear"
                        minimumWidth: 118
                        enabled: dialog.existing !== null && clearingPrice.payable
                        text: qsTrId("imbuing_clear")
                        onClicked: controller.requestClearImbuement()
                    }
                }
            }
        }
    }
}

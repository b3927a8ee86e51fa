import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The choice of an outfit, a mount and a summon. Nothing of it leaves this document before "Ok".
VelmoDialog {
    id: dialog

    property bool clientSettingSmoothFiltering: false

    readonly property int mode: controller.dialogMode
    readonly property bool dressesHireling: mode === OutfitDialogController.HirelingSelectOutfit
                                            || mode === OutfitDialogController.HirelingTryOutfit
    readonly property bool onlyTriesOn: mode !== OutfitDialogController.SelectOutfit
                                        && mode !== OutfitDialogController.HirelingSelectOutfit
    readonly property bool ownsChoice: outfits.chosenIsOwned && mounts.chosenIsOwned && summons.chosenIsOwned
    readonly property OutfitColor outfitColors: controller.selectedOutfitColor
    readonly property OutfitColor mountColors: controller.selectedMountColor

    // Kept while the player looks at an outfit that lacks them.
    property bool wantsFirstAddOn: controller.selectedOutfitFirstAddOn
    property bool wantsSecondAddOn: controller.selectedOutfitSecondAddOn
    readonly property bool firstAddOn: wantsFirstAddOn && outfits.chosen.firstAddOn
    readonly property bool secondAddOn: wantsSecondAddOn && outfits.chosen.secondAddOn

    readonly property bool hasBothGenders: ![0, outfits.chosen.outfitID].includes(outfits.chosen.otherGenderOutfitID)
    readonly property bool isListedGender: outfits.chosenId === outfits.chosen.outfitID
    readonly property bool isMale: isListedGender
                                   === (outfits.chosen.outfitGender === OutfitDialogController.OutfitGenderMale)

    function chooseGender(male) {
        if (male !== isMale)
            outfits.chosenId = isListedGender ? outfits.chosen.otherGenderOutfitID : outfits.chosen.outfitID;
    }

    component ListColumn: ColumnLayout {
        Layout.preferredWidth: 1
        Layout.fillWidth: true
        Layout.alignment: Qt.AlignTop
        spacing: VelmoStyle.marginSmall
    }

    implicitWidth: 880
    caption: dressesHireling ? qsTrId("customize_hireling_caption") : qsTrId("customize_character_caption")

    footer: VelmoText {
        height: VelmoStyle.controlHeight
        verticalAlignment: Text.AlignVCenter
        styleType: "Hint"
        text: dialog.onlyTriesOn ? qsTrId("outfit_only_tried_on")
            : !dialog.ownsChoice ? qsTrId("outfit_choice_not_owned")
            : mounts.chosenId && mounts.chosenId !== controller.selectedMountID && !controller.isMounted
              ? qsTrId("outfit_mount_hint")
            : summons.chosenId && summons.chosenId !== controller.selectedSummonID ? qsTrId("outfit_summon_hint")
            : ""
    }

    buttons: [
        VelmoButton {
            objectName: "ok"
            text: qsTrId("ok")
            visible: !dialog.onlyTriesOn
            primary: !dialog.onlyTriesOn
            enabled: dialog.ownsChoice
            onClicked: controller.setCharacterConfiguration(outfits.chosenId, dialog.outfitColors, dialog.firstAddOn,
                                                            dialog.secondAddOn, mounts.chosenId, dialog.mountColors,
                                                            summons.chosenId)
        },
        VelmoButton {
            text: dialog.onlyTriesOn ? qsTrId("close") : qsTrId("cancel")
            primary: dialog.onlyTriesOn
            cancels: true
            onClicked: controller.onCancelClicked()
        }
    ]

    RowLayout {
        spacing: VelmoStyle.marginWide

        ColumnLayout {
            Layout.preferredWidth: 202
            Layout.fillWidth: false
            spacing: 0

            VelmoText {
                styleType: "Section"
                text: qsTrId("preview_caption")
            }

            OutfitPreview {
                Layout.topMargin: VelmoStyle.marginSmall
                Layout.bottomMargin: VelmoStyle.marginNormal
                moving: controller.showMovement
                showsFloor: controller.showFloor
                smoothFiltering: dialog.clientSettingSmoothFiltering
                mountTypeId: showMount.checked && !dialog.dressesHireling ? mounts.chosenId : 0
                summonTypeId: controller.showSummon && !dialog.dressesHireling ? summons.chosenId : 0
                outfitTypeId: controller.showOutfit ? outfits.chosenId : 0
                outfitColors: dialog.outfitColors
                mountColors: dialog.mountColors
                firstAddOn: dialog.firstAddOn
                secondAddOn: dialog.secondAddOn
            }

            VelmoCheckBox {
                text: qsTrId("movement_caption")
                checked: controller.showMovement
                onToggled: controller.showMovement = checked
            }

            VelmoCheckBox {
                text: qsTrId("show_outfit_caption")
                checked: controller.showOutfit
                onToggled: controller.showOutfit = checked
            }

            VelmoCheckBox {
                id: showMount

                text: qsTrId("show_mount_caption")
                visible: !dialog.dressesHireling
                checked: controller.isMounted || dialog.mode === OutfitDialogController.TryMount
            }

            VelmoCheckBox {
                text: qsTrId("show_summon_caption")
                visible: !dialog.dressesHireling
                checked: controller.showSummon
                onToggled: controller.showSummon = checked
            }

            VelmoCheckBox {
                text: qsTrId("show_floor_caption")
                checked: controller.showFloor
                onToggled: controller.showFloor = checked
            }

            VelmoPanelWithCaption {
                Layout.fillWidth: true
                Layout.fillHeight: true
                Layout.preferredHeight: 116
                Layout.topMargin: VelmoStyle.marginNormal
                caption: qsTrId("configure_caption")

                Column {
                    VelmoCheckBox {
                        objectName: "firstAddOn"
                        text: qsTrId("outfit_first_addon")
                        enabled: outfits.chosen.firstAddOn
                        checked: dialog.firstAddOn
                        onToggled: dialog.wantsFirstAddOn = checked
                    }

                    VelmoCheckBox {
                        objectName: "secondAddOn"
                        text: qsTrId("outfit_second_addon")
                        enabled: outfits.chosen.secondAddOn
                        checked: dialog.secondAddOn
                        onToggled: dialog.wantsSecondAddOn = checked
                    }

                    Column {
                        width: parent.width
                        visible: dialog.hasBothGenders

                        Item {
                            width: parent.width
                            height: VelmoStyle.marginWide

                            VelmoSeparator {
                                y: VelmoStyle.marginSmall
                                width: parent.width
                            }
                        }

                        VelmoRadioButton {
                            text: qsTrId("outfit_gender_male")
                            checked: dialog.isMale
                            onClicked: dialog.chooseGender(true)
                        }

                        VelmoRadioButton {
                            text: qsTrId("outfit_gender_female")
                            checked: !dialog.isMale
                            onClicked: dialog.chooseGender(false)
                        }
                    }
                }
            }
        }

        ColumnLayout {
            spacing: VelmoStyle.marginWide

            RowLayout {
                spacing: VelmoStyle.marginWide

                ListColumn {
                    VelmoText {
                        styleType: "Section"
                        text: qsTrId("outfit_caption")
                    }

                    OutfitChoiceList {
                        id: outfits

                        objectName: "outfits"
                        focus: true
                        source: controller.outfitsModel
                        onlyOwned: controller.showOnlyOwnOutfits
                        chosenId: controller.selectedOutfitID
                        colors: dialog.outfitColors
                        smoothFiltering: dialog.clientSettingSmoothFiltering
                        onOfferRequested: controller.onClickedOpenStoreOffer(offerId)
                    }

                    VelmoCheckBox {
                        text: qsTrId("own_outfits_caption")
                        checked: controller.showOnlyOwnOutfits
                        onToggled: controller.showOnlyOwnOutfits = checked
                    }
                }

                ListColumn {
                    visible: !dialog.dressesHireling

                    VelmoText {
                        styleType: "Section"
                        text: qsTrId("mount_caption")
                    }

                    OutfitChoiceList {
                        id: mounts

                        objectName: "mounts"
                        source: controller.mountsModel
                        offersNone: true
                        onlyOwned: controller.showOnlyOwnMounts
                        chosenId: controller.selectedMountID
                        colors: dialog.mountColors
                        // The side shows more of a mount than the front.
                        lookDirection: OutfitAppearanceInstance.WEST
                        smoothFiltering: dialog.clientSettingSmoothFiltering
                        onSelected: showMount.checked = true
                        onOfferRequested: controller.onClickedOpenStoreOffer(offerId)
                    }

                    VelmoCheckBox {
                        text: qsTrId("own_mounts_caption")
                        checked: controller.showOnlyOwnMounts
                        onToggled: controller.showOnlyOwnMounts = checked
                    }
                }

                ListColumn {
                    visible: !dialog.dressesHireling

                    VelmoText {
                        styleType: "Section"
                        text: qsTrId("summon_caption")
                    }

                    OutfitChoiceList {
                        id: summons

                        objectName: "summons"
                        source: controller.summonsModel
                        offersNone: true
                        chosenId: controller.selectedSummonID
                        smoothFiltering: dialog.clientSettingSmoothFiltering
                        onOfferRequested: controller.onClickedOpenStoreOffer(offerId)
                    }
                }
            }

            OutfitPalette {
                Layout.fillWidth: true
                colors: controller.hsvColors
                outfitColors: dialog.outfitColors
                mountColors: dialog.mountColors
                canDyeOutfit: outfits.chosen.canBeColorized
                canDyeMount: mounts.chosen.canBeColorized
                offersMount: !dialog.dressesHireling
            }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What a character can wear, ride and summon. A click shows it in the outfit dialog.
ColumnLayout {
    id: page

    property QtObject controller
    readonly property QtObject outfits: controller.outfitMountModel
    readonly property int shownType: outfits ? outfits.typeFilter : OutfitMountSummonSkinsListDataModelSortFilterProxy.Outfits

    readonly property var sources: [
        [{ id: OutfitMountSummonSkinsListDataModelSortFilterProxy.All, text: qsTrId("charinfo_outfits_sourcefilter_all") },
         { id: OutfitMountSummonSkinsListDataModelSortFilterProxy.Standard,
           text: qsTrId("charinfo_outfits_sourcefilter_standard") },
         { id: OutfitMountSummonSkinsListDataModelSortFilterProxy.Quest,
           text: qsTrId("charinfo_outfits_sourcefilter_quest") },
         { id: OutfitMountSummonSkinsListDataModelSortFilterProxy.Store,
           text: qsTrId("charinfo_outfits_sourcefilter_store") }],
        [{ id: OutfitMountSummonSkinsListDataModelSortFilterProxy.All, text: qsTrId("charinfo_mounts_sourcefilter_all") },
         { id: OutfitMountSummonSkinsListDataModelSortFilterProxy.Quest,
           text: qsTrId("charinfo_mounts_sourcefilter_quest") },
         { id: OutfitMountSummonSkinsListDataModelSortFilterProxy.Store,
           text: qsTrId("charinfo_mounts_sourcefilter_store") }],
        [{ id: OutfitMountSummonSkinsListDataModelSortFilterProxy.All,
           text: qsTrId("charinfo_summonskins_sourcefilter_all") },
         { id: OutfitMountSummonSkinsListDataModelSortFilterProxy.Standard,
           text: qsTrId("charinfo_summonskins_sourcefilter_standard") },
         { id: OutfitMountSummonSkinsListDataModelSortFilterProxy.Quest,
           text: qsTrId("charinfo_summonskins_sourcefilter_quest") }]
    ]

    /// A source that the other kind doesn't have would leave nothing to see.
    function showType(type) {
        outfits.sourceFilter = OutfitMountSummonSkinsListDataModelSortFilterProxy.All;
        outfits.typeFilter = type;
    }

    spacing: VelmoStyle.marginNormal

    RowLayout {
        Row {
            Layout.fillWidth: true
            spacing: VelmoStyle.marginWide

            VelmoRadioButton {
                id: outfitsRadioButton

                text: qsTrId("charinfo_outfitsmounts_typefilter_outfits")
                checked: page.shownType === OutfitMountSummonSkinsListDataModelSortFilterProxy.Outfits
                onClicked: page.showType(OutfitMountSummonSkinsListDataModelSortFilterProxy.Outfits)
            }

            VelmoRadioButton {
                id: mountsRadioButton

                objectName: "mountsRadioButton"
                text: qsTrId("charinfo_outfitsmounts_typefilter_mounts")
                checked: page.shownType === OutfitMountSummonSkinsListDataModelSortFilterProxy.Mounts
                onClicked: page.showType(OutfitMountSummonSkinsListDataModelSortFilterProxy.Mounts)
            }

            VelmoRadioButton {
                id: summonSkinsRadioButton

                text: qsTrId("charinfo_outfitsmounts_typefilter_summonskins")
                checked: page.shownType === OutfitMountSummonSkinsListDataModelSortFilterProxy.SummonSkins
                onClicked: page.showType(OutfitMountSummonSkinsListDataModelSortFilterProxy.SummonSkins)
            }
        }

        VelmoComboBox {
            id: sourceFilterComboBox

            readonly property var choices: page.sources[page.shownType]

            implicitWidth: 160
            textRole: "text"
            model: choices
            currentIndex: page.outfits ? choices.findIndex(choice => choice.id === page.outfits.sourceFilter) : 0
            onActivated: page.outfits.sourceFilter = choices[index].id
        }
    }

    VelmoGridView {
        id: grid

        objectName: "characterOutfits"
        Layout.fillWidth: true
        Layout.fillHeight: true
        padding: VelmoStyle.marginNormal
        cellWidth: 100
        cellHeight: 108
        model: page.outfits
        subject: page.outfits ? page.shownType + " " + page.outfits.sourceFilter : ""
        emptyText: qsTrId("noresults")

        opensByClick: true
        onActivated: currentItem.clicked()

        delegate: VelmoAbstractButton {
            id: card

            objectName: "outfit" + index
            width: grid.cellWidth - VelmoStyle.marginNormal
            height: grid.cellHeight - VelmoStyle.marginNormal
            focusPolicy: Qt.NoFocus
            onClicked: page.controller.openOutfitDialog(outfitID, isOutfit, isMount, isSummonSkin)
            background: VelmoFrame { name: card.hovered ? "button-hover" : "button" }

            VelmoFigure {
                x: VelmoStyle.marginNormal
                y: VelmoStyle.marginNormal
                width: card.width - 2 * x
                height: 70

                VelmoOutfit {
                    width: 66
                    height: 66
                    animated: card.hovered
                    doublesSmall: true
                    smoothTextureFiltering: page.controller.clientSettingSmoothFiltering
                    colors: page.outfits
                    outfit {
                        typeid: outfitID
                        firstAddOn: hasFirstAddon
                        secondAddOn: hasSecondAddon
                    }
                }
            }

            Image {
                x: card.width - width - VelmoStyle.marginWide
                y: VelmoStyle.marginWide
                source: "qrc:/images/ui/sign-store.png"
                visible: offerID !== 0

                VelmoTooltip {
                    text: isMount ? qsTrId("charinfo_outfitsmounts_tooltip_storemounts")
                                  : qsTrId("charinfo_outfitsmounts_tooltip_storeoutfits")
                }
            }

            VelmoLine {
                x: VelmoStyle.marginSmall
                y: 80
                width: card.width - 2 * x
                horizontalAlignment: Text.AlignHCenter
                text: name
            }
        }
    }
}

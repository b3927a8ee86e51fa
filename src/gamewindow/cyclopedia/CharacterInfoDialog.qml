import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The pages about a character: on the left who it is and what can be read, on the right the chosen page. A part of
/// the encyclopedia and of other dialogs.
Item {
    id: root

    /// TCharacterInfoDialogController
    property QtObject controller
    property QtObject achievementController: controller.achievementsController

    /// Choosing one that has others below it opens the first of those.
    readonly property var categories: [
        { categoryName: "charinfo_generalstats", categoryId: CharacterInfoDialogController.StatsMainMenu,
          categoryImageUrl: "qrc:/images/icon-character-generalstats.png" },
        { categoryName: "charinfo_overview", categoryId: CharacterInfoDialogController.GeneralStats, below: true,
          categoryImageUrl: "qrc:/images/icon-character-generalstats-overview.png" },
        { categoryName: "charinfo_combatstats", categoryId: CharacterInfoDialogController.CombatStats, below: true,
          categoryImageUrl: "qrc:/images/icon-character-generalstats-combatstats.png" },
        { categoryName: "charinfo_battleresults", categoryId: CharacterInfoDialogController.BattleMainMenu,
          categoryImageUrl: "qrc:/images/icon-character-battleresults.png" },
        { categoryName: "charinfo_recentdeaths", categoryId: CharacterInfoDialogController.Deaths, below: true,
          categoryImageUrl: "qrc:/images/icon-character-battleresults-recentdeaths.png" },
        { categoryName: "charinfo_recentkills", categoryId: CharacterInfoDialogController.Kills, below: true,
          categoryImageUrl: "qrc:/images/icon-character-battleresults-recentpvpkills.png" },
        { categoryName: "charinfo_achievements", categoryId: CharacterInfoDialogController.Achievements,
          categoryImageUrl: "qrc:/images/icon-character-achievement.png" },
        { categoryName: "charinfo_itemsummary", categoryId: CharacterInfoDialogController.Items,
          categoryImageUrl: "qrc:/images/icon-character-items.png" },
        { categoryName: "charinfo_outfitmountsummonskinssummary",
          categoryId: CharacterInfoDialogController.OutfitsMountsSummonSkins,
          categoryImageUrl: "qrc:/images/icon-character-outfitsmounts.png" },
        { categoryName: "charinfo_storesummary", categoryId: CharacterInfoDialogController.StorePurchases,
          categoryImageUrl: "qrc:/images/icon-character-store.png" },
        { categoryName: "charinfo_titels", categoryId: CharacterInfoDialogController.Titles,
          categoryImageUrl: "qrc:/images/icon-character-titles.png" }
    ]
    readonly property int shownCategory: categories.findIndex(entry => entry.categoryId === controller.dialogCategory)

    readonly property var pages: ({
        [CharacterInfoDialogController.GeneralStats]: generalStatsComponent,
        [CharacterInfoDialogController.CombatStats]: combatStatsComponent,
        [CharacterInfoDialogController.Deaths]: deathsComponent,
        [CharacterInfoDialogController.Kills]: killsComponent,
        [CharacterInfoDialogController.Achievements]: achievementsComponent,
        [CharacterInfoDialogController.Items]: itemsComponent,
        [CharacterInfoDialogController.OutfitsMountsSummonSkins]: outfitsMountsSummonSkinsComponent,
        [CharacterInfoDialogController.StorePurchases]: storePurchasesComponent,
        [CharacterInfoDialogController.InspectCharacter]: inspectCharacterComponent,
        [CharacterInfoDialogController.Titles]: titlesComponent
    })

    ColumnLayout {
        id: side

        width: 190
        height: root.height
        spacing: VelmoStyle.marginWide

        RowLayout {
            id: characterBox

            readonly property QtObject info: root.controller.characterBaseInfo

            spacing: VelmoStyle.marginNormal

            VelmoFigure {
                implicitWidth: 72
                implicitHeight: 68

                VelmoOutfit {
                    id: appearanceInstanceRenderer

                    width: 68
                    height: 66
                    doublesSmall: true
                    smoothTextureFiltering: root.controller.clientSettingSmoothFiltering
                    visible: characterBox.info !== null
                    colors: characterBox.info
                    outfit {
                        typeid: characterBox.info ? characterBox.info.outfitID : 0
                        firstAddOn: characterBox.info ? characterBox.info.firstAddon : false
                        secondAddOn: characterBox.info ? characterBox.info.secondAddon : false
                    }
                }
            }

            Column {
                Layout.fillWidth: true
                Layout.alignment: Qt.AlignTop
                spacing: VelmoStyle.marginNarrow

                Repeater {
                    readonly property string level: TextHelper.formatNumberWithThousandSeparators(
                                                        characterBox.info ? characterBox.info.level : 0)

                    model: characterBox.info ? [characterBox.info.name, qsTrId("charinfo_level").arg(level),
                                                characterBox.info.vocation, characterBox.info.title]
                                             : [qsTrId("charinfo_character_loading")]

                    VelmoLine {
                        width: parent.width
                        styleType: index === 0 ? "Title" : "Normal"
                        color: index === 3 ? VelmoStyle.sand : look.color
                        text: modelData
                    }
                }
            }
        }

        VelmoListView {
            id: charInfoMenu

            objectName: "characterCategories"
            Layout.fillWidth: true
            Layout.fillHeight: true
            focus: true
            model: root.categories
            currentIndex: root.shownCategory
            onSelected: {
                root.controller.setDialogCategory(root.categories[index].categoryId);
                // Also when its first page is shown already.
                currentIndex = Qt.binding(() => root.shownCategory);
            }

            // Onto a main category its first page would open again, and the way up end there.
            Keys.onUpPressed: {
                const leaves = root.categories[currentIndex - 1];
                const above = leaves && root.categories[currentIndex].below && !leaves.below ? currentIndex - 2
                                                                                              : currentIndex - 1;
                if (above >= 0)
                    root.controller.setDialogCategory(root.categories[above].categoryId);
            }

            delegate: VelmoListRow {
                id: row

                objectName: "category " + modelData.categoryName
                implicitHeight: VelmoStyle.controlHeight

                Image {
                    x: modelData.below ? 20 : VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    source: modelData.categoryImageUrl
                    visible: !modelData.below
                    smooth: false
                }

                VelmoLine {
                    x: 26
                    width: row.width - x
                    height: row.height
                    verticalAlignment: Text.AlignVCenter
                    styleType: modelData.below ? "Normal" : ""
                    text: qsTrId(modelData.categoryName)
                }
            }
        }
    }

    Item {
        id: contentArea

        x: side.width + VelmoStyle.marginWide
        width: root.width - x
        height: root.height

        Loader {
            objectName: "characterPage"
            anchors.fill: parent
            sourceComponent: root.controller.dataIsLoading ? null : root.pages[root.controller.dialogCategory]
        }

        VelmoText {
            anchors.centerIn: parent
            styleType: "Hint"
            text: qsTrId("charinfo_data_loading")
            visible: root.controller.dataIsLoading
        }
    }

    Component {
        id: generalStatsComponent

        CharacterStatisticsPage { controller: root.controller }
    }

    Component {
        id: combatStatsComponent

        CharacterCombatPage { controller: root.controller }
    }

    Component {
        id: deathsComponent

        CharacterHistoryPage {
            controller: root.controller
            entries: root.controller.characterDeaths
            descriptionTitle: qsTrId("charinfo_deathdescription_header")
        }
    }

    Component {
        id: killsComponent

        CharacterHistoryPage {
            controller: root.controller
            entries: root.controller.characterKills
            descriptionTitle: qsTrId("charinfo_killdescription_header")
            areKills: true
        }
    }

    Component {
        id: achievementsComponent

        CharacterAchievementsPage { controller: root.achievementController }
    }

    Component {
        id: itemsComponent

        CharacterItemsPage { controller: root.controller }
    }

    Component {
        id: outfitsMountsSummonSkinsComponent

        CharacterOutfitsPage { controller: root.controller }
    }

    Component {
        id: storePurchasesComponent

        CharacterPurchasesPage { purchases: root.controller.storePurchases }
    }

    Component {
        id: inspectCharacterComponent

        Item {
            Repeater {
                // Goes with its entries, without seeing them go.
                model: root.controller.inspectPlayerList.length > 0 ? [root.controller.inspectPlayerList] : []

                InspectedCharacter {
                    anchors.fill: parent
                    entries: modelData
                    smoothFiltering: root.controller.clientSettingSmoothFiltering
                }
            }
        }
    }

    Component {
        id: titlesComponent

        CharacterTitlesPage { controller: root.controller }
    }
}

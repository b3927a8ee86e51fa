import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The encyclopedia. Its tabs are documents of their own, in the order of the bar; a tab whose controller is missing
/// can't be opened.
VelmoDialog {
    id: dialog

    readonly property var tabs: [
        { tab: CyclopediaDialogController.ItemInfo, controller: controller.itemInfoDialogController,
          text: qsTrId("cyclopedia_items_function"), sign: "iteminfo" },
        { tab: CyclopediaDialogController.Monsters, controller: controller.monstersDialogController,
          text: qsTrId("cyclopedia_monsters_function"), sign: "monsterinfo" },
        { tab: CyclopediaDialogController.BonusEffects, controller: controller.bonusEffectsDialogController,
          text: qsTrId("cyclopedia_bonuseffects_function"), sign: "monsterbonusinfo" },
        { tab: CyclopediaDialogController.Map, controller: controller.mapDialogController,
          text: qsTrId("cyclopedia_map_function"), sign: "map" },
        { tab: CyclopediaDialogController.Houses, controller: controller.housesDialogController,
          text: qsTrId("cyclopedia_houses_function"), sign: "houses" },
        { tab: CyclopediaDialogController.CharacterInfo, controller: controller.characterInfoDialogController,
          text: qsTrId("cyclopedia_characterinfo_function"), sign: "characterinfo" }
    ]
    readonly property int shownTab: tabs.findIndex(entry => entry.tab === controller.dialogTab)

    width: 880
    height: 690
    caption: qsTrId("cyclopedia_dialog_caption")

    footer: [
        VelmoAmount {
            objectName: "gold"
            sunk: true
            text: dialog.controller.totalGoldBalanceString
            tooltipText: qsTrId("balance_gold_tooltip").arg(dialog.controller.inventoryGoldBalanceString)
                                                       .arg(dialog.controller.bankGoldBalanceString)
        },
        VelmoCurrentBalanceView {
            objectName: "guildGold"
            imageSource: "qrc:/images/skin/classic/icon-battlelist-own-guild.png"
            visible: storeAndResourceBalanceHelper.hasGuildBankGoldBalance
            text: TextHelper.formatNumberWithThousandSeparators(storeAndResourceBalanceHelper.guildBankGoldBalance)
            tooltipText: qsTrId("balance_guild_gold_tooltip")
        },
        VelmoAmount {
            objectName: "bonusPoints"
            width: 80
            sunk: true
            imageSource: "qrc:/images/icon-bonuspoints.png"
            text: dialog.controller.monsterBonusPointsString
            tooltipText: qsTrId("cyclopedia_bonuspoints_tooltip")
        }
    ]

    buttons: [
        VelmoButton {
            objectName: "lootContainers"
            visible: dialog.controller.dialogTab === CyclopediaDialogController.ItemInfo
            text: qsTrId("cyclopedia_lootcontainers")
            tooltipText: qsTrId("managelootcontainer_caption")
            onClicked: dialog.controller.requestOpenManageQuickLootDialog()
        },
        VelmoButton {
            objectName: "openTracker"
            visible: dialog.controller.dialogTab === CyclopediaDialogController.Monsters
            text: qsTrId("monsters_open_tracker")
            imageSource: "qrc:/images/icon-bestiarytracker-widget.png"
            onClicked: dialog.controller.monstersDialogController.requestOpenBestiaryTrackerWidget()
        },
        VelmoButton {
            objectName: "refreshHouses"
            visible: dialog.controller.dialogTab === CyclopediaDialogController.Houses
            text: qsTrId("houses_refresh")
            imageSource: "qrc:/images/icon-refresh.png"
            onClicked: dialog.controller.housesDialogController.refresh()
        },
        VelmoButton {
            objectName: "back"
            countsQuickClicks: true
            enabled: dialog.controller.backPossible
            text: qsTrId("back")
            imageSource: "qrc:/images/icon-back.png"
            onClicked: dialog.controller.requestBack()
        },
        VelmoCloseButton { objectName: "close"; onClicked: dialog.controller.requestClose() }
    ]

    ColumnLayout {
        spacing: 0

        VelmoTabBar {
            id: bar

            shownTab: dialog.shownTab
            onTabRequested: dialog.controller.requestTabSwitch(dialog.tabs[index].tab)

            Repeater {
                model: dialog.tabs

                VelmoTab {
                    objectName: "tab " + modelData.sign
                    enabled: modelData.controller !== null
                    text: modelData.text
                    imageSource: "qrc:/images/icon-cyclopedia-" + modelData.sign + ".png"
                }
            }
        }

        VelmoTabPages {
            currentIndex: dialog.shownTab

            Component { ItemInfoDialog { controller: dialog.controller.itemInfoDialogController } }
            Component { MonstersDialog { controller: dialog.controller.monstersDialogController } }
            Component { MonsterBonusEffectsDialog { controller: dialog.controller.bonusEffectsDialogController } }
            Component { CyclopediaMapDialog { controller: dialog.controller.mapDialogController } }
            Component { HousesInfoDialog { controller: dialog.controller.housesDialogController } }
            Component { CharacterInfoDialog { controller: dialog.controller.characterInfoDialogController } }
        }
    }
}

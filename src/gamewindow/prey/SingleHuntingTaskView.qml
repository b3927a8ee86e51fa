import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// One hunting task: how far it is, the creatures to choose from, or how to come by a new one.
PreyCard {
    id: card

    /// A TSinglePreyHuntingTaskController.
    property QtObject task
    /// The controller of the page.
    property QtObject prices
    property bool smoothFiltering

    readonly property bool isLocked: task.slotState === PreyDialogController.Locked
    readonly property bool isExhausted: task.slotState === PreyDialogController.Exhausted
    readonly property bool isFinished: task.slotState === PreyDialogController.Finished
    readonly property bool isHunting: isFinished || task.slotState === PreyDialogController.Running
    readonly property bool isChoosing: !isLocked && !isExhausted && !isHunting

    /// Null for a row that there isn't.
    function raceAt(row) {
        return row >= 0 && row < task.races.rowCount() ? raceReader.sourceItemDataByRowIndex(row) : null;
    }

    readonly property QtObject raceReader: AbstractItemModelHelper.wrapInHelperProxyModel(task.races)

    figureHeight: 284
    waiting: task.awaitsList
    caption: isLocked ? qsTrId("prey_locked")
           : isExhausted ? qsTrId("preyhuntingtask_exhausted_caption")
           : isHunting ? task.huntedName : qsTrId("preyhuntingtask_choose_caption")
    imageSource: isLocked ? "qrc:/images/icon-lock.png" : "qrc:/images/icon-prey-preythuntingtask.png"
    explanation: isLocked ? qsTrId("preyhuntingtask_hover_locked_slot")
               : isExhausted ? qsTrId("preyhuntingtask_hover_exhausted")
               : isFinished ? qsTrId("preyhuntingtask_hover_finish_task")
               : isHunting ? qsTrId("preyhuntingtask_hover_running", task.rewardTokens)
                                 .arg(task.amountToHunt).arg(task.huntedName).arg(task.rewardTokens)
                           : qsTrId("preyhuntingtask_hover_selected")

    Loader {
        width: parent.width
        active: card.isLocked || card.isExhausted
        sourceComponent: PreyUnlock {
            imageSource: card.isLocked ? "qrc:/images/prey-locked.png" : "qrc:/images/preyhuntingtask-none.png"
            text: card.isLocked ? qsTrId("preyhuntingtask_hover_locked_slot") : qsTrId("preyhuntingtask_hover_exhausted")
            unlockOption: card.isLocked ? card.task.unlockOption : PreyRenderInfo.UNLOCK_OPTION_NONE
            forGoodExplanation: qsTrId("preyhuntingtask_hover_unlock_slot_permanently")
            withPremiumExplanation: qsTrId("preyhuntingtask_hover_unlock_slot_temporarily")
            onUnlockForGood: card.task.unlockSlotPermanently()
            onUnlockWithPremium: card.task.unlockSlotWithPremium()
        }
    }

    Loader {
        width: parent.width
        active: card.isHunting
        sourceComponent: Column {
            readonly property string hoverText: claimReward.hoverText

            spacing: VelmoStyle.marginWide

            Row {
                spacing: VelmoStyle.marginWide

                VelmoFigure {
                    width: 160
                    height: 160

                    VelmoCreature {
                        width: 158
                        height: 158
                        raceID: card.task.huntedRace
                        smoothTextureFiltering: card.smoothFiltering
                    }
                }

                Column {
                    spacing: VelmoStyle.marginNormal

                    Image { source: "qrc:/images/preyhuntingtask-reward.png"; smooth: false }
                    VelmoText { color: VelmoStyle.gold; text: "+" + card.task.rewardTokens }
                    VelmoText { text: qsTrId("preyhuntingtask_tokens") }
                    VelmoText {
                        styleType: "Normal"
                        color: VelmoStyle.gold
                        text: qsTrId("prey_filled_star").repeat(card.task.rewardRating)
                              + qsTrId("prey_empty_star").repeat(5 - card.task.rewardRating)
                    }
                }
            }

            RowLayout {
                width: parent.width
                spacing: VelmoStyle.marginNormal

                VelmoText { styleType: "Label"; text: qsTrId("preyhuntingtask_hunted") }
                VelmoBar {
                    Layout.fillWidth: true
                    filled: card.task.amountHunted / Math.max(1, card.task.amountToHunt)
                }
                VelmoText {
                    objectName: "huntedAmount"
                    text: qsTrId("preyhuntingtask_hunted_of").arg(card.task.amountHunted).arg(card.task.amountToHunt)
                }
            }

            PreyButton {
                id: claimReward

                objectName: "claimReward"
                anchors.right: parent.right
                width: 188
                visible: card.isFinished
                calls: true
                primary: true
                imageSource: "qrc:/images/prey-gift.png"
                text: qsTrId("preyhuntingtask_claim_reward")
                explanation: qsTrId("preyhuntingtask_hover_finish_task")
                onClicked: card.task.claimReward()
            }
        }
    }

    Loader {
        width: parent.width
        height: parent.height
        active: card.isChoosing
        sourceComponent: card.task.slotState === PreyDialogController.SelectionGrid ? offeredRaces : allRaces
    }

    Component {
        id: offeredRaces

        PreyRaceGrid {
            id: grid

            readonly property var race: card.raceAt(currentIndex)

            /// Chooses the creature again, or none in a list without it.
            function findAgain(id) {
                const rows = Array.from({ length: card.task.races.rowCount() }, (_, row) => row);
                area.currentIndex = rows.findIndex(row => card.raceAt(row).id === id);
            }

            model: card.task.races
            chosenName: race !== null ? race.name : ""
            buttonText: qsTrId("preyhuntingtask_start")
            onChosen: card.task.startPreyHuntTask(race.id, gridSizes.isBig)
            options: PreyHuntSizes { id: gridSizes; race: grid.race }
            delegate: VelmoFigure {
                width: grid.cellWidth
                height: grid.cellHeight

                VelmoCreature {
                    width: grid.cellWidth - 2
                    height: grid.cellHeight - 2
                    largestFactor: 2
                    raceID: model.id
                    smoothTextureFiltering: card.smoothFiltering
                }
            }

            Connections {
                target: card.task
                // Later, since the grid itself first follows the row. It goes when the hunt begins.
                function onSlotChanged() {
                    if (grid.race !== null && card.task.slotState === PreyDialogController.SelectionGrid)
                        Qt.callLater(grid.findAgain, grid.race.id);
                }
            }
        }
    }

    Component {
        id: allRaces

        PreyRaceList {
            id: list

            readonly property var race: card.raceAt(currentIndex)

            races: card.task.races
            markRole: "isPreySelected"
            markSource: "qrc:/images/icon-prey-preycreature.png"
            buttonText: qsTrId("preyhuntingtask_start")
            onFilterRequested: card.task.setRacesFilter(text)
            onChosen: card.task.startPreyHuntTask(race.id, listSizes.isBig)
            options: PreyHuntSizes { id: listSizes; race: list.race }

            Connections {
                target: card.task
                function onSlotChanged() { list.clear(); }
            }
        }
    }

    actions: [
        PreyAction {
            objectName: "newTaskList"
            visible: !card.isHunting
            enabled: !card.isLocked
            text: qsTrId("prey_list_reroll")
            inWildcards: false
            price: TextHelper.formatNumberWithThousandSeparators(card.prices.goldRerollPrice)
            tooExpensive: card.prices.gold < card.prices.goldRerollPrice
            free: card.task.freeListRerollAvailable
            waiting: card.task.timeToFreeListRerollProgress
            waitingText: card.task.timeToFreeListReroll
            explanation: qsTrId(tooExpensive && !free ? "prey_hover_list_reroll_reactivate_too_expensive"
                                                      : "preyhuntingtask_hover_list_reroll")
            onClicked: card.task.rerollRaces()
        },
        PreyAction {
            readonly property bool listsAll: card.task.slotState === PreyDialogController.SelectionAll

            objectName: "anyTask"
            visible: !card.isHunting
            enabled: !card.isLocked
            possible: !tooExpensive && !listsAll
            text: qsTrId("prey_choose_any")
            price: card.prices.raceSelectionPrice
            tooExpensive: card.prices.wildcards < card.prices.raceSelectionPrice
            explanation: qsTrId(tooExpensive && !listsAll ? "prey_hover_choose_prey_reactivate_too_expensive"
                                                          : "preyhuntingtask_hover_select_all")
            onClicked: card.task.selectAllRaces()
        },
        PreyAction {
            readonly property bool hasBetter: !card.isFinished && card.task.rewardRating < 5

            objectName: "betterReward"
            visible: card.isHunting
            possible: hasBetter && !tooExpensive
            text: qsTrId("preyhuntingtask_reward_reroll")
            price: card.prices.rerollRewardPrice
            tooExpensive: card.prices.wildcards < card.prices.rerollRewardPrice
            explanation: qsTrId(tooExpensive && hasBetter ? "preyhuntingtask_hover_increase_reward"
                                                          : "preyhuntingtask_hover_reward_reroll")
            onClicked: card.task.rerollReward()
        },
        PreyAction {
            objectName: "cancelTask"
            visible: card.isHunting && !card.isFinished
            text: qsTrId("preyhuntingtask_cancel")
            inWildcards: false
            price: TextHelper.formatNumberWithThousandSeparators(card.prices.cancelHuntingTaskPrice)
            tooExpensive: card.prices.gold < card.prices.cancelHuntingTaskPrice
            explanation: qsTrId("preyhuntingtask_hover_cancel_task")
            onClicked: card.task.cancelHuntingTask()
        }
    ]
}

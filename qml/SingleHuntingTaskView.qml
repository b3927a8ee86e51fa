import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// One hunting task: how far it is, or the creatures to choose from.
PreyCard {
    id: card

    /// A TSinglePreyHuntingTaskController.
    property QtObject task
    /// The controller of the page.
    property QtObject prices

    readonly property bool isLocked: task.slotState === PreyDialogController.Locked
    readonly property bool isExhausted: task.slotState === PreyDialogController.Exhausted
    readonly property bool isFinished: task.slotState === PreyDialogController.Finished
    readonly property bool isHunting: isFinished || task.slotState === PreyDialogController.Running
    readonly property bool isChoosing: !isLocked && !isExhausted && !isHunting

    component HuntSize: VelmoRadioButton {
        property int kills
        property int leastReward
        property int mostReward

        width: parent.width
        text: qsTrId("preyhuntingtask_hunt_amount_caption").arg(kills)

        VelmoAmount {
            x: 110
            height: parent.height
            imageSource: "qrc:/images/preyhuntingtask-tokens.png"
            text: qsTrId("preyhuntingtask_reward_range").arg(parent.leastReward).arg(parent.mostReward)
        }
    }

    caption: isLocked ? qsTrId("prey_locked")
           : isExhausted ? qsTrId("preyhuntingtask_exhausted_caption")
           : isHunting ? task.huntedName : qsTrId("preyhuntingtask_choose_caption")
    imageSource: isLocked ? "qrc:/images/icon-lock.png" : "qrc:/images/icon-prey-preythuntingtask.png"
    explanation: isLocked ? qsTrId("preyhuntingtask_hover_locked_slot")
               : isExhausted ? qsTrId("preyhuntingtask_hover_exhausted")
               : isHunting ? qsTrId("preyhuntingtask_hover_running").arg(task.amountToHunt).arg(task.huntedName)
                                                                    .arg(task.rewardTokens)
                           : qsTrId("preyhuntingtask_hover_selected")

    Loader {
        width: parent.width
        active: card.isLocked || card.isExhausted
        sourceComponent: PreyUnlock {
            imageSource: card.isLocked ? "qrc:/images/prey-locked.png" : "qrc:/images/preyhuntingtask-none.png"
            text: card.isLocked ? qsTrId("preyhuntingtask_hover_locked_slot") : qsTrId("preyhuntingtask_hover_exhausted")
            unlockOption: card.isLocked ? card.task.unlockOption : PreyRenderInfo.UNLOCK_OPTION_NONE
            onUnlockForGood: card.task.unlockSlotPermanently()
            onUnlockWithPremium: card.task.unlockSlotWithPremium()
        }
    }

    Loader {
        width: parent.width
        active: card.isHunting
        sourceComponent: Column {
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

            VelmoButton {
                objectName: "claimReward"
                anchors.right: parent.right
                width: 188
                visible: card.isFinished
                calls: true
                primary: true
                imageSource: "qrc:/images/prey-gift.png"
                text: qsTrId("preyhuntingtask_claim_reward")
                onClicked: card.task.claimReward()
            }
        }
    }

    Loader {
        width: parent.width
        height: parent.height
        active: card.isChoosing
        sourceComponent: PreyRaceList {
            id: chooser

            readonly property var chosenRace: currentIndex >= 0 && currentIndex < races.rowCount()
                ? raceReader.sourceItemDataByRowIndex(currentIndex) : null
            readonly property QtObject raceReader: AbstractItemModelHelper.wrapInHelperProxyModel(races)

            races: card.task.races
            markRole: "isPreySelected"
            markSource: "qrc:/images/icon-prey-preycreature.png"
            buttonText: qsTrId("preyhuntingtask_start")
            onFilterRequested: card.task.setRacesFilter(text)
            onChosen: card.task.startPreyHuntTask(raceId, bigHunt.checked)
            options: [
                HuntSize {
                    checked: true
                    visible: chooser.chosenRace !== null
                    kills: chooser.chosenRace !== null ? chooser.chosenRace.smallHuntAmount : 0
                    leastReward: chooser.chosenRace !== null ? chooser.chosenRace.smallHuntAmountMinimumReward : 0
                    mostReward: chooser.chosenRace !== null ? chooser.chosenRace.smallHuntAmountMaximumReward : 0
                },
                HuntSize {
                    id: bigHunt

                    visible: chooser.chosenRace !== null
                    enabled: chooser.chosenRace !== null && chooser.chosenRace.bigHuntAmountUnlocked
                    kills: chooser.chosenRace !== null ? chooser.chosenRace.bigHuntAmount : 0
                    leastReward: chooser.chosenRace !== null ? chooser.chosenRace.bigHuntAmountMinimumReward : 0
                    mostReward: chooser.chosenRace !== null ? chooser.chosenRace.bigHuntAmountMaximumReward : 0
                }
            ]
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
            free: card.task.freeListRerollAvailable
            waiting: card.task.timeToFreeListRerollProgress
            waitingText: card.task.timeToFreeListReroll
            hoverText: qsTrId("preyhuntingtask_hover_list_reroll")
            onClicked: card.task.rerollRaces()
        },
        PreyAction {
            objectName: "anyTask"
            visible: !card.isHunting
            enabled: !card.isLocked
            text: qsTrId("prey_choose_any")
            price: card.prices.raceSelectionPrice
            hoverText: qsTrId("preyhuntingtask_hover_select_all")
            onClicked: card.task.selectAllRaces()
        },
        PreyAction {
            objectName: "betterReward"
            visible: card.isHunting
            enabled: !card.isFinished && card.task.rewardRating < 5
            text: qsTrId("preyhuntingtask_reward_reroll")
            price: card.prices.rerollRewardPrice
            hoverText: qsTrId("preyhuntingtask_hover_reward_reroll")
            onClicked: card.task.rerollReward()
        },
        PreyAction {
            objectName: "cancelTask"
            visible: card.isHunting && !card.isFinished
            text: qsTrId("preyhuntingtask_cancel")
            inWildcards: false
            price: TextHelper.formatNumberWithThousandSeparators(card.prices.cancelHuntingTaskPrice)
            hoverText: qsTrId("preyhuntingtask_hover_cancel_task")
            onClicked: card.task.cancelHuntingTask()
        }
    ]
}

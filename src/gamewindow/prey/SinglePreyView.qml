import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// One prey: the creature and its bonus, the creatures to choose from, or how to come by one.
PreyCard {
    id: card

    /// A TPreyRenderInfo.
    property QtObject prey
    /// The controller of the page.
    property QtObject prices
    readonly property string choiceExplanation: qsTrId(prey.isInactive ? "prey_hover_confirm_reactivate"
                                                                       : "prey_hover_confirm_switch_creature")

    component Extension: VelmoRadioButton {
        id: extension

        property int type
        property string explanation
        readonly property string hoverText: (hovered || activeFocus) && explanation !== ""
                                            ? explanation + " " + qsTrId("prey_hover_currency_spend_warning") : ""
        property alias price: price.text
        property bool tooExpensive: false

        width: parent.width
        checked: card.prey.automaticPreyExtendType === type
        onClicked: card.prey.autoExtendPreydClicked(type)
        // The server decides; until it has, the old choice stands.
        autoExclusive: false
        onToggled: checked = Qt.binding(() => card.prey.automaticPreyExtendType === type)

        VelmoAmount {
            id: price

            x: parent.width - width
            height: parent.height
            visible: text !== ""
            styleType: extension.tooExpensive ? "ModifierNegative" : ""
            imageSource: "qrc:/images/icon-prey-wildcard.png"
        }
    }

    waiting: prey.awaitsList
    caption: prey.isLocked ? qsTrId("prey_locked")
           : prey.isSelecting ? qsTrId(prey.isGridSelecting ? "prey_select_your_prey" : "prey_select_any")
           : prey.isActive ? prey.monsterName : qsTrId("prey_inactive")
    imageSource: prey.isLocked ? "qrc:/images/icon-lock.png" : "qrc:/images/icon-prey-preycreature.png"
    explanation: prey.isLocked ? qsTrId("prey_hover_prey_view_locked")
               : prey.isActive ? prey.preyDescription + "\n" + qsTrId("prey_hover_prey_view_active")
               : prey.isSelecting ? qsTrId(prey.isInactive ? "prey_hover_creature_reactivate"
                                                           : "prey_hover_creature_switch_creature")
                                  : qsTrId("prey_hover_prey_view_inactive")

    Loader {
        width: parent.width
        active: !card.prey.isActive && !card.prey.isSelecting
        sourceComponent: PreyUnlock {
            imageSource: card.prey.isLocked ? "qrc:/images/prey-locked.png" : "qrc:/images/prey-noprey.png"
            text: card.prey.isLocked ? qsTrId("prey_locked_description") : qsTrId("prey_inactive_description")
            unlockOption: card.prey.unlockOption
            forGoodExplanation: qsTrId("prey_hover_unlock_permanently")
            withPremiumExplanation: qsTrId("prey_hover_unlock_temporarily")
            onUnlockForGood: card.prey.unlockPermanentlyClicked()
            onUnlockWithPremium: card.prey.unlockWithPermiumClicked()
        }
    }

    Loader {
        width: parent.width
        active: card.prey.isActive
        sourceComponent: Column {
            readonly property string hoverText: anotherBonus.hoverText || sameBonus.hoverText

            spacing: VelmoStyle.marginNormal

            Row {
                spacing: VelmoStyle.marginWide

                VelmoFigure {
                    width: 130
                    height: 130

                    AppearanceInstanceSpriteViewer {
                        width: 128
                        height: 128
                        fixedScaleFactor: 4
                        smoothTextureFiltering: card.prices.clientSettingSmoothFiltering
                        appearanceInstanceSpriteInfo: card.prey.monsterIcon
                    }
                }

                Column {
                    spacing: VelmoStyle.marginSmall

                    Image { source: "qrc:" + card.prey.bonusIcon; smooth: false }
                    VelmoText { objectName: "bonusValue"; color: VelmoStyle.positive; text: card.prey.bonusValueText }
                    VelmoText { text: card.prey.bonusTypeText }
                    VelmoText { styleType: "Normal"; color: VelmoStyle.gold; text: card.prey.bonusGradeText }
                }
            }

            RowLayout {
                width: parent.width
                spacing: VelmoStyle.marginNormal

                VelmoText { styleType: "Label"; text: qsTrId("prey_time_left") }
                VelmoBar { Layout.fillWidth: true; filled: card.prey.timeLeftProgress }
                VelmoText { objectName: "timeLeft"; text: card.prey.timeLeft }
            }

            VelmoText { styleType: "Label"; text: qsTrId("prey_when_time_is_over") }

            Column {
                width: parent.width

                Extension { type: PreyRenderInfo.NOT_EXTENDING; text: qsTrId("prey_auto_extend_end") }
                Extension {
                    id: anotherBonus

                    type: PreyRenderInfo.BONUS_REROLL
                    text: qsTrId("prey_auto_reroll")
                    explanation: qsTrId("prey_hover_auto_reroll")
                    price: card.prices.bonusRerollPrice
                    tooExpensive: card.prices.bonusRerollTooExpensive
                }
                Extension {
                    id: sameBonus

                    type: PreyRenderInfo.LOCK_PREY
                    text: qsTrId("prey_lock_prey")
                    explanation: qsTrId("prey_hover_lock_prey")
                    price: card.prices.choosePreyPrice
                    tooExpensive: card.prices.choosePreyTooExpensive
                }
            }
        }
    }

    Loader {
        width: parent.width
        height: parent.height
        active: card.prey.isGridSelecting
        sourceComponent: PreyRaceGrid {
            id: grid

            model: card.prey.listRerollData
            chosenName: currentIndex >= 0 && currentIndex < model.length ? model[currentIndex].monsterName : ""
            buttonText: qsTrId("prey_choose")
            explanation: qsTrId("prey_selected").arg(chosenName) + " " + card.choiceExplanation
            onChosen: card.prey.confirmGridPreyCreatureClicked(index)
            delegate: VelmoFigure {
                width: grid.cellWidth
                height: grid.cellHeight

                AppearanceInstanceSpriteViewer {
                    width: grid.cellWidth - 2
                    height: grid.cellHeight - 2
                    fixedScaleFactor: 2
                    smoothTextureFiltering: card.prices.clientSettingSmoothFiltering
                    appearanceInstanceSpriteInfo: modelData.monsterIcon
                }
            }
        }
    }

    Loader {
        width: parent.width
        height: parent.height
        active: card.prey.isBestiarySelecting
        sourceComponent: PreyRaceList {
            races: card.prey.bestiarySelectionModel
            markRole: "isHuntingTaskSelected"
            markSource: "qrc:/images/icon-prey-preythuntingtask.png"
            buttonText: qsTrId("prey_choose")
            explanation: qsTrId("prey_selected").arg(chosenName) + " " + card.choiceExplanation
            onFilterRequested: card.prey.setMonsterRacesFilter(text)
            onChosen: card.prey.confirmBestiaryPreyCreatureClicked(area.entryAt(index).id)
        }
    }

    actions: [
        PreyAction {
            objectName: "newList"
            enabled: !card.prey.isLocked
            text: qsTrId("prey_list_reroll")
            inWildcards: false
            price: card.prices.listRerollPrice
            tooExpensive: card.prices.listRerollTooExpensive
            free: card.prey.hasFreeListReroll
            waiting: card.prey.timeToFreeListRerollProgress
            waitingText: card.prey.timeToFreeListReroll
            explanation: tooExpensive && !free ? qsTrId("prey_hover_list_reroll_reactivate_too_expensive")
                       : card.prey.isInactive
                         ? qsTrId("prey_hover_list_reroll_reactivate") + " " + qsTrId("prey_hover_reactivate")
                         : qsTrId("prey_hover_list_reroll_switch_creature") + " " + qsTrId("prey_hover_refresh")
            onClicked: card.prey.listRerollClicked()
        },
        PreyAction {
            objectName: "anyCreature"
            enabled: !card.prey.isLocked
            possible: !card.prey.isBestiarySelecting
            text: qsTrId("prey_choose_any")
            price: card.prices.choosePreyPrice
            tooExpensive: card.prices.choosePreyTooExpensive
            explanation: qsTrId(tooExpensive && possible ? "prey_hover_choose_prey_reactivate_too_expensive"
                                : card.prey.isInactive ? "prey_hover_choose_prey_reactivate"
                                                       : "prey_hover_choose_prey_switch_creature")
            onClicked: card.prey.choosePreyClicked()
        },
        PreyAction {
            objectName: "newBonus"
            enabled: !card.prey.isLocked
            possible: !card.prey.isInactive
            text: qsTrId("prey_bonus_reroll")
            price: card.prices.bonusRerollPrice
            tooExpensive: card.prices.bonusRerollTooExpensive
            explanation: qsTrId(!possible ? "prey_hover_bonus_reroll_inactive"
                                : tooExpensive ? "prey_hover_bonus_reroll_get_more_in_store"
                                : card.prey.bonusGrade < card.prey.maximumBonusGrade
                                  ? "prey_hover_bonus_reroll" : "prey_hover_bonus_reroll_shorter")
            onClicked: card.prey.rerollPreyBonusClicked()
        }
    ]
}

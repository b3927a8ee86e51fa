import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The preys and the hunting tasks in a line each. A click on either half opens its page.
VelmoSidebarWidget {
    id: widget

    caption: qsTrId("prey_caption")
    iconSource: "qrc:/images/skin/classic/icon-prey-widget.png"
    helpCaption: qsTrId("preywidget_lenshelp_caption")
    help: qsTrId("preywidget_lenshelp")
    minContentHeight: 204
    maxContentHeight: minContentHeight

    Column {
        y: VelmoStyle.marginSmall
        width: parent.width
        spacing: VelmoStyle.marginSmall

        PreyWidgetHalf {
            objectName: "preys"
            caption: "Prey Creatures"
            onClicked: widget.widgetController.requestOpenPreyDialog()
            rows: Repeater {
                model: widget.widgetController.preyList

                PreyWidgetRow {
                    readonly property int extension: modelData.automaticPreyExtendType
                    readonly property bool failing: extension === PreyRenderInfo.BONUS_REROLL
                        ? !widget.widgetController.bonusRerollpossible : !widget.widgetController.lockPreyPossible

                    active: modelData.isActive
                    name: active ? modelData.monsterName : qsTrId(modelData.isLocked ? "prey_locked" : "prey_inactive")
                    filled: modelData.timeLeftProgress
                    signs: !active ? ["/images/prey-bonus-none-small.png"]
                         : [extension === PreyRenderInfo.NOT_EXTENDING ? "/images/prey-auto-extend-disabled.png"
                            : "/images/prey-" + (extension === PreyRenderInfo.LOCK_PREY ? "lock-prey" : "auto-reroll")
                              + "-enabled" + (failing ? "-failing" : "") + ".png",
                            modelData.bonusIconSmall]
                    tooltipText: active ? [modelData.preyDescription, modelData.timeLeft,
                                           qsTrId("prey_widget_tooltip_click_widget")].join("\n")
                                        : qsTrId(modelData.isLocked ? "prey_hover_prey_view_locked"
                                                                    : "prey_widget_tooltip_inactive")
                    picture: AppearanceInstanceSpriteViewer {
                        width: 22
                        height: 22
                        smoothTextureFiltering: true
                        appearanceInstanceSpriteInfo: modelData.monsterIcon
                    }
                }
            }
        }

        PreyWidgetHalf {
            objectName: "huntingTasks"
            caption: "Hunting Tasks"
            onClicked: widget.widgetController.requestOpenPreyHuntingTasksDialog()
            rows: Repeater {
                model: widget.widgetController.preyHuntingTaskList

                PreyWidgetRow {
                    readonly property bool locked: modelData.slotState === PreyDialogController.Locked
                    readonly property bool exhausted: modelData.slotState === PreyDialogController.Exhausted
                    readonly property bool finished: modelData.slotState === PreyDialogController.Finished

                    active: modelData.huntedRace !== 0
                    name: active ? modelData.huntedName
                                 : qsTrId(locked ? "prey_locked" : "preyhuntingtask_exhausted_caption")
                    filled: modelData.amountHunted / Math.max(1, modelData.amountToHunt)
                    barColor: finished ? VelmoStyle.positive : VelmoStyle.bronzeLight
                    signs: finished ? ["/images/icon-yes.png", "/images/preyhuntingtask-tokens.png"]
                         : active ? ["/images/preyhuntingtask-tokens.png"] : []
                    tooltipText: active ? qsTrId("preyhuntingtask_hunted_of").arg(modelData.amountHunted)
                                                                             .arg(modelData.amountToHunt)
                                          + "\n" + qsTrId("preyhuntingtask_widget_tooltip_click_widget")
                                        : qsTrId(locked ? "preyhuntingtask_hover_locked_slot"
                                                 : exhausted ? "preyhuntingtask_widget_tooltip_exhausted"
                                                             : "preyhuntingtask_widget_tooltip_inactive")
                    picture: VelmoRace {
                        raceID: modelData.huntedRace
                        smoothTextureFiltering: true
                    }
                }
            }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The streak of collected days with its bonuses, the rewards of the coming days, or the streak's history.
VelmoDialog {
    id: wall

    readonly property int streakState: controller.dailyRewardStreakState
    readonly property int streak: controller.rewardStreakLength
    readonly property bool needsJokers: controller.jokersNeededForCollecting > 0
    readonly property bool hasJokers: controller.jokersNeededForCollecting <= controller.dailyRewardJokerAmount
    readonly property bool expired: streakState === VelmoEnums.Expired

    /// Has room for the arrows.
    readonly property int gapBetweenDays: 14
    readonly property string flame: expired || streak < 2 ? "default" : streak < 4 ? "bronze" : streak < 7 ? "silver" : "gold"
    readonly property string news: {
        switch (streakState) {
        case VelmoEnums.AlreadyCollected:
            return qsTrId("rewardwall_reward_streak_already_collected");
        case VelmoEnums.Expired:
            return hasJokers ? qsTrId("rewardwall_streak_can_be_saved") : qsTrId("rewardwall_streak_is_lost");
        case VelmoEnums.Running:
            return !needsJokers ? qsTrId("rewardwall_reward_streak_running")
                 : hasJokers ? qsTrId("rewardwall_reward_streak_protected")
                 : qsTrId("rewardwall_reward_streak_not_protected");
        case VelmoEnums.NeverCollected:
            return qsTrId("rewardwall_reward_streak_never_collected");
        default:
            return qsTrId("rewardwall_reward_streak_already_frozen");
        }
    }

    function requestCollection() {
        controller.collectRewardButtonClicked();
    }

    /// Collecting asks first whenever it costs something.
    function returnPressed() {
        if (!history.checked && !controller.isDailyRewardLocked)
            requestCollection();
    }

    width: 762
    caption: qsTrId("rewardwall_caption")
    Component.onCompleted: {
        const next = days.itemAt(controller.nextDailyRewardPosition);
        if (next !== null && next.collectable)
            next.takeKeyboard();
    }
    footer: [
        VelmoAmount {
            sunk: true
            implicitWidth: 74
            imageSource: "qrc:/images/dailyreward/icon-instantaccess.png"
            text: controller.instantRewardAccessAmount

            VelmoTooltip { text: qsTrId("rewardwall_instant_access_tooltip") }
        },
        VelmoButton {
            objectName: "moreAccesses"
            color: "blue"
            imageSource: "qrc:/images/ui/sign-store.png"
            tooltipText: qsTrId("rewardwall_get_more_instant_reward_access_tooltip")
            onClicked: controller.getMoreInstantRewardAccessClicked()
        },
        VelmoAmount {
            sunk: true
            implicitWidth: 74
            imageSource: "qrc:/images/dailyreward/icon-joker.png"
            text: qsTrId("rewardwall_joker_count").arg(controller.dailyRewardJokerAmount).arg(controller.maxDailyRewardJokerAmount)

            VelmoTooltip { text: controller.jokersNeededCurrencyViewhHoverText(); useRichText: true }
        }
    ]
    buttons: [
        VelmoButton {
            id: history

            objectName: "history"
            checkable: true
            imageSource: "qrc:/images/ui/sign-history.png"
            text: qsTrId("history")
            onClicked: if (checked) controller.historyButtonClicked()
        },
        VelmoButton {
            objectName: "close"
            cancels: true
            text: qsTrId("close")
            onClicked: controller.close()
        }
    ]

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        VelmoWell {
            implicitHeight: 62

            Item {
                x: VelmoStyle.marginWide
                width: 48
                height: parent.height

                Image {
                    anchors.centerIn: parent
                    source: "qrc:/images/dailyreward/icon-rewardstreak-" + wall.flame + ".png"
                    smooth: false
                }

                VelmoText {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 34
                    styleType: "Large"
                    style: Text.Outline
                    text: wall.streak
                }

                VelmoTooltip { text: controller.rewardStreakLengthHoverText(); useRichText: true }
            }

            ColumnLayout {
                x: 72
                width: 400
                anchors.verticalCenter: parent.verticalCenter
                spacing: VelmoStyle.marginSmall

                VelmoText {
                    objectName: "streak"
                    styleType: "Title"
                    text: qsTrId("rewardwall_streak", wall.streak).arg(wall.streak)
                }

                RowLayout {
                    spacing: VelmoStyle.marginWide

                    VelmoBar {
                        Layout.preferredWidth: 240
                        filled: controller.rewardStreakTimeLeftProgress
                    }

                    VelmoText {
                        styleType: wall.expired ? "ModifierNegative" : ""
                        text: controller.rewardStreakTimeLeft
                    }

                    VelmoText {
                        Layout.fillWidth: true
                        styleType: "Label"
                        elide: Text.ElideRight
                        text: wall.streakState === VelmoEnums.Running ? qsTrId("rewardwall_left_to_collect")
                            : wall.streakState === VelmoEnums.AlreadyCollected ? qsTrId("rewardwall_collected_today")
                            : ""
                    }
                }
            }

            VelmoNotice {
                x: 490
                width: parent.width - x - VelmoStyle.marginWide
                anchors.verticalCenter: parent.verticalCenter
                imageSource: wall.expired || (wall.needsJokers && !wall.hasJokers) ? "qrc:/images/icon-warning-small.png"
                                                                                  : "qrc:/images/icon-yes.png"
                text: wall.needsJokers ? wall.news + "\n" + qsTrId("rewardwall_jokers_needed").arg(controller.jokersNeededForCollecting)
                                       : wall.news

                VelmoTooltip { text: controller.rewardStreakStateHoverText(); useRichText: true }
            }
        }

        Item {
            Layout.fillWidth: true
            implicitHeight: offers.implicitHeight

            ColumnLayout {
                id: offers

                width: parent.width
                visible: !history.checked
                spacing: VelmoStyle.marginNormal

                VelmoText {
                    styleType: "Section"
                    text: qsTrId("rewardwall_resting_area_bonuses_header")
                }

                RowLayout {
                    spacing: wall.gapBetweenDays

                    Repeater {
                        model: controller.restingAreaBonuses

                        VelmoWell {
                            readonly property bool locked: modelData.isLockedByPremium || modelData.isLockedByRewardStreakLength

                            Layout.preferredWidth: 100
                            implicitHeight: 42

                            Image {
                                x: VelmoStyle.marginSmall
                                anchors.verticalCenter: parent.verticalCenter
                                source: "image://resting-area-bonuses-levels/" + index
                                opacity: parent.locked ? 0.4 : 1
                                smooth: false
                            }

                            VelmoText {
                                x: 42
                                y: VelmoStyle.marginSmall
                                styleType: parent.locked ? "Hint" : ""
                                text: qsTrId("rewardwall_days", modelData.neededRewardStreakLength)
                                          .arg(modelData.neededRewardStreakLength)
                            }

                            Row {
                                x: 42
                                y: 21
                                spacing: VelmoStyle.marginSmall

                                Image {
                                    source: parent.parent.locked ? "qrc:/images/icon-lock-red.png" : "qrc:/images/icon-yes.png"
                                    smooth: false
                                }

                                Image {
                                    visible: parent.parent.locked && modelData.needsPremium
                                    source: "qrc:/images/premium/icon-premium-small.png"
                                    smooth: false
                                }

                                VelmoText {
                                    visible: !parent.parent.locked
                                    styleType: "Normal"
                                    color: VelmoStyle.positive
                                    text: qsTrId("rewardwall_bonus_active")
                                }
                            }

                            VelmoTooltip { text: controller.restingBonusHoverText(index); useRichText: true }
                        }
                    }
                }

                RowLayout {
                    VelmoText {
                        Layout.fillWidth: true
                        styleType: "Section"
                        text: qsTrId("rewardwall_daily_rewards_header")
                    }

                    Image {
                        visible: controller.isPremium
                        source: "qrc:/images/premium/icon-premium-small.png"
                        smooth: false
                    }

                    VelmoText {
                        styleType: "Label"
                        text: controller.isPremium ? qsTrId("rewardwall_premium_rewards_active")
                                                   : qsTrId("rewardwall_get_better_rewards_with_premium")
                    }

                    VelmoButton {
                        objectName: "getPremium"
                        visible: !controller.isPremium
                        color: "blue"
                        text: qsTrId("get_premium")
                        onClicked: controller.getPremiumClicked()
                    }
                }

                RowLayout {
                    Layout.rightMargin: wall.gapBetweenDays
                    spacing: wall.gapBetweenDays

                    Repeater {
                        id: days

                        model: controller.dailyRewards

                        RewardWallDay {
                            Layout.preferredWidth: 90
                            number: index + 1
                            reward: modelData
                            collected: index < controller.nextDailyRewardPosition
                            next: index === controller.nextDailyRewardPosition
                            isLast: index === days.count - 1
                            onCollectRequested: wall.requestCollection()
                        }
                    }
                }
            }

            VelmoTableView {
                anchors.fill: parent
                visible: history.checked
                enabled: visible
                objectName: "historyTable"
                model: controller.history
                emptyText: qsTrId("rewardwall_no_history")

                VelmoTableColumn {
                    title: qsTrId("rewardwall_history_timestamp_header")
                    role: "timestamp"
                    width: 150
                    sortable: false
                }

                VelmoTableColumn {
                    title: qsTrId("rewardwall_history_reward_streak_header")
                    role: "newRewardStreakLength"
                    width: 60
                    alignment: Text.AlignRight
                    sortable: false
                }

                VelmoTableColumn {
                    title: qsTrId("rewardwall_history_event_header")
                    role: "description"
                    stretches: true
                    sortable: false
                    delegate: Item {
                        Image {
                            x: VelmoStyle.marginNormal
                            y: Math.floor((parent.height - height) / 2)
                            visible: record !== null && record.changedBySupport
                            source: "qrc:/images/ui/sign-details.png"
                            smooth: false

                            VelmoTooltip { text: qsTrId("rewardwall_history_changed_by_support_tooltip") }
                        }

                        VelmoText {
                            anchors.fill: parent
                            leftPadding: 26
                            verticalAlignment: Text.AlignVCenter
                            styleType: "Normal"
                            elide: Text.ElideRight
                            text: value

                            VelmoTooltip { elided: parent }
                        }
                    }
                }
            }
        }
    }
}

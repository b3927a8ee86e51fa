import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The streak of collected days with its bonuses, the reward of each day, or the streak's history.
VelmoDialog {
    id: wall

    /// Has room for the arrows.
    readonly property int gapBetweenDays: 14

    function requestCollection() {
        controller.collectRewardButtonClicked();
    }

    /// Collecting asks before it takes an instant access.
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
            tooltipText: qsTrId("rewardwall_instant_access_tooltip")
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
            tooltipText: controller.jokersNeededCurrencyViewhHoverText()
            useRichTooltip: true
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
        VelmoCloseButton {
            objectName: "close"
            primary: false
            onClicked: controller.close()
        }
    ]

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        RewardWallStreak { controller: wall.controller }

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

                        RewardWallBonus {
                            Layout.preferredWidth: 100
                            controller: wall.controller
                            number: index
                            bonus: modelData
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

                    VelmoPremiumButton {
                        objectName: "getPremium"
                        visible: !controller.isPremium
                        imageSource: ""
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
                            controller: wall.controller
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

            RewardWallHistory {
                anchors.fill: parent
                visible: history.checked
                enabled: visible
                objectName: "historyTable"
                controller: wall.controller
            }
        }
    }
}

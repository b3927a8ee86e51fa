import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// For how many days the player has collected, how long the streak still holds, and what may save it.
VelmoWell {
    id: well

    required property QtObject controller
    readonly property int streakState: controller.dailyRewardStreakState
    /// Until the next reward is ready. The state alone doesn't tell: it is that of the moment when the wall was opened.
    readonly property bool waits: streakState === VelmoEnums.AlreadyCollected && controller.isDailyRewardLocked
    readonly property int streak: controller.rewardStreakLength
    readonly property bool needsJokers: controller.jokersNeededForCollecting > 0
    readonly property bool hasJokers: controller.jokersNeededForCollecting <= controller.dailyRewardJokerAmount
    readonly property bool expired: streakState === VelmoEnums.Expired
    readonly property string flame: expired || streak < 2 ? "default" : streak < 4 ? "bronze" : streak < 7 ? "silver" : "gold"
    readonly property string news: {
        switch (streakState) {
        case VelmoEnums.AlreadyCollected:
            return waits ? qsTrId("rewardwall_reward_streak_already_collected")
                         : qsTrId("rewardwall_reward_streak_running");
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

    implicitHeight: 62

    Item {
        x: VelmoStyle.marginWide
        width: 48
        height: parent.height

        Image {
            anchors.centerIn: parent
            source: "qrc:/images/dailyreward/icon-rewardstreak-" + well.flame + ".png"
            smooth: false
        }

        VelmoText {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 34
            styleType: "Large"
            style: Text.Outline
            text: well.streak
        }

        VelmoTooltip { text: controller.rewardStreakLengthHoverText; useRichText: true }
    }

    ColumnLayout {
        x: 72
        width: 400
        anchors.verticalCenter: parent.verticalCenter
        spacing: VelmoStyle.marginSmall

        VelmoText {
            objectName: "streak"
            styleType: "Title"
            text: qsTrId("rewardwall_streak", well.streak).arg(well.streak)
        }

        RowLayout {
            spacing: VelmoStyle.marginWide

            VelmoBar {
                Layout.preferredWidth: 240
                filled: controller.rewardStreakTimeLeftProgress
            }

            VelmoLine {
                Layout.maximumWidth: 64
                styleType: well.expired ? "ModifierNegative" : ""
                text: controller.rewardStreakTimeLeft
            }

            VelmoLine {
                Layout.fillWidth: true
                styleType: "Label"
                text: well.streakState === VelmoEnums.Running ? qsTrId("rewardwall_left_to_collect")
                    : well.waits ? qsTrId("rewardwall_collected_today")
                    : ""
            }
        }
    }

    VelmoNotice {
        x: 490
        width: parent.width - x - VelmoStyle.marginWide
        anchors.verticalCenter: parent.verticalCenter
        imageSource: well.expired || (well.needsJokers && !well.hasJokers) ? "qrc:/images/icon-warning-small.png"
                                                                          : "qrc:/images/icon-yes.png"
        text: well.needsJokers ? well.news + "\n" + qsTrId("rewardwall_jokers_needed").arg(controller.jokersNeededForCollecting)
                               : well.news

        VelmoTooltip { text: controller.rewardStreakStateHoverText; useRichText: true }
    }
}

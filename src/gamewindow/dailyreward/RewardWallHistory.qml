import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What has happened to the streak so far.
VelmoTableView {
    required property QtObject controller

    model: controller.history
    emptyText: controller.isHistoryKnown ? qsTrId("rewardwall_no_history") : qsTrId("data_loading_wait")

    VelmoTableColumn {
        title: qsTrId("rewardwall_history_timestamp_header")
        role: "timestamp"
        width: 150
    }

    VelmoTableColumn {
        title: qsTrId("rewardwall_history_reward_streak_header")
        role: "newRewardStreakLength"
        alignment: Text.AlignRight
    }

    VelmoTableColumn {
        title: qsTrId("rewardwall_history_event_header")
        role: "description"
        stretches: true
        delegate: VelmoTableCell {
            leftPadding: 26
            rightPadding: 0

            Image {
                x: VelmoStyle.marginNormal
                y: Math.floor((parent.height - height) / 2)
                visible: record.changedBySupport
                source: "qrc:/images/ui/sign-details.png"
                smooth: false

                VelmoTooltip { text: qsTrId("rewardwall_history_changed_by_support_tooltip") }
            }
        }
    }
}

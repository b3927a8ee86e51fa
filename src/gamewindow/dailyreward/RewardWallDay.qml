import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// A day of the reward wall: what there is, and whether it was collected, can be now, or waits.
VelmoWell {
    id: day

    property int number
    /// A TQmlDailyReward.
    property QtObject reward
    property bool collected: false
    property bool next: false

    readonly property bool collectable: next && !controller.isDailyRewardLocked
    readonly property string kind: reward.isPickItemsReward ? "pickitems" : reward.containsXPBoost ? "xpboost" : "fixeditems"

    signal collectRequested()

    function takeKeyboard() {
        collect.forceActiveFocus(Qt.TabFocusReason);
    }

    implicitHeight: 126
    opacity: collected ? 0.6 : 1

    Rectangle {
        anchors.fill: parent
        anchors.margins: 1
        visible: day.next
        color: VelmoStyle.select
    }

    VelmoTooltip { text: controller.dailyRewardHoverText(day.number - 1); useRichText: true }

    VelmoText {
        width: parent.width
        y: VelmoStyle.marginNormal
        horizontalAlignment: Text.AlignHCenter
        styleType: day.next ? "" : "Label"
        text: qsTrId("rewardwall_day").arg(day.number)
    }

    Image {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 28
        source: "qrc:/images/dailyreward/icon-reward-" + day.kind + ".png"
        smooth: false
    }

    VelmoText {
        width: parent.width
        y: 74
        horizontalAlignment: Text.AlignHCenter
        styleType: "Normal"
        elide: Text.ElideRight
        text: ({
            pickitems: qsTrId("rewardwall_reward_pickitems"),
            xpboost: qsTrId("rewardwall_reward_xpboost"),
            fixeditems: qsTrId("rewardwall_reward_fixeditems")
        })[day.kind]
    }

    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 96
        visible: day.collected
        spacing: VelmoStyle.marginSmall

        Image {
            source: "qrc:/images/icon-yes.png"
            smooth: false
        }

        VelmoText {
            styleType: "Hint"
            text: qsTrId("rewardwall_collected")
        }
    }

    VelmoButton {
        id: collect

        objectName: "collect"
        x: VelmoStyle.marginSmall
        y: 96
        width: parent.width - 2 * x
        visible: day.collectable
        primary: true
        calls: true
        text: qsTrId("rewardwall_collect")
        tooltipText: qsTrId("rewardwall_collect_tooltip")
        onClicked: day.collectRequested()
    }

    VelmoBar {
        x: VelmoStyle.marginSmall
        y: 98
        width: parent.width - 2 * x
        height: 16
        visible: day.next && !day.collectable
        filled: 1 - controller.dailyRewardTimeToUnlockProgress
        text: controller.dailyRewardTimeToUnlock
    }
}

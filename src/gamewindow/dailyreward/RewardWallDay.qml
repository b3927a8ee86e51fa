import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// A day of the reward wall: what there is, and whether it was collected, can be now, or waits. Beside it an arrow
/// leads to the next day, and from the last one back to the first.
VelmoWell {
    id: day

    property QtObject controller
    property int number
    /// A TQmlDailyReward.
    property QtObject reward
    property bool collected: false
    property bool next: false
    property bool isLast: false

    readonly property bool collectable: next && !controller.isDailyRewardLocked
    /// Whether or when it can be collected.
    readonly property string whenToCollect: controller.dailyRewardStateHoverTexts[number - 1] || ""
    readonly property string kind: reward.isPickItemsReward ? "pickitems" : reward.containsXPBoost ? "xpboost" : "fixeditems"

    signal collectRequested()

    function takeKeyboard() {
        collect.forceActiveFocus(Qt.TabFocusReason);
    }

    implicitHeight: 126

    Rectangle {
        anchors.fill: parent
        anchors.margins: 1
        visible: day.next
        color: VelmoStyle.select
    }

    VelmoTooltip {
        text: day.whenToCollect + "<br><br>" + controller.dailyRewardHoverText(day.number - 1)
        useRichText: true
    }

    VelmoText {
        width: parent.width
        y: VelmoStyle.marginNormal
        horizontalAlignment: Text.AlignHCenter
        styleType: day.next ? "Section" : "Normal"
        text: qsTrId("rewardwall_day").arg(day.number)
    }

    VelmoFigure {
        x: Math.floor((parent.width - width) / 2)
        y: 27
        width: 50
        height: 50

        Image {
            source: "qrc:/images/dailyreward/icon-reward-" + day.kind + ".png"
            smooth: false
        }
    }

    VelmoLine {
        width: parent.width
        y: 79
        horizontalAlignment: Text.AlignHCenter
        styleType: "Normal"
        text: ({
            pickitems: qsTrId("rewardwall_reward_pickitems"),
            xpboost: qsTrId("rewardwall_reward_xpboost"),
            fixeditems: qsTrId("rewardwall_reward_fixeditems")
        })[day.kind]
    }

    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 101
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
        y: 99
        width: parent.width - 2 * x
        visible: day.collectable
        primary: true
        calls: true
        text: qsTrId("rewardwall_collect")
        onClicked: day.collectRequested()

        VelmoTooltip { text: day.whenToCollect; useRichText: true }
    }

    VelmoBar {
        x: VelmoStyle.marginSmall
        y: 102
        width: parent.width - 2 * x
        height: 16
        visible: day.next && !day.collectable
        filled: controller.dailyRewardTimeToUnlockProgress
        text: controller.dailyRewardTimeToUnlock
    }

    Rectangle {
        anchors.fill: parent
        visible: day.collected
        color: VelmoStyle.oak
        opacity: 0.45
    }

    Image {
        x: parent.width + (day.isLast ? 1 : 5)
        y: Math.floor((parent.height - height) / 2)
        source: "qrc:/images/dailyreward/icon-rewardarrow-" + (day.isLast ? "loop-" : "")
                + (day.collected ? "active" : "inactive") + ".png"
        smooth: false
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The two sizes of a hunt for a creature. The small one is chosen until the player wants a big one.
Column {
    /// Null for none.
    property var race
    readonly property bool isBig: big.checked && big.enabled

    /// How many creatures to hunt, and what that pays.
    component HuntSize: VelmoRadioButton {
        property int kills
        property int leastReward
        property int mostReward
        property bool isOpen: true

        width: parent.width
        enabled: kills > 0 && isOpen
        opacity: kills > 0 ? 1 : 0
        text: qsTrId("preyhuntingtask_hunt_amount_caption", kills).arg(kills)

        VelmoAmount {
            x: 110
            height: parent.height
            imageSource: "qrc:/images/preyhuntingtask-tokens.png"
            text: qsTrId("preyhuntingtask_reward_range").arg(parent.leastReward).arg(parent.mostReward)
        }

        Image {
            x: parent.width - width
            anchors.verticalCenter: parent.verticalCenter
            visible: !parent.isOpen
            source: "qrc:/images/icon-lock.png"
            smooth: false

            VelmoTooltip { text: qsTrId("preyhuntingtask_big_hunt_locked") }
        }
    }

    width: parent.width

    HuntSize {
        checked: true
        kills: parent.race !== null ? parent.race.smallHuntAmount : 0
        leastReward: parent.race !== null ? parent.race.smallHuntAmountMinimumReward : 0
        mostReward: parent.race !== null ? parent.race.smallHuntAmountMaximumReward : 0
    }

    HuntSize {
        id: big

        isOpen: parent.race !== null && parent.race.bigHuntAmountUnlocked
        kills: parent.race !== null ? parent.race.bigHuntAmount : 0
        leastReward: parent.race !== null ? parent.race.bigHuntAmountMinimumReward : 0
        mostReward: parent.race !== null ? parent.race.bigHuntAmountMaximumReward : 0
    }
}

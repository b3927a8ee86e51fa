import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The two sizes of a hunt for a creature. The small one is chosen until the player wants a big one, and for creatures
/// whose big one is locked or missing.
Item {
    id: sizes

    /// Null for none.
    property var race
    property bool wantsBig: false
    readonly property bool isBig: wantsBig && big.enabled

    /// How many creatures to hunt, and what that pays.
    component HuntSize: VelmoRadioButton {
        property bool isChosen
        property int kills
        property int leastReward
        property int mostReward
        property bool isOpen: true

        width: parent.width
        checked: isChosen
        // A click on one of them changes both.
        autoExclusive: false
        onToggled: checked = Qt.binding(() => isChosen)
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
        }
    }

    width: parent.width
    height: big.y + big.height

    HuntSize {
        id: small

        isChosen: !sizes.isBig
        onClicked: sizes.wantsBig = false
        kills: sizes.race !== null ? sizes.race.smallHuntAmount : 0
        leastReward: sizes.race !== null ? sizes.race.smallHuntAmountMinimumReward : 0
        mostReward: sizes.race !== null ? sizes.race.smallHuntAmountMaximumReward : 0
    }

    HuntSize {
        id: big

        y: small.height
        isChosen: sizes.isBig
        onClicked: sizes.wantsBig = true
        isOpen: sizes.race !== null && sizes.race.bigHuntAmountUnlocked
        kills: sizes.race !== null ? sizes.race.bigHuntAmount : 0
        leastReward: sizes.race !== null ? sizes.race.bigHuntAmountMinimumReward : 0
        mostReward: sizes.race !== null ? sizes.race.bigHuntAmountMaximumReward : 0
    }

    VelmoTooltip {
        anchors.fill: big
        visible: big.kills > 0 && !big.isOpen
        text: qsTrId("preyhuntingtask_big_hunt_locked")
    }
}

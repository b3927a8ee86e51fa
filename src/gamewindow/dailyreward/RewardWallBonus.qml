import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A bonus of resting areas: from which day on there is one, and whether the player has it.
VelmoWell {
    id: well

    property QtObject controller
    property int number
    /// A TQmlRestingAreaBonus.
    property QtObject bonus
    readonly property bool locked: bonus.isLockedByPremium || bonus.isLockedByRewardStreakLength

    implicitHeight: 42

    Image {
        x: VelmoStyle.marginSmall
        anchors.verticalCenter: parent.verticalCenter
        source: "image://resting-area-bonuses-levels/" + well.number
        opacity: well.locked ? 0.4 : 1
        smooth: false
    }

    VelmoText {
        x: 42
        y: VelmoStyle.marginSmall
        styleType: well.locked ? "Hint" : ""
        text: qsTrId("rewardwall_days", well.bonus.neededRewardStreakLength).arg(well.bonus.neededRewardStreakLength)
    }

    Row {
        x: 42
        y: 21
        spacing: VelmoStyle.marginSmall

        Image {
            source: well.locked ? "qrc:/images/icon-lock-red.png" : "qrc:/images/icon-yes.png"
            smooth: false
        }

        Image {
            visible: well.locked && well.bonus.needsPremium
            source: "qrc:/images/premium/icon-premium-small.png"
            smooth: false
        }

        VelmoText {
            visible: !well.locked
            styleType: "Normal"
            color: VelmoStyle.positive
            text: qsTrId("rewardwall_bonus_active")
        }
    }

    VelmoTooltip {
        // Without an active bonus it ends in empty lines.
        text: controller.restingBonusHoverText(well.number).replace(/(<br>)+$/, "")
        useRichText: true
    }
}

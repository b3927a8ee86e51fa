import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What an empty card shows: a sign, a sentence and, where the slot is locked, the ways to open it.
Column {
    id: empty

    property alias imageSource: sign.source
    property alias text: sentence.text
    property int unlockOption: PreyRenderInfo.UNLOCK_OPTION_NONE
    property alias forGoodExplanation: forGood.explanation
    property alias withPremiumExplanation: withPremium.explanation
    readonly property string hoverText: forGood.hoverText || withPremium.hoverText

    signal unlockForGood()
    signal unlockWithPremium()

    width: parent.width
    topPadding: 40
    spacing: VelmoStyle.marginWide

    Image {
        id: sign

        anchors.horizontalCenter: parent.horizontalCenter
        smooth: false
    }

    VelmoParagraph {
        id: sentence

        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        styleType: "Label"
    }

    PreyButton {
        id: forGood

        anchors.horizontalCenter: parent.horizontalCenter
        width: 170
        visible: empty.unlockOption !== PreyRenderInfo.UNLOCK_OPTION_NONE
        color: "blue"
        imageSource: "qrc:/images/icon-store-16x10.png"
        text: qsTrId("prey_unlock_permanently")
        onClicked: empty.unlockForGood()
    }

    PreyButton {
        id: withPremium

        anchors.horizontalCenter: parent.horizontalCenter
        width: 170
        visible: empty.unlockOption === PreyRenderInfo.UNLOCK_OPTION_PREMIUM_OR_STORE
        color: "blue"
        imageSource: "qrc:/images/premium/icon-premium-small.png"
        text: qsTrId("prey_unlock_with_premium")
        onClicked: empty.unlockWithPremium()
    }
}

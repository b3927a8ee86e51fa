import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// How many there are of each status, and how many of each vocation are accepted.
RowLayout {
    id: counts

    /// A TTeamMembersModel.
    property QtObject members

    component Count: VelmoText {
        property string label
        property int count

        textFormat: Text.StyledText
        styleType: "Label"
        text: label + " <b>" + count + "</b>"
    }

    component VocationCount: Row {
        property alias source: sign.source
        property alias count: number.text
        property string tooltipText

        spacing: VelmoStyle.marginSmall

        Image {
            id: sign

            anchors.verticalCenter: parent.verticalCenter
            smooth: false
        }

        VelmoText {
            id: number

            VelmoTooltip {
                // Over the sign as well.
                anchors.leftMargin: -number.x
                text: tooltipText
            }
        }
    }

    spacing: VelmoStyle.marginWide

    Count {
        label: qsTrId("teamfinder_member_accepted")
        count: counts.members.countAccepted
    }

    Count {
        label: qsTrId("teamfinder_member_invited")
        count: counts.members.countInvited
    }

    Count {
        label: qsTrId("teamfinder_asking")
        count: counts.members.countPending
    }

    Count {
        label: qsTrId("teamfinder_member_rejected")
        count: counts.members.countRejected
    }

    Item { Layout.fillWidth: true }

    VocationCount {
        source: "qrc:/images/skin/classic/icon-battlelist-druid.png"
        count: counts.members.countDruid
        tooltipText: qsTrId("druid")
    }

    VocationCount {
        source: "qrc:/images/skin/classic/icon-battlelist-knight.png"
        count: counts.members.countKnight
        tooltipText: qsTrId("knight")
    }

    VocationCount {
        source: "qrc:/images/skin/classic/icon-battlelist-paladin.png"
        count: counts.members.countPaladin
        tooltipText: qsTrId("paladin")
    }

    VocationCount {
        source: "qrc:/images/skin/classic/icon-battlelist-sorcerer.png"
        count: counts.members.countSorcerer
        tooltipText: qsTrId("sorcerer")
    }
}

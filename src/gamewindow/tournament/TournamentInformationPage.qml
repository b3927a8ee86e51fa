import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// When the tournament is, how to get in, and its rules, scores and rewards in one table at a time.
ColumnLayout {
    id: root

    property QtObject page

    readonly property QtObject phase: page.phaseData
    readonly property QtObject configuration: page.configurationData
    readonly property int phaseNumber: phase !== null ? phase.currentTournamentPhase : VelmoEnums.TournamentPhaseNone
    property int secondsLeft: 0

    function updateSecondsLeft() {
        secondsLeft = page.calculateCurrentRemainingPhaseSeconds();
    }

    component Moment: Row {
        property string label
        property string date
        property bool isCurrent: false

        spacing: VelmoStyle.marginSmall

        VelmoText {
            styleType: parent.isCurrent ? "Section" : ""
            text: parent.label
        }

        VelmoText {
            styleType: "Label"
            text: parent.date
        }
    }

    spacing: VelmoStyle.marginNormal
    onPhaseChanged: updateSecondsLeft()
    Component.onCompleted: updateSecondsLeft()

    Timer {
        interval: 1000
        repeat: true
        running: root.visible && root.phase !== null
        onTriggered: root.updateSecondsLeft()
    }

    RowLayout {
        VelmoLine {
            Layout.fillWidth: true
            styleType: "Title"
            text: root.configuration !== null ? root.configuration.cycleName : qsTrId("data_loading_wait")
        }

        VelmoText {
            styleType: "Label"
            visible: root.phaseNumber >= 0
            text: qsTrId("tournament_current_phase_caption")
        }

        VelmoText {
            styleType: "Label"
            text: [qsTrId("tournament_registration_ends"), qsTrId("tournament_ends"),
                   qsTrId("tournament_next_registration")][root.phaseNumber] || ""
        }

        VelmoText {
            visible: root.phaseNumber >= 0
            text: TextHelper.formatSecondsToShortDaysHoursMinOrHoursMinOrMinSecondsOrSecondsTimeString(root.secondsLeft)
        }
    }

    // The line through the three dates is filled as far as the time has come.
    Item {
        id: line

        readonly property real phaseShare: root.phase === null || root.phase.completePhaseSeconds <= 0 ? 0
            : Math.max(0, Math.min(1, 1 - root.secondsLeft / root.phase.completePhaseSeconds))
        readonly property real share: root.phaseNumber === VelmoEnums.TournamentPhaseRegistration ? phaseShare / 2
            : root.phaseNumber === VelmoEnums.TournamentPhaseRunning ? (1 + phaseShare) / 2
            : root.phaseNumber === VelmoEnums.TournamentPhaseFinished ? 1 : 0

        Layout.fillWidth: true
        implicitHeight: 13

        VelmoFrame {
            y: 4
            width: parent.width
            height: 5
            name: "well"
            ring: 1

            Rectangle {
                x: 1
                y: 1
                width: Math.round((parent.width - 2) * line.share)
                height: 3
                color: VelmoStyle.bronze
            }
        }

        Repeater {
            model: 3

            Image {
                x: Math.round((line.width - width) * index / 2)
                source: "qrc:/images/ui/radio" + (index === root.phaseNumber ? "-on" : "") + ".png"
                smooth: false
            }
        }
    }

    Item {
        Layout.fillWidth: true
        implicitHeight: VelmoStyle.valueRowHeight

        Moment {
            label: qsTrId("tournament_date_registration")
            date: root.phase !== null ? root.phase.registrationBeginDate : ""
            isCurrent: root.phaseNumber === VelmoEnums.TournamentPhaseRegistration
        }

        Moment {
            anchors.horizontalCenter: parent.horizontalCenter
            label: qsTrId("tournament_date_start")
            date: root.phase !== null ? root.phase.cycleBeginDate : ""
            isCurrent: root.phaseNumber === VelmoEnums.TournamentPhaseRunning
        }

        Moment {
            anchors.right: parent.right
            label: qsTrId("tournament_date_end")
            date: root.phase !== null ? root.phase.cycleEndDate : ""
            isCurrent: root.phaseNumber === VelmoEnums.TournamentPhaseFinished
        }
    }

    RowLayout {
        Layout.fillHeight: false
        spacing: VelmoStyle.marginWide

        TournamentInformationServerType {
            Layout.fillWidth: true
            Layout.fillHeight: true
            Layout.preferredWidth: 1
            page: root.page
            isRestricted: false
        }

        TournamentInformationServerType {
            Layout.fillWidth: true
            Layout.fillHeight: true
            Layout.preferredWidth: 1
            page: root.page
            isRestricted: true
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginWide

        VelmoRadioButton {
            id: rules

            objectName: "rules"
            text: qsTrId("tournament_information_anchor_rule_set")
            checked: true
        }

        VelmoRadioButton {
            id: scores

            objectName: "scores"
            text: qsTrId("tournament_information_anchor_score_set")
        }

        VelmoRadioButton {
            id: rewards

            objectName: "rewards"
            text: qsTrId("tournament_information_anchor_reward")
        }

        VelmoText {
            Layout.fillWidth: true
            horizontalAlignment: Text.AlignRight
            styleType: "Label"
            visible: rewards.checked && root.configuration !== null
            text: visible ? qsTrId("tournament_information_voucher_win_probability")
                            .arg(root.configuration.voucherWinProbability) : ""

            VelmoTooltip { text: qsTrId("tournament_information_voucher_win_probability_tooltip") }
        }

        Item { Layout.fillWidth: true; visible: !rewards.checked }
    }

    VelmoTableView {
        Layout.fillWidth: true
        Layout.fillHeight: true
        visible: rules.checked
        striped: true
        model: root.configuration !== null ? root.configuration.ruleModel : null

        VelmoTableColumn {
            role: "rule"
            title: qsTrId("tournament_information_table_rule_column")
            stretches: true
            delegate: VelmoTableCell { tooltipText: record.description }
        }

        VelmoTableColumn {
            role: "setting"
            title: qsTrId("tournament_information_table_setting_column")
            width: 160
            styleType: ""
        }
    }

    VelmoTableView {
        Layout.fillWidth: true
        Layout.fillHeight: true
        visible: scores.checked
        striped: true
        model: root.configuration !== null ? root.configuration.scoreModel : null

        VelmoTableColumn {
            role: "action"
            title: qsTrId("tournament_information_table_action_column")
            stretches: true
            delegate: VelmoTableCell {
                leftPadding: record.subentry ? 3 * VelmoStyle.marginNormal : VelmoStyle.marginNormal
                rightPadding: 0
                styleType: record.subentry ? "Normal" : ""
                tooltipText: record.description
            }
        }

        VelmoTableColumn {
            role: "score"
            title: qsTrId("tournament_information_table_score_column")
            width: 160
            alignment: Text.AlignRight
            delegate: VelmoTableCell {
                styleType: value.startsWith("-") ? "ModifierNegative" : "ModifierPositive"
                color: selected ? VelmoStyle.ivory : look.color
            }
        }
    }

    VelmoTableView {
        Layout.fillWidth: true
        Layout.fillHeight: true
        visible: rewards.checked
        striped: true
        rowHeight: VelmoStyle.pictureRowHeight
        model: root.configuration !== null ? root.configuration.rewardModel : null

        VelmoTableColumn {
            role: "rankingrangebegin"
            title: qsTrId("tournament_information_table_rank_column")
            width: 100
            alignment: Text.AlignRight
            styleType: ""
            delegate: VelmoTableCell {
                text: value === record.rankingrangeend ? value : value + " - " + record.rankingrangeend
            }
        }

        VelmoTableColumn {
            role: "tournamentcoins"
            title: qsTrId("tournament_information_table_reward_column")
            stretches: true
            delegate: TournamentRewards {
                tournamentCoins: value
                velmoCoins: record.velmocoins
                vouchers: record.vouchers
                things: [record.trophyid, record.rewarditemid, record.deedid]
            }
        }
    }
}

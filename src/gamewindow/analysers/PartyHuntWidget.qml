import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What the party's hunt brings and costs, and what each member does in it.
VelmoSidebarWidget {
    id: widget

    function shortened(number) {
        return TextHelper.formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(number);
    }

    function named(caption, number) {
        return caption + ": " + TextHelper.formatNumberWithThousandSeparators(number);
    }

    caption: qsTrId("partyhunt_caption")
    iconSource: "qrc:/images/skin/classic/icon-partyhuntanalyser-widget.png"
    helpCaption: qsTrId("partyhunt_lenshelp_caption")
    help: qsTrId("partyhunt_lenshelp")
    minContentHeight: figures.height + 46
    initialContentHeight: figures.height + 4 * VelmoStyle.pictureRowHeight + 8

    headerButtons: VelmoHeaderButton {
        objectName: "partyHuntMenuButton"
        sign: "menu"
        tooltipText: qsTrId("huntinganalyser_options_tooltip")
        onClicked: widgetController.requestConfigurationContextMenu()
    }

    Column {
        id: figures

        x: VelmoStyle.marginSmall
        y: 1
        width: parent.width - 2 * x

        AnalyserRow {
            width: parent.width
            label: qsTrId("huntinganalyser_sessionlength")
            value: widgetController.sessionLengthString
        }

        AnalyserRow {
            width: parent.width
            label: qsTrId("partyhunt_loot_type_label")
            value: widgetController.lootTypeString
        }

        AnalyserRow {
            objectName: "partyGain"
            width: parent.width
            label: qsTrId("huntinganalyser_gain")
            value: widget.shortened(widgetController.totalGain)
            isMoney: true
        }

        AnalyserRow {
            width: parent.width
            label: qsTrId("huntinganalyser_waste")
            value: widget.shortened(widgetController.totalWaste)
            isMoney: true
        }

        AnalyserRow {
            width: parent.width
            label: qsTrId("huntinganalyser_gain_waste_sum")
            value: widget.shortened(widgetController.totalBalance)
            balance: widgetController.totalBalance
            isMoney: true
        }
    }

    VelmoScrollArea {
        y: figures.height + 3
        width: parent.width
        height: parent.height - y
        flickable: list

        ListView {
            id: list

            objectName: "partyMembers"
            anchors.fill: parent
            clip: true
            model: widgetController.partyMemberModel

            delegate: Item {
                objectName: "member " + name
                width: list.width
                height: VelmoStyle.pictureRowHeight

                Image {
                    objectName: "leaderShield"
                    x: parent.width - width - VelmoStyle.marginSmall
                    y: 19
                    visible: isLeader
                    source: isLeader ? "image://creaturestateflags-party/3" : ""
                    smooth: false
                }

                VelmoText {
                    id: nameText

                    x: VelmoStyle.marginNormal
                    y: 3
                    width: Math.min(implicitWidth, parent.width - x - 40)
                    color: isInParty ? VelmoStyle.ivory : VelmoStyle.ash
                    elide: Text.ElideRight
                    text: name
                }

                BalanceText {
                    x: nameText.x + nameText.width + VelmoStyle.marginSmall
                    y: 3
                    width: parent.width - x - VelmoStyle.marginSmall
                    amount: widget.shortened(balance)
                    balance: model.balance
                }

                Image {
                    x: VelmoStyle.marginNormal
                    y: 20
                    source: "qrc:/images/monster-icon-physical-resist.png"
                    smooth: false
                }

                VelmoText {
                    x: 22
                    y: 18
                    width: 54
                    styleType: "Label"
                    elide: Text.ElideRight
                    text: widget.shortened(damage)
                }

                Image {
                    x: 78
                    y: 20
                    source: "qrc:/images/monster-icon-healing-resist.png"
                    smooth: false
                }

                VelmoText {
                    x: 94
                    y: 18
                    width: parent.width - x - (isLeader ? 16 : 0)
                    styleType: "Label"
                    elide: Text.ElideRight
                    text: widget.shortened(healing)
                }

                VelmoTooltip {
                    heading: name
                    text: qsTrId("partyhunt_balance_tooltip")
                          .arg(TextHelper.formatNumberWithThousandSeparators(balance)) + "\n"
                          + qsTrId("partyhunt_balance_details_tooltip")
                          .arg(TextHelper.formatNumberWithThousandSeparators(gain))
                          .arg(TextHelper.formatNumberWithThousandSeparators(waste)) + "\n"
                          + widget.named(qsTrId("impact_damage_caption"), damage) + "\n"
                          + widget.named(qsTrId("impact_healing_caption"), healing)
                }
            }
        }
    }
}

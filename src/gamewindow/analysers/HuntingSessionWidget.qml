import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The whole hunt at a glance.
VelmoSidebarWidget {
    id: widget

    component CountedThings: Column {
        property alias caption: heading.text
        property alias things: lines.model
        property alias nothing: none.text

        width: view.contentWidth
        topPadding: VelmoStyle.marginSmall

        VelmoText {
            id: heading

            styleType: "Section"
        }

        VelmoText {
            id: none

            styleType: "Hint"
            visible: lines.count === 0
        }

        Repeater {
            id: lines

            VelmoLine {
                width: view.contentWidth
                styleType: "Normal"
                text: TextHelper.capitalizeEachWordInString(model.text)
            }
        }
    }

    caption: qsTrId("huntinganalyser_caption")
    iconSource: "qrc:/images/skin/classic/icon-huntingsessionanalyser-widget.png"
    helpCaption: qsTrId("huntinganalyser_lenshelp_caption")
    help: qsTrId("huntinganalyser_lenshelp")
    initialContentHeight: 250

    headerButtons: VelmoHeaderButton {
        objectName: "huntingSessionMenuButton"
        sign: "menu"
        tooltipText: qsTrId("huntinganalyser_options_tooltip")
        onClicked: widgetController.requestConfigurationContextMenu()
    }

    VelmoScrollView {
        id: view

        anchors.fill: parent
        frame: ""
        padding: VelmoStyle.marginSmall
        activeFocusOnTab: false

        AnalyserRow {
            width: view.contentWidth
            label: qsTrId("huntinganalyser_sessionlength")
            value: widgetController.sessionLengthString
        }

        AnalyserRow {
            objectName: "huntExperience"
            width: view.contentWidth
            label: qsTrId("huntinganalyser_xpgain")
            value: widgetController.accumulatedXpString
        }

        AnalyserRow {
            objectName: "huntExperiencePerHour"
            width: view.contentWidth
            label: qsTrId("huntinganalyser_xp_per_hour")
            value: widgetController.xpPerHourString
            tooltipText: qsTrId("analyser_pace_tooltip")
        }

        AnalyserRow {
            objectName: "huntGain"
            width: view.contentWidth
            label: qsTrId("huntinganalyser_gain")
            value: widgetController.gainString
            isMoney: true
        }

        AnalyserRow {
            width: view.contentWidth
            label: qsTrId("huntinganalyser_waste")
            value: widgetController.wasteString
            isMoney: true
        }

        AnalyserRow {
            width: view.contentWidth
            label: qsTrId("huntinganalyser_gain_waste_sum")
            value: widgetController.gainWasteSumString
            balance: widgetController.gainWasteSum
            isMoney: true
        }

        AnalyserRow {
            objectName: "huntDamage"
            width: view.contentWidth
            label: qsTrId("huntinganalyser_damage")
            value: widgetController.damageString
        }

        AnalyserRow {
            width: view.contentWidth
            label: qsTrId("huntinganalyser_dph")
            value: widgetController.damagePerHourString
            tooltipText: qsTrId("huntinganalyser_dph_tooltip")
        }

        AnalyserRow {
            width: view.contentWidth
            label: qsTrId("huntinganalyser_healing")
            value: widgetController.healingString
        }

        AnalyserRow {
            width: view.contentWidth
            label: qsTrId("huntinganalyser_hph")
            value: widgetController.healingPerHourString
            tooltipText: qsTrId("huntinganalyser_hph_tooltip")
        }

        CountedThings {
            caption: qsTrId("huntinganalyser_killed_monsters")
            things: widgetController.killedMonsters
            nothing: qsTrId("huntinganalyser_no_kills")
        }

        CountedThings {
            caption: qsTrId("huntinganalyser_looted_items")
            things: widgetController.lootedItems
            nothing: qsTrId("huntinganalyser_no_loot")
        }
    }
}

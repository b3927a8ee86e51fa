import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Opens and closes the hunting analysers.
VelmoSidebarWidget {
    id: widget

    component AnalyserButton: VelmoButton {
        property string subject

        width: parent.width
        height: VelmoStyle.panelButtonSize
        focusPolicy: Qt.NoFocus
        leftAligned: true
        useButtonShouldBeChecked: true
        imageSource: "qrc:/images/skin/classic/icon-" + subject + "-widget.png"
    }

    caption: qsTrId("cyclopedia_analytics_caption")
    iconSource: "qrc:/images/skin/classic/icon-analyticsselector-widget.png"
    helpCaption: qsTrId("cyclopedia_analytics_lenshelp_caption")
    help: qsTrId("cyclopedia_analytics_lenshelp")
    minContentHeight: 8 * (VelmoStyle.panelButtonSize + VelmoStyle.marginNarrow) + 4
    maxContentHeight: minContentHeight

    Column {
        x: VelmoStyle.marginNarrow
        y: 3
        width: parent.width - 2 * x
        spacing: VelmoStyle.marginNarrow

        AnalyserButton {
            objectName: "huntingSessionButton"
            color: widgetController.isPremium ? "grey" : "blue"
            tooltipText: widgetController.isPremium ? "" : qsTrId("cyclopedia_hunting_analyser_premium_only")
            imageSource: widgetController.isPremium
                         ? "qrc:/images/skin/classic/icon-huntingsessionanalyser-widget.png"
                         : "qrc:/images/cyclopedia-hunting-session-premium.png"
            text: qsTrId("cyclopedia_open_hunting_session_analyser")
            buttonShouldBeChecked: widgetController.huntingSessionAnalyserVisible
            onClicked: widgetController.huntingSessionAnalyserButtonClicked()
        }

        AnalyserButton {
            objectName: "lootAnalyserButton"
            subject: "lootanalyser"
            text: qsTrId("cyclopedia_open_loot_analyser")
            buttonShouldBeChecked: widgetController.lootAnalyserVisible
            onClicked: widgetController.lootAnalyserButtonClicked()
        }

        AnalyserButton {
            objectName: "wasteAnalyserButton"
            subject: "wasteanalyser"
            text: qsTrId("cyclopedia_open_waste_analyser")
            buttonShouldBeChecked: widgetController.wasteAnalyserVisible
            onClicked: widgetController.wasteAnalyserButtonClicked()
        }

        AnalyserButton {
            objectName: "impactAnalyserButton"
            subject: "impactanalyser"
            text: qsTrId("cyclopedia_open_impact_analyser")
            buttonShouldBeChecked: widgetController.impactAnalyserVisible
            onClicked: widgetController.impactAnalyserButtonClicked()
        }

        AnalyserButton {
            objectName: "damageInputAnalyserButton"
            subject: "defensiveanalyser"
            text: qsTrId("cyclopedia_open_damageinput_analyser")
            buttonShouldBeChecked: widgetController.damageInputAnalyserVisible
            onClicked: widgetController.damageInputAnalyserButtonClicked()
        }

        AnalyserButton {
            objectName: "progressAnalyserButton"
            subject: "progressanalyser"
            text: qsTrId("cyclopedia_open_progress_analyser")
            buttonShouldBeChecked: widgetController.progressAnalyserVisible
            onClicked: widgetController.progressAnalyserButtonClicked()
        }

        AnalyserButton {
            objectName: "lootTrackerButton"
            subject: "loottracker"
            text: qsTrId("cyclopedia_open_loot_tracker")
            buttonShouldBeChecked: widgetController.lootTrackerVisible
            onClicked: widgetController.lootTrackerButtonClicked()
        }

        AnalyserButton {
            objectName: "partyHuntAnalyserButton"
            subject: "partyhuntanalyser"
            text: qsTrId("cyclopedia_open_party_hunt_analyser")
            buttonShouldBeChecked: widgetController.partyHuntAnalyserVisible
            onClicked: widgetController.partyHuntAnalyserButtonClicked()
        }
    }
}

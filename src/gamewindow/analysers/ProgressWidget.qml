import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The experience that the character gains, and when the next level comes.
VelmoSidebarWidget {
    id: widget

    caption: qsTrId("progress_caption")
    iconSource: "qrc:/images/skin/classic/icon-progressanalyser-widget.png"
    helpCaption: qsTrId("progress_lenshelp_caption")
    help: qsTrId("progress_lenshelp")
    minContentHeight: 63
    initialContentHeight: 199
    maxContentHeight: 199

    headerButtons: VelmoHeaderButton {
        objectName: "progressMenuButton"
        sign: "menu"
        tooltipText: qsTrId("progress_options_tooltip")
        onClicked: widgetController.onShowContextMenu()
    }

    VelmoScrollView {
        id: view

        anchors.fill: parent
        frame: ""
        padding: VelmoStyle.marginSmall
        barWhenNeeded: true
        activeFocusOnTab: false

        AnalyserRow {
            objectName: "experienceGain"
            width: view.contentWidth
            label: qsTrId("progress_xp_gain")
            value: widgetController.accumulatedXpString
        }

        AnalyserRow {
            objectName: "experiencePerHour"
            width: view.contentWidth
            label: qsTrId("progress_xp_per_hour_short")
            value: widgetController.xpPerHourString
            tooltipText: qsTrId("analyser_pace_tooltip")
        }

        AnalyserRow {
            width: view.contentWidth
            label: qsTrId("progress_time_to_next_level")
            value: widgetController.timeToNextLevel
            tooltipText: qsTrId("analyser_pace_tooltip")
        }

        SlimProgressbar {
            width: view.contentWidth
            height: 4
            progressbarPercent: widgetController.playerLevelProgress
            progressbarColor: VelmoStyle.experience

            VelmoTooltip {
                text: qsTrId("progress_xp_needed_for_next_level")
                      .arg(widgetController.experiencePointsNeededForNextLevel) + "\n"
                      + qsTrId("progress_percent_to_next_level")
                      .arg(Math.round(100 * (1 - widgetController.playerLevelProgress)))
            }
        }

        // At its least height, the widget ends between the figures and the gauge.
        Item { width: 1; height: VelmoStyle.marginWide }

        VelmoGauge {
            width: view.contentWidth
            visible: widgetController.isGaugeVisible
            value: widgetController.xpGaugeValue
            valueText: widgetController.xpPerHourString
            target: widgetController.xpGaugeTargetValue
            targetText: widgetController.xpGaugeTargetValueString
            targetLabel: qsTrId("progress_xp_per_hour_target")
            onContextMenuRequested: widgetController.onShowXPGaugeContextMenu()

            VelmoTooltip {
                text: qsTrId("progress_xp_per_hour_current").arg(widgetController.xpPerHourString)
            }
        }

        Item { width: 1; height: VelmoStyle.marginSmall }

        VelmoGraph {
            width: view.contentWidth
            height: 98
            visible: widgetController.isGraphVisible
            xLabel: qsTrId("progress_xp_graph_x")
            yLabel: qsTrId("progress_xp_graph_y")
            values: widgetController.xpHistory
            maximum: widgetController.xpGraphMaxY
            showsWholeScale: true
            onContextMenuRequested: widgetController.onShowXPGraphContextMenu()
        }
    }
}

import QtQuick 2.15
import "qrc:/qml"

/// Damage or healing in the impact analyser: the figures, and what the player aims at.
Column {
    id: view

    property string caption
    property string sumText
    property string rateLabel
    property string rateText
    property string maximumText
    property string allTimeMaximumText
    property real rate
    property bool gaugeVisible
    property real target
    property string targetText
    property bool graphVisible
    property var graphValues: []
    property real graphMaximum

    signal gaugeMenuRequested()
    signal graphMenuRequested()

    VelmoText {
        styleType: "Section"
        text: view.caption
    }

    AnalyserRow {
        width: view.width
        label: qsTrId("impact_total_label")
        value: view.sumText
    }

    AnalyserRow {
        width: view.width
        label: view.rateLabel
        value: view.rateText
    }

    AnalyserRow {
        width: view.width
        label: qsTrId("impact_max_label")
        value: view.maximumText
    }

    AnalyserRow {
        width: view.width
        label: qsTrId("impact_all_time_max")
        value: view.allTimeMaximumText
    }

    Loader {
        width: view.width
        active: view.gaugeVisible
        visible: active
        sourceComponent: Item {
            implicitHeight: gauge.y + gauge.height

            VelmoGauge {
                id: gauge

                y: VelmoStyle.marginSmall
                width: parent.width
                value: view.rate
                valueText: view.rateText
                target: view.target
                targetText: view.targetText
                targetLabel: qsTrId("impact_target_label")
                onContextMenuRequested: view.gaugeMenuRequested()
            }
        }
    }

    Loader {
        width: view.width
        active: view.graphVisible
        visible: active
        sourceComponent: Item {
            implicitHeight: graph.y + graph.height

            VelmoGraph {
                id: graph

                y: VelmoStyle.marginSmall
                width: parent.width
                height: 70
                xLabel: qsTrId("minutes")
                yLabel: view.rateLabel
                values: view.graphValues
                maximum: view.graphMaximum
                onContextMenuRequested: view.graphMenuRequested()
            }
        }
    }
}

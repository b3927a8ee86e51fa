import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The damage that the character deals and the healing it does.
VelmoSidebarWidget {
    id: widget

    caption: qsTrId("impact_caption")
    iconSource: "qrc:/images/skin/classic/icon-impactanalyser-widget.png"
    help: qsTrId("impact_lenshelp")
    initialContentHeight: 300

    headerButtons: VelmoHeaderButton {
        objectName: "impactMenuButton"
        sign: "menu"
        tooltipText: qsTrId("impact_options_tooltip")
        onClicked: widgetController.onShowContextMenu()
    }

    VelmoScrollView {
        id: view

        anchors.fill: parent
        frame: ""
        padding: VelmoStyle.marginSmall
        activeFocusOnTab: false

        ImpactView {
            objectName: "damage"
            width: view.contentWidth
            caption: qsTrId("impact_damage_caption")
            sumText: widgetController.damageSumString
            rateLabel: qsTrId("impact_dps_abbreviation_label")
            rateText: widgetController.dpsString
            maximumText: widgetController.maxDpsString
            allTimeMaximumText: widgetController.damageAllTimeMaxString
            rate: widgetController.damagePerSecond
            gaugeVisible: widgetController.isDpsGaugeVisible
            target: widgetController.dpsTargetValue
            targetText: widgetController.dpsTargetValueString
            graphVisible: widgetController.isDpsGraphVisible
            graphValues: widgetController.dpsGraphData
            graphMaximum: widgetController.dpsGraphMaxY
            onGaugeMenuRequested: widgetController.onShowDpsGaugeContextMenu()
            onGraphMenuRequested: widgetController.onShowDpsGraphContextMenu()
        }

        Item { width: 1; height: VelmoStyle.marginSmall }

        Column {
            width: view.contentWidth
            visible: widgetController.isDamageTypesVisible

            VelmoText {
                styleType: "Section"
                text: qsTrId("impact_typed_damage_caption")
            }

            VelmoText {
                styleType: "Hint"
                visible: damageTypes.count === 0
                text: qsTrId("impact_typed_no_data")
            }

            Repeater {
                id: damageTypes

                model: widgetController.typedDamageModel

                DamageShareRow {
                    width: view.contentWidth
                    imageSource: typeImage
                    name: typeName
                    amountText: TextHelper.formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(damageValue)
                    percentage: wholePercentage
                    tooltipText: qsTrId("impact_typed_damage").arg(damageValueString).arg(percentageFromTotalString)
                }
            }

            Item { width: 1; height: VelmoStyle.marginSmall }
        }

        ImpactView {
            objectName: "healing"
            width: view.contentWidth
            caption: qsTrId("impact_healing_caption")
            sumText: widgetController.healingSumString
            rateLabel: qsTrId("impact_hps_abbreviation_label")
            rateText: widgetController.hpsString
            maximumText: widgetController.maxHpsString
            allTimeMaximumText: widgetController.healingAllTimeMaxString
            rate: widgetController.healingPerSecond
            gaugeVisible: widgetController.isHpsGaugeVisible
            target: widgetController.hpsTargetValue
            targetText: widgetController.hpsTargetValueString
            graphVisible: widgetController.isHpsGraphVisible
            graphValues: widgetController.hpsGraphData
            graphMaximum: widgetController.hpsGraphMaxY
            onGaugeMenuRequested: widgetController.onShowHpsGaugeContextMenu()
            onGraphMenuRequested: widgetController.onShowHpsGraphContextMenu()
        }
    }
}

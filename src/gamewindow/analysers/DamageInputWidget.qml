import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The damage that the character takes. A click on an attacker shows or hides the kinds of its damage.
VelmoSidebarWidget {
    id: widget

    component KindOfDamage: DamageShareRow {
        width: view.contentWidth
        imageSource: model.typeImage
        name: model.typeName
        amountText: TextHelper.formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(model.damageValue)
                              .split("\u009c").map(amount => qsTrId("damageinput_damage_absolute").arg(amount))
                              .join("\u009c")
        percentage: model.wholePercentage
        tooltipText: widget.amountAndShare(model)
    }

    component NoData: VelmoText {
        styleType: "Hint"
        text: qsTrId("damageinput_nodata")
    }

    function amountAndShare(row) {
        return qsTrId("damageinput_damage_with_percentage").arg(row.damageValueString).arg(row.percentageFromTotalString);
    }

    caption: qsTrId("damageinput_caption_short")
    iconSource: "qrc:/images/skin/classic/icon-defensiveanalyser-widget.png"
    helpCaption: qsTrId("damageinput_caption")
    help: qsTrId("damageinput_lenshelp")
    initialContentHeight: 300

    headerButtons: VelmoHeaderButton {
        objectName: "damageInputMenuButton"
        sign: "menu"
        tooltipText: qsTrId("damageinput_options_tooltip")
        onClicked: widgetController.onShowContextMenu()
    }

    VelmoScrollView {
        id: view

        anchors.fill: parent
        frame: ""
        padding: VelmoStyle.marginSmall
        activeFocusOnTab: false

        VelmoText {
            styleType: "Section"
            text: qsTrId("damageinput_summary_caption")
        }

        AnalyserRow {
            objectName: "damageTaken"
            width: view.contentWidth
            label: qsTrId("damageinput_total")
            value: widgetController.totalDamageString
        }

        AnalyserRow {
            width: view.contentWidth
            label: qsTrId("damageinput_maximum")
            value: widgetController.maxDpsTakenString
        }

        Item { width: 1; height: VelmoStyle.marginSmall }

        VelmoGraph {
            width: view.contentWidth
            height: visible ? 78 : 0
            visible: widgetController.showDamageGraph
            xLabel: qsTrId("minutes")
            yLabel: qsTrId("damageinput_graph_damage_label")
            values: widgetController.damageGraphModel
            maximum: widgetController.damageTakenGraphMaxY
            onContextMenuRequested: widgetController.onShowContextMenu()
        }

        Item { width: 1; height: VelmoStyle.marginSmall }

        Column {
            visible: widgetController.showDamageTypeList

            VelmoText {
                styleType: "Section"
                text: qsTrId("damageinput_damagetype_caption")
            }

            NoData { visible: kinds.count === 0 }

            Repeater {
                id: kinds

                model: widgetController.damageTypesModel
                delegate: KindOfDamage {}
            }

            Item { width: 1; height: VelmoStyle.marginSmall }
        }

        Column {
            visible: widgetController.showDamageSourceList

            VelmoText {
                styleType: "Section"
                text: qsTrId("damageinput_damagesource_caption")
            }

            NoData { visible: attackers.count === 0 }

            Repeater {
                id: attackers

                model: widgetController.damageSourcesModel

                DamageShareRow {
                    objectName: "attacker " + sourceName
                    width: view.contentWidth
                    name: sourceName
                    percentage: wholePercentage
                    tooltipText: widget.amountAndShare(model)
                    selected: sourceName === widgetController.detailedDamageSource

                    MouseArea {
                        anchors.fill: parent
                        cursorShape: Qt.PointingHandCursor
                        onClicked: widgetController.onDamageSourceDetailsRequested(sourceName)
                    }
                }
            }

            Item { width: 1; height: VelmoStyle.marginSmall }

            VelmoLine {
                width: view.contentWidth
                styleType: "Section"
                visible: text !== ""
                text: widgetController.detailedDamageSource
            }

            Repeater {
                model: widgetController.damageTypesFromSourceModel
                delegate: KindOfDamage {}
            }
        }
    }
}

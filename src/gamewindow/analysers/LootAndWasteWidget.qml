import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What a hunt brings, or what it costs: the loot analyser and the supply analyser.
VelmoSidebarWidget {
    id: widget

    readonly property int cellSize: VelmoStyle.containerSlotSize + VelmoStyle.containerSlotsMargin

    function translated(key) {
        return qsTrId(widgetController.translationPrefix + key);
    }

    caption: translated("caption")
    iconSource: "qrc:/images/skin/classic/icon-" + widgetController.imagePrefix + "analyser-widget.png"
    helpCaption: translated("lenshelp_caption")
    help: translated("lenshelp")
    minContentHeight: 3 + figures.height + cellSize + 4 + foot.height
    initialContentHeight: minContentHeight + 2 * cellSize

    headerButtons: VelmoHeaderButton {
        objectName: "gainWasteMenuButton"
        sign: "menu"
        tooltipText: widget.translated("options_tooltip")
        onClicked: widgetController.requestConfigurationContextMenu()
    }

    Column {
        id: figures

        x: VelmoStyle.marginSmall
        width: parent.width - 2 * x

        AnalyserRow {
            objectName: widgetController.imagePrefix + "Value"
            width: parent.width
            label: widget.translated("gold_value")
            value: widgetController.gainWasteValueString
            isMoney: true
        }

        AnalyserRow {
            width: parent.width
            label: widget.translated("per_hour")
            value: widgetController.gainWastePerHourString
            tooltipText: qsTrId("analyser_pace_tooltip")
            isMoney: true
        }
    }

    VelmoScrollArea {
        x: VelmoStyle.marginNarrow
        y: figures.height + 3
        width: parent.width - 2 * x
        height: parent.height - y - foot.height
        flickable: grid
        barWhenNeeded: true
        wheelStep: widget.cellSize

        GridView {
            id: grid

            objectName: "things"
            x: 3
            y: 1
            width: 4 * cellWidth
            height: parent.height - 2
            cellWidth: widget.cellSize
            cellHeight: widget.cellSize
            cacheBuffer: 0
            clip: true
            currentIndex: -1
            model: widgetController.displayedItems

            delegate: ContainerSlot {
                slotText: itemCountString
                look: itemLook
                mouseAreaEnabled: false

                VelmoTooltip {
                    heading: TextHelper.capitalizeEachWordInString(itemName)
                    text: widget.translated("item_name_and_value")
                          .arg(itemCountString.split("\u009c")[0])
                          .arg(itemValueForCountString).arg(itemValueString)
                }
            }
        }
    }

    Column {
        id: foot

        x: VelmoStyle.marginSmall
        width: parent.width - 2 * x
        anchors.bottom: parent.bottom

        Loader {
            width: parent.width
            height: active ? 36 : 0
            active: widgetController.isGaugeVisible
            sourceComponent: Item {
                VelmoGauge {
                    y: VelmoStyle.marginNormal
                    width: parent.width
                    mirrored: widgetController.isGaugeMirrored
                    value: widgetController.gainWastePerHour
                    valueText: widgetController.gainWastePerHourString
                    target: widgetController.gaugeTargetValue
                    targetText: widgetController.gaugeTargetValueString
                    targetLabel: widget.translated("target_value")
                    onContextMenuRequested: widgetController.requestGaugeContextMenu()
                }
            }
        }

        Loader {
            width: parent.width
            height: active ? 92 : 3
            active: widgetController.isGraphVisible
            sourceComponent: Item {
                VelmoGraph {
                    y: VelmoStyle.marginSmall
                    width: parent.width
                    height: 85
                    xLabel: qsTrId("minutes")
                    yLabel: widget.translated("graph_y")
                    values: widgetController.gainWasteHistory
                    maximum: widgetController.gainWasteGraphMaxY
                    onContextMenuRequested: widgetController.requestGraphContextMenu()
                }
            }
        }
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// A row of the skills widget: a value, a heading, a line or the button of the experience boost.
Loader {
    id: row

    property SkillsWidgetEntryData entry
    /// For a value below a heading.
    property bool indented: false
    readonly property int kind: entry.separatorType

    signal beforeTooltipShow()
    signal xpBoostClicked()

    visible: entry.entryVisible && (kind !== SkillsWidgetEntryData.XP_BOOST_BUTTON || entry.showButton)
    sourceComponent: kind === SkillsWidgetEntryData.NONE ? valueRow
                   : kind === SkillsWidgetEntryData.CAPTION ? heading
                   : kind === SkillsWidgetEntryData.XP_BOOST_BUTTON ? xpBoost : gap

    Component {
        id: valueRow

        Item {
            readonly property bool highlighted: row.entry.changeHighlight

            implicitHeight: values.height
            onHighlightedChanged: if (highlighted) fading.restart()

            Rectangle {
                anchors.fill: parent
                color: VelmoStyle.select
                opacity: 0

                NumberAnimation on opacity {
                    id: fading

                    from: 1
                    to: 0
                    duration: VelmoStyle.breathDuration
                    running: false
                }
            }

            VelmoValueRow {
                id: values

                x: row.indented ? 8 : 0
                width: parent.width - x
                label: row.entry.caption
                value: row.entry.valueString
                valueStyle: VelmoStyle.skillValueStyles[row.entry.valueStringColor]
                progress: row.entry.progressBarVisible ? Math.min(1, row.entry.progressBarValue) : -1
                progressColor: row.entry.progressBarColor
                tooltipHeading: row.entry.tooltipHeading
                tooltipText: row.entry.tooltip
                onBeforeTooltipShow: row.beforeTooltipShow()
            }
        }
    }

    Component {
        id: heading

        VelmoText {
            height: topPadding + VelmoStyle.valueRowHeight
            topPadding: VelmoStyle.marginNarrow
            styleType: "Section"
            text: row.entry.caption

            VelmoTooltip { text: row.entry.tooltip }
        }
    }

    Component {
        id: xpBoost

        Item {
            implicitHeight: VelmoStyle.panelButtonSize + VelmoStyle.marginNormal

            VelmoButton {
                objectName: "xpBoostButton"
                y: VelmoStyle.marginNarrow
                width: parent.width
                height: VelmoStyle.panelButtonSize
                color: "blue"
                imageSource: "qrc:/images/icon-xp-boost.png"
                text: qsTrId("store_xp_boost")
                tooltipText: qsTrId("store_xp_boost_tooltip")
                focusPolicy: Qt.NoFocus
                onClicked: row.xpBoostClicked()
            }
        }
    }

    Component {
        id: gap

        Item {
            implicitHeight: 8

            VelmoSeparator {
                y: VelmoStyle.marginNarrow
                width: parent.width
                visible: row.kind === SkillsWidgetEntryData.SEPARATOR
            }
        }
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// The level or a skill in the status bar: its sign, its value and how far the next one is.
Item {
    id: skill

    property SkillsWidgetEntryData entry
    property bool showsProgress: true
    /// For the bar at the sides: the progress stands below the value, and the button below that.
    property bool stacked: false
    readonly property int lineHeight: stacked ? VelmoStyle.valueRowHeight : VelmoStyle.rowHeight
    readonly property int buttonRoom: entry.showButton ? VelmoStyle.panelButtonSize + VelmoStyle.marginNarrow : 0

    signal xpBoostClicked()

    implicitWidth: Math.max(38, value.x + Math.ceil(value.implicitWidth)) + VelmoStyle.marginSmall + buttonRoom
    implicitHeight: lineHeight + (stacked ? (showsProgress ? 6 : 0) + buttonRoom : 0)

    Image {
        y: Math.floor((skill.lineHeight - height) / 2)
        source: skill.entry.iconSource
        smooth: false
    }

    VelmoText {
        id: value

        x: skill.stacked ? skill.width - width : 18
        y: Math.floor((skill.lineHeight - height) / 2)
        styleType: VelmoStyle.skillValueStyles[skill.entry.valueStringColor]
        text: skill.entry.additionalValueString || skill.entry.valueString
    }

    SlimProgressbar {
        x: skill.stacked ? 0 : skill.implicitWidth
        y: skill.stacked ? skill.lineHeight : 8
        width: skill.width - x
        height: 4
        visible: skill.showsProgress
        shaded: true
        progressbarPercent: Math.min(1, skill.entry.progressBarValue)
        progressbarColor: skill.entry.progressBarColor
    }

    VelmoTooltip {
        heading: skill.entry.tooltipHeading
        text: skill.entry.tooltip + "\n" + qsTrId("right_click_for_more_options_tooltip")
    }

    Loader {
        x: skill.stacked ? 0 : skill.implicitWidth - skill.buttonRoom
        y: skill.stacked ? skill.height - skill.buttonRoom : 0
        width: skill.stacked ? skill.width : VelmoStyle.panelButtonSize
        height: skill.stacked ? VelmoStyle.panelButtonSize : skill.lineHeight
        active: skill.entry.showButton
        sourceComponent: VelmoButton {
            objectName: "statusBarXpBoostButton"
            color: "blue"
            imageSource: "qrc:/images/icon-xp-boost.png"
            tooltipText: qsTrId("store_xp_boost_tooltip")
            focusPolicy: Qt.NoFocus
            onClicked: skill.xpBoostClicked()
        }
    }
}

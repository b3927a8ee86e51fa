import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The character's level, supplies, skills and bonuses.
VelmoSidebarWidget {
    id: widget

    /// Every value below this row stands under a heading.
    readonly property int firstHeading:
        widgetController.skillsModel.findIndex(row => row.separatorType === SkillsWidgetEntryData.CAPTION)

    signal requestContextMenu()
    signal beforeTooltipShow()
    signal openStoreWithXpBoost()

    objectName: "skillsWidget"
    caption: qsTrId("skills_caption")
    iconSource: "qrc:/images/skills-widget.png"
    help: qsTrId("skills_lensehelp")
    // Down to the line above the skills, without the button of the experience boost.
    initialContentHeight: 184

    headerButtons: VelmoHeaderButton {
        objectName: "skillsMenuButton"
        sign: "menu"
        tooltipText: qsTrId("skills_configure_tooltip")
        onClicked: widget.requestContextMenu()
    }

    VelmoScrollView {
        id: view

        anchors.fill: parent
        frame: ""
        padding: VelmoStyle.marginSmall
        activeFocusOnTab: false

        Repeater {
            model: widget.widgetController.skillsModel

            SkillWidgetEntry {
                width: view.contentWidth
                entry: modelData
                indented: index > widget.firstHeading
                onBeforeTooltipShow: widget.beforeTooltipShow()
                onXpBoostClicked: widget.openStoreWithXpBoost()
            }
        }
    }

    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        onClicked: widget.requestContextMenu()
    }
}

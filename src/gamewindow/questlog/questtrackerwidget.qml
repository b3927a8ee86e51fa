import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What the tracked quests want next.
VelmoSidebarWidget {
    id: widget

    caption: qsTrId("quest_tracker_caption")
    iconSource: "qrc:/images/icon-quest-tracker.png"
    helpCaption: qsTrId("quest_tracker_widget_lenshelp_caption")
    help: qsTrId("quest_tracker_widget_lenshelp")
    minContentHeight: 70
    initialContentHeight: 160

    headerButtons: VelmoHeaderButton {
        sign: "menu"
        tooltipText: qsTrId("quest_tracker_options_tooltip")
        onClicked: widget.widgetController.requestConfigurationContextMenu()
    }

    VelmoScrollArea {
        anchors.fill: parent
        anchors.bottomMargin: trackButton.height + VelmoStyle.marginSmall
        flickable: list

        ListView {
            id: list

            objectName: "trackedQuests"
            anchors.fill: parent
            model: widget.widgetController.questTrackerList
            delegate: MouseArea {
                width: ListView.view.width
                height: entry.height + VelmoStyle.marginNormal
                acceptedButtons: Qt.RightButton
                hoverEnabled: true
                onClicked: widget.widgetController.onShowContextMenuForQuestflag(model.questflagID)

                Rectangle {
                    anchors.fill: parent
                    visible: model.updated || parent.containsMouse
                    color: model.updated ? VelmoStyle.select : VelmoStyle.rowHover
                }

                Column {
                    id: entry

                    x: VelmoStyle.marginSmall
                    y: VelmoStyle.marginNarrow
                    width: parent.width - 2 * x

                    VelmoText {
                        id: questPart

                        width: parent.width
                        color: model.updated ? VelmoStyle.bronzeLight : VelmoStyle.ivory
                        elide: Text.ElideRight
                        text: model.questLinePart
                    }

                    VelmoText {
                        width: parent.width
                        styleType: "Normal"
                        wrapMode: Text.Wrap
                        text: model.description
                    }
                }

                Rectangle {
                    y: parent.height - 1
                    width: parent.width
                    height: 1
                    color: VelmoStyle.edgeDark
                }

                VelmoTooltip {
                    text: model.tooltip
                    elided: questPart
                }
            }
        }
    }

    VelmoButton {
        id: trackButton

        objectName: "trackNewQuest"
        anchors.bottom: parent.bottom
        anchors.bottomMargin: VelmoStyle.marginNarrow
        x: VelmoStyle.marginNarrow
        width: parent.width - 2 * x
        focusPolicy: Qt.NoFocus
        text: qsTrId("quest_tracker_track_new")
        onClicked: widget.widgetController.requestOpenQuestLogDialog()
    }
}

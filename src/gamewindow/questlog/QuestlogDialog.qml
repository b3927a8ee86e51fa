import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The character's quests; a double click or Return opens one and shows its steps.
VelmoDialog {
    id: dialog

    /// Null while the quests are shown.
    property var quest: null

    function open(index) {
        quest = controller.questLines[index];
        partList.currentIndex = -1;
        controller.questLineDetailsRequest(quest.questLineID);
        partList.forceActiveFocus(Qt.TabFocusReason);
    }

    function back() {
        quest = null;
        questList.forceActiveFocus(Qt.TabFocusReason);
    }

    width: 600
    height: 440
    caption: quest === null ? qsTrId("quest_log_caption") : qsTrId("quest_line_caption")

    footer: VelmoButton {
        imageSource: "qrc:/images/icon-quest-tracker.png"
        text: qsTrId("quest_log_open_quest_tracker")
        onClicked: dialog.controller.questTrackerButtonPressed()
    }

    buttons: [
        VelmoButton {
            text: qsTrId("show")
            primary: dialog.quest === null
            visible: dialog.quest === null
            enabled: questList.currentIndex >= 0 && questList.currentIndex < questList.count
            onClicked: dialog.open(questList.currentIndex)
        },
        VelmoButton {
            text: qsTrId("back")
            visible: dialog.quest !== null
            onClicked: dialog.back()
        },
        VelmoCloseButton { primary: dialog.quest !== null; onClicked: dialog.controller.close() }
    ]

    Item {
        VelmoListView {
            id: questList

            objectName: "questList"
            anchors.fill: parent
            visible: dialog.quest === null
            focus: true
            striped: true
            loadingText: dialog.controller.isLoading ? "data_loading_wait" : ""
            emptyText: qsTrId("quest_log_empty")
            model: dialog.controller.questLines
            onCountChanged: {
                if (count > 0 && currentIndex < 0)
                    currentIndex = 0;
            }
            onActivated: dialog.open(currentIndex)
            delegate: VelmoListRow {
                id: questRow

                textVisible: false
                text: modelData.displayText

                VelmoLine {
                    x: VelmoStyle.marginNormal
                    width: parent.width - 2 * x
                    height: parent.height
                    verticalAlignment: Text.AlignVCenter
                    styleType: modelData.isCompleted ? "Hint" : ""
                    color: questRow.selected ? VelmoStyle.ivory : look.color
                    text: modelData.displayText
                }
            }
        }

        ColumnLayout {
            id: questPage

            readonly property var parts: dialog.controller.selectedQuestLineParts
            readonly property var part: partList.currentIndex >= 0 && partList.currentIndex < parts.length
                                        ? parts[partList.currentIndex] : null
            readonly property int shownId: part !== null ? part.questflagID : 0

            anchors.fill: parent
            visible: dialog.quest !== null
            spacing: VelmoStyle.marginNormal
            onShownIdChanged: {
                dialog.controller.selectedQuestflag(shownId);
                description.flickable.contentY = 0;
            }

            VelmoLine {
                Layout.fillWidth: true
                styleType: "Title"
                text: dialog.quest !== null ? dialog.quest.questLineName : ""
            }

            VelmoListView {
                id: partList

                objectName: "questParts"
                Layout.fillWidth: true
                Layout.preferredHeight: 108
                loadingText: dialog.controller.arePartsLoading ? "data_loading_wait" : ""
                model: questPage.parts
                // The steps stand by name: of up to nine numbered ones, the last is the newest.
                onCountChanged: {
                    if (count > 0 && currentIndex < 0)
                        Qt.callLater(() => select(count - 1));
                }
                delegate: VelmoListRow { text: modelData.name }
            }

            VelmoScrollView {
                id: description

                Layout.fillWidth: true
                Layout.fillHeight: true
                padding: VelmoStyle.marginWide

                VelmoParagraph {
                    objectName: "questDescription"
                    width: description.contentWidth
                    text: questPage.part !== null ? questPage.part.description : ""
                }
            }

            Row {
                spacing: VelmoStyle.marginWide

                VelmoCheckBox {
                    objectName: "trackQuest"
                    enabled: questPage.part !== null
                             && (dialog.controller.isTracked || dialog.controller.canTrackAdditionalQuestflags)
                    text: qsTrId("quest_tracker_show_in_quest_tracker")
                    checked: dialog.controller.isTracked
                    onToggled: {
                        dialog.controller.setTrackingOfQuestflag(checked);
                        // It follows the server's answer.
                        checked = Qt.binding(() => dialog.controller.isTracked);
                    }
                }

                VelmoText {
                    height: VelmoStyle.rowHeight
                    verticalAlignment: Text.AlignVCenter
                    visible: !dialog.controller.isTracked && !dialog.controller.canTrackAdditionalQuestflags
                    styleType: "Hint"
                    text: qsTrId("iteminfo_maximum_number_of_tracked_items")
                }
            }
        }
    }
}

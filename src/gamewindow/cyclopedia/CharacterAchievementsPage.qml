import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What a character has achieved, and what it hasn't yet. A click opens and folds an achievement.
ColumnLayout {
    id: page

    /// TAchievementInfoController
    property QtObject controller

    spacing: VelmoStyle.marginNormal

    RowLayout {
        Layout.fillHeight: false
        spacing: VelmoStyle.marginWide

        VelmoPanelWithCaption {
            Layout.preferredWidth: 200
            Layout.fillHeight: true
            caption: qsTrId("charinfo_achievements")

            Column {
                spacing: VelmoStyle.marginSmall

                VelmoText {
                    id: achievementPoints

                    styleType: "Title"
                    text: qsTrId("charinfo_achievement_points", page.controller.achievementPointsSum)
                              .arg(TextHelper.formatNumberWithThousandSeparators(page.controller.achievementPointsSum))

                    VelmoTooltip { text: qsTrId("charinfo_achievement_points_tooltip") }
                }

                Grid {
                    columns: 2
                    columnSpacing: 2 * VelmoStyle.marginWide
                    rowSpacing: VelmoStyle.marginSmall

                    Repeater {
                        model: [page.controller.unlockedGrade1Achievements, page.controller.unlockedGrade2Achievements,
                                page.controller.unlockedGrade3Achievements, page.controller.unlockedGrade4Achievements]

                        Row {
                            spacing: VelmoStyle.marginSmall

                            VelmoText { text: modelData }

                            VelmoRating {
                                lit: index + 1
                                count: lit
                                tooltipText: qsTrId("charinfo_achievement_points_grade" + (index + 1))
                            }
                        }
                    }
                }
            }
        }

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            Layout.fillHeight: true
            caption: qsTrId("charinfo_achievement_filter_discovered")

            Column {
                id: counters

                spacing: VelmoStyle.marginWide

                Repeater {
                    model: [
                        { label: qsTrId("charinfo_achievement_regular"),
                          unlocked: page.controller.unlockedRegularAchievements,
                          total: page.controller.totalRegularAchievements },
                        { label: qsTrId("charinfo_achievement_secret"),
                          unlocked: page.controller.unlockedSecretAchievements,
                          total: page.controller.totalSecretAchievements }
                    ]

                    VelmoValueRow {
                        width: counters.width
                        label: modelData.label
                        value: qsTrId("charinfo_achievement_progressbar_text").arg(modelData.unlocked)
                                                                              .arg(modelData.total)
                        progress: modelData.unlocked / Math.max(1, modelData.total)
                        progressColor: VelmoStyle.bronze
                    }
                }
            }
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginWide

        Row {
            Layout.fillWidth: true
            spacing: VelmoStyle.marginWide

            VelmoRadioButton {
                id: filterTypeDiscovered

                text: qsTrId("charinfo_achievement_filter_discovered")
                checked: page.controller.filterCriterion === AchievementController.Discovered
                onClicked: page.controller.filterCriterion = AchievementController.Discovered
            }

            VelmoRadioButton {
                id: filterTypeLocked

                text: qsTrId("charinfo_achievement_filter_locked")
                checked: page.controller.filterCriterion === AchievementController.Locked
                onClicked: page.controller.filterCriterion = AchievementController.Locked
            }

            VelmoRadioButton {
                id: filterTypeAll

                text: qsTrId("charinfo_achievement_filter_all")
                checked: page.controller.filterCriterion === AchievementController.All
                onClicked: page.controller.filterCriterion = AchievementController.All
            }
        }

        VelmoComboBox {
            id: sortingComboBox

            implicitWidth: 160
            tooltipText: qsTrId("charinfo_achievement_sorting")
            model: [qsTrId("charinfo_achievement_sorting_alphabetically"),
                    qsTrId("charinfo_achievement_sorting_unlockdate"), qsTrId("charinfo_achievement_sorting_grade")]
            currentIndex: page.controller.sortingCriterion
            onActivated: page.controller.sortingCriterion = index
        }
    }

    VelmoListView {
        id: list

        property int openIndex: -1

        objectName: "achievements"
        Layout.fillWidth: true
        Layout.fillHeight: true
        spacing: VelmoStyle.marginNarrow
        model: page.controller.achievementList
        emptyText: qsTrId("noresults")
        onModelChanged: openIndex = -1
        opensByClick: true
        onActivated: toggle(index)

        function toggle(index) {
            openIndex = openIndex === index ? -1 : index;
            if (openIndex >= 0)
                Qt.callLater(showOpen);
        }

        /// With the text that has unfolded below it.
        function showOpen() {
            view.forceLayout();
            view.positionViewAtIndex(openIndex, ListView.Contain);
        }

        delegate: VelmoListRow {
            id: row

            readonly property bool isOpen: list.openIndex === index
            readonly property bool isUnlocked: modelData.unlockDateString !== ""

            onClicked: if (mouse.button === Qt.LeftButton) list.toggle(index)
            implicitHeight: VelmoStyle.controlHeight + (isOpen ? description.height + VelmoStyle.marginNormal : 0)

            VelmoFrame {
                width: row.width
                height: row.height
                name: row.lit ? "button-hover" : "button"
            }

            Image {
                x: VelmoStyle.marginWide
                y: Math.floor((VelmoStyle.controlHeight - height) / 2)
                source: row.isOpen ? "qrc:/images/ui/arrow-down.png" : "qrc:/images/ui/arrow-right.png"
                smooth: false
            }

            VelmoLine {
                x: 26
                width: 220
                height: VelmoStyle.controlHeight
                verticalAlignment: Text.AlignVCenter
                color: row.isUnlocked ? VelmoStyle.ivory : VelmoStyle.ash
                text: modelData.name
            }

            VelmoText {
                x: 250
                height: VelmoStyle.controlHeight
                verticalAlignment: Text.AlignVCenter
                styleType: "Section"
                font.bold: false
                text: modelData.secret ? qsTrId("charinfo_achievement_name_secret") : ""
            }

            VelmoRating {
                x: Math.max(300, row.width - 200)
                y: Math.floor((VelmoStyle.controlHeight - height) / 2)
                lit: modelData.grade
                count: lit
            }

            VelmoText {
                width: row.width - VelmoStyle.marginWide
                height: VelmoStyle.controlHeight
                horizontalAlignment: Text.AlignRight
                verticalAlignment: Text.AlignVCenter
                styleType: "Normal"
                text: modelData.unlockDateString
            }

            VelmoParagraph {
                id: description

                x: 26
                y: VelmoStyle.controlHeight
                width: row.width - 2 * x
                text: modelData.description
                visible: row.isOpen
            }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The titles that a character has or could have. The player puts on one of his own from its menu.
ColumnLayout {
    id: page

    property QtObject controller
    readonly property QtObject titles: controller.titlesInfo
    readonly property QtObject model: titles ? titles.titlesModel : null
    readonly property bool isOwn: controller.characterBaseInfo !== null && controller.characterBaseInfo.isOwnCharacter

    spacing: VelmoStyle.marginNormal
    // A new list is a whole one.
    onModelChanged: {
        nameFilterText.giveUp();
        nameFilterText.clear();
    }

    VelmoPanelWithCaption {
        id: currentTitleBox

        Layout.fillWidth: true
        caption: qsTrId("charinfo_character_title_current_caption")

        RowLayout {
            VelmoLine {
                objectName: "currentTitle"
                Layout.fillWidth: true
                styleType: "Title"
                text: page.titles ? page.titles.currentTitle : ""
            }

            VelmoText {
                styleType: "Hint"
                text: page.titles !== null && !page.titles.isCurrentTitleActive
                      ? qsTrId("charinfo_character_title_temporarily_disabled") : qsTrId("charinfo_character_title_wear")
                visible: page.isOwn || page.titles !== null && !page.titles.isCurrentTitleActive
            }

            VelmoButton {
                objectName: "clearTitle"
                visible: page.isOwn
                enabled: page.titles !== null && page.titles.hasCurrentTitle
                text: qsTrId("charinfo_character_title_clear")
                tooltipText: qsTrId("charinfo_character_title_clear_tooltip")
                onClicked: page.controller.resetCharacterTitle()
            }
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginSmall

        Repeater {
            model: [
                { filter: TitlesModel.ShowAllTitles, text: qsTrId("charinfo_character_title_all") },
                { filter: TitlesModel.ShowPermanentTitles, text: qsTrId("charinfo_character_title_permanent") },
                { filter: TitlesModel.ShowTemporaryTitles, text: qsTrId("charinfo_character_title_temporary") },
                { filter: TitlesModel.ShowUnlockedTitles, text: qsTrId("charinfo_character_title_unlocked") },
                { filter: TitlesModel.ShowLockedTitles, text: qsTrId("charinfo_character_title_locked") }
            ]

            VelmoButton {
                // Where there is less room, the search field keeps some.
                Layout.preferredWidth: implicitWidth - (page.width < 600 ? 8 : 0)
                minimumWidth: 0
                text: modelData.text
                useButtonShouldBeChecked: true
                buttonShouldBeChecked: page.model !== null && page.model.titleFilter === modelData.filter
                onClicked: page.model.titleFilter = modelData.filter
            }
        }

        VelmoSearchField {
            id: nameFilterText

            objectName: "titleSearch"
            Layout.fillWidth: true
            onSearchRequested: page.model.nameFilter = text
        }
    }

    VelmoTableView {
        id: table

        objectName: "titles"
        Layout.fillWidth: true
        Layout.fillHeight: true
        rowHeight: VelmoStyle.pictureRowHeight
        model: page.model
        subject: page.model === null ? "" : page.model.titleFilter + page.model.nameFilter
        emptyText: qsTrId("noresults")
        returnActivates: true
        onContextMenuRequested: showMenu(index)
        onActivated: showMenu(index)

        function showMenu(index) {
            const title = AbstractItemModelHelper.wrapInHelperProxyModel(page.model).sourceItemDataByRowIndex(index);
            if (page.isOwn && title.canBeChosen)
                page.controller.showContextMenuForCharacterTitleID(title.titleId);
        }

        VelmoTableColumn {
            role: "name"
            title: qsTrId("charinfo_character_title_available_caption")
            stretches: true
            delegate: Column {
                topPadding: VelmoStyle.marginNarrow
                leftPadding: VelmoStyle.marginNormal

                VelmoLine {
                    width: parent.width - parent.leftPadding
                    color: selected || record.isUnlocked ? VelmoStyle.ivory : VelmoStyle.ash
                    text: record.name
                }

                VelmoLine {
                    width: parent.width - parent.leftPadding
                    styleType: "Label"
                    color: selected ? VelmoStyle.ivory : look.color
                    text: record.description
                }
            }
        }
        VelmoTableColumn {
            id: isPermanentColumn

            role: "isPermanent"
            title: qsTrId("charinfo_character_title_table_permanent_header")
            width: 90
            delegate: CheckMark { marked: value }
        }
        VelmoTableColumn {
            id: isUnlockedColumn

            role: "isUnlocked"
            title: qsTrId("charinfo_character_title_table_unlocked_header")
            width: 70
            delegate: CheckMark { marked: value }
        }
    }
}

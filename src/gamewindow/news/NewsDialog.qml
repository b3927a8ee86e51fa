import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The compendium: the news of a category at the left, the chosen one at the right.
VelmoDialog {
    id: dialog

    readonly property var entries: controller.entryList
    /// The entry stays when others come before it. Without a choice the first one is shown.
    property real chosenId: 0
    readonly property int shownIndex: Math.max(0, entries.findIndex(entry => entry.id === chosenId))
    readonly property var shownEntry: shownIndex < entries.length ? entries[shownIndex] : null

    /// What the server wants to be read is opened by itself, once.
    property real openedByServer: 0

    function openWanted() {
        const wanted = controller.autoOpenNewsEntryID;
        if (wanted === openedByServer || !entries.some(entry => entry.id === wanted))
            return;
        openedByServer = wanted;
        open(wanted);
    }

    function open(id) {
        chosenId = id;
        controller.openedNewsEntry(id);
    }

    width: 740
    height: 540
    caption: qsTrId("news_dialog_caption")

    onEntriesChanged: openWanted()
    Component.onCompleted: openWanted()

    buttons: VelmoCloseButton { onClicked: dialog.controller.requestClose() }

    Item {
        VelmoTabBar {
            id: tabs

            width: parent.width
            shownTab: dialog.controller.selectedCategoryIndex
            onTabRequested: dialog.controller.selectMainCategory(index)

            Repeater {
                model: dialog.controller.categoryList

                VelmoTab {
                    text: modelData.name
                    tooltipText: modelData.description
                    imageSource: "qrc:" + modelData.imageUrl
                }
            }
        }

        VelmoPage {
            anchors.fill: parent
            anchors.topMargin: tabs.height
        }

        VelmoListView {
            id: list

            objectName: "newsList"
            x: VelmoStyle.marginWide
            y: tabs.height + VelmoStyle.marginWide
            width: 232
            height: parent.height - y - pager.height - 2 * VelmoStyle.marginWide
            focus: true
            currentIndex: dialog.shownIndex
            emptyText: dialog.controller.isLoading ? qsTrId("data_loading_wait")
                     : dialog.controller.isServiceDown ? qsTrId("news_error_text") : qsTrId("news_empty")
            model: dialog.entries
            subject: dialog.controller.selectedCategoryIndex + " " + dialog.controller.queriedEntriesBegin
            onSelected: {
                const id = dialog.entries[index].id;
                const shown = dialog.shownEntry;
                // The first one is shown without a choice. Who goes on has read it.
                if (!shown.isRead && shown.id !== id && shown.id !== dialog.chosenId)
                    dialog.controller.openedNewsEntry(shown.id);
                dialog.open(id);
            }
            delegate: VelmoListRow {
                id: row

                implicitHeight: VelmoStyle.pictureRowHeight
                textVisible: false
                text: modelData.headline

                Rectangle {
                    objectName: "unread"
                    x: VelmoStyle.marginSmall
                    y: Math.floor((parent.height - height) / 2)
                    width: 6
                    height: 6
                    visible: !modelData.isRead && !row.selected
                    color: VelmoStyle.marked
                }

                VelmoLine {
                    x: 18
                    y: VelmoStyle.marginSmall
                    width: parent.width - x - VelmoStyle.marginSmall
                    color: row.selected ? VelmoStyle.bronzeLight : VelmoStyle.ivory
                    text: modelData.headline
                }

                VelmoText {
                    x: 18
                    y: VelmoStyle.marginSmall + VelmoStyle.valueRowHeight
                    styleType: "Label"
                    text: Qt.formatDate(modelData.displayFrom, Qt.ISODate)
                }
            }
        }

        RowLayout {
            id: pager

            readonly property int first: dialog.controller.queriedEntriesBegin
            readonly property int end: dialog.controller.queriedEntriesEnd

            x: list.x
            y: parent.height - height - VelmoStyle.marginWide
            width: list.width

            VelmoButton {
                objectName: "newerNews"
                countsQuickClicks: true
                enabled: pager.first > 0
                text: qsTrId("news_button_younger")
                onClicked: dialog.controller.showNewsWithLowerIndex()
            }

            VelmoText {
                Layout.fillWidth: true
                horizontalAlignment: Text.AlignHCenter
                styleType: "Label"
                text: pager.end === 0 ? "" : qsTrId("news_range").arg(pager.first + 1).arg(pager.end)
                                                                 .arg(dialog.controller.maxEntryCount)
            }

            VelmoButton {
                objectName: "olderNews"
                countsQuickClicks: true
                enabled: pager.end < dialog.controller.maxEntryCount
                text: qsTrId("news_button_older")
                onClicked: dialog.controller.showNewsWithHigherIndex()
            }
        }

        VelmoScrollView {
            id: page

            readonly property real shownId: dialog.shownEntry !== null ? dialog.shownEntry.id : 0

            x: list.x + list.width + VelmoStyle.marginWide
            y: list.y
            width: parent.width - x - VelmoStyle.marginWide
            height: parent.height - y - VelmoStyle.marginWide
            padding: 16
            onShownIdChanged: flickable.contentY = 0

            VelmoText {
                width: page.contentWidth
                styleType: "Title"
                wrapMode: Text.Wrap
                text: dialog.shownEntry !== null ? dialog.shownEntry.headline : ""
            }

            VelmoText {
                topPadding: VelmoStyle.marginSmall
                bottomPadding: VelmoStyle.marginWide
                styleType: "Label"
                text: dialog.shownEntry !== null ? Qt.formatDate(dialog.shownEntry.displayFrom, Qt.ISODate) : ""
            }

            VelmoText {
                objectName: "newsText"
                width: page.contentWidth
                styleType: "Normal"
                textFormat: Text.RichText
                wrapMode: Text.Wrap
                text: dialog.shownEntry !== null ? dialog.controller.stylesheet + dialog.shownEntry.text : ""
                onLinkActivated: dialog.controller.linkClicked(link)
                onHoveredLinkChanged: dialog.controller.linkHoverChanged(hoveredLink !== "")
            }
        }
    }
}

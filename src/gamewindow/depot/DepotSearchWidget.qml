import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The search through depot, stash and inbox: a form to choose a type of objects, then what was found of it.
VelmoSidebarWidget {
    id: widget

    readonly property bool showsCategories: selection.showsCategories

    signal slotClicked(int SlotID, int MouseButton, int KeyboardModifier)
    signal slotEntered(int SlotID)
    signal slotExited(int SlotID)
    signal slotStartDrag(int SlotID, QtObject Source)
    signal slotDragDropped(int SlotID)
    signal slotTargetSelected(int SlotID)

    caption: qsTrId("depot_search_caption")
    iconSource: "/images/icon-widget-search.png"
    helpCaption: qsTrId("depot_search_lenshelp_caption")
    help: qsTrId("depot_search_lenshelp")
    levelUpButtonVisible: widgetController.showDetailList
    showsFocus: widgetController.hasFocus
    minContentHeight: 170
    initialContentHeight: 350
    maxContentHeight: 392
    onMaximizedChanged: if (!maximized) widgetController.releaseFocus()

    Connections {
        target: widgetController

        function onSetFocusToSearchField() {
            selection.setFocusToSearchTextField();
        }
    }

    FocusScope {
        anchors.fill: parent
        anchors.margins: VelmoStyle.marginNarrow
        visible: !widgetController.showDetailList
        onActiveFocusChanged: if (activeFocus) widgetController.takeFocus()
        Keys.onEscapePressed: widgetController.releaseFocus()

        ColumnLayout {
            anchors.fill: parent
            spacing: VelmoStyle.marginNarrow

            MarketCategorySelection {
                id: selection

                Layout.fillHeight: true
                categoryModel: widgetController.categories
                itemModel: widgetController.appearanceTypeListModel
                showObjectCounts: true
                showLockerOnly: widgetController.showLockerOnly
                escapeEmpties: false
                Component.onCompleted: {
                    categorySelected.connect(widgetController.requestCategorySelect);
                    filterSelected.connect(widgetController.requestNameSelect);
                }
                onItemSelected: widgetController.requestItemSelect(AppearanceId)
                onItemChosen: widgetController.requestItemChosen(AppearanceId)
                onItemClicked: widgetController.onSearchedItemClicked(AppearanceId, MouseButton, KeyboardModifiers)
                onAcceptedTextInput: widgetController.requestSearch()
                onEscPressedInSearchTextField: widgetController.releaseFocus()
            }

            RowLayout {
                spacing: VelmoStyle.marginNarrow

                VelmoButton {
                    objectName: "refreshSearch"
                    imageSource: "/images/icon-refresh.png"
                    tooltipText: qsTrId("depot_search_refresh_tooltip")
                    onClicked: widgetController.requestRefresh()
                    KeyNavigation.tab: show
                }

                VelmoButton {
                    id: show

                    objectName: "showFound"
                    Layout.fillWidth: true
                    enabled: selection.selectedTypeId !== 0
                    imageSource: "/images/icon-displayresults.png"
                    text: qsTrId("show")
                    tooltipText: qsTrId("depot_search_search_tooltip")
                    onClicked: widgetController.requestSearch()
                    // Tab would lead on to the chat, which doesn't give the keyboard back.
                    KeyNavigation.tab: selection.firstControl
                }
            }
        }
    }

    DepotSearchFindings {
        anchors.fill: parent
        anchors.margins: VelmoStyle.marginNarrow
        visible: widgetController.showDetailList
        searchWidget: widget
    }
}

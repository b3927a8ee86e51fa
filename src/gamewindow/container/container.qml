import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The window of an open container: its slots four in a row, and for one with pages a row to turn them.
VelmoSidebarWidget {
    id: widget

    readonly property int columns: 4
    readonly property int cellSize: VelmoStyle.containerSlotSize + VelmoStyle.containerSlotsMargin
    readonly property int footerHeight: widgetController.numberOfPages > 0 ? 24 : 0
    property int previousFooterHeight: 0
    readonly property int slotCount: widgetController.numberOfContainerSlots
    readonly property int firstIndex: widgetController.indexOfFirstVisibleObject
    readonly property bool takesDrops: widgetController.isUpdatable
    readonly property var markerIDs: Array.from(widgetController.tutorialMarkerIDs)

    signal slotClicked(int SlotID, int MouseButton, int KeyboardModifier)
    signal slotEntered(int SlotID)
    signal slotExited(int SlotID)
    signal slotStartDrag(int SlotID, QtObject Source)
    signal slotDragDropped(int SlotID)
    signal slotTargetSelected(int SlotID)

    function heightFor(slots) {
        return Math.ceil(slots / columns) * cellSize + 1 + footerHeight;
    }

    /// Shows the objects and a free slot, if there is one, in at most five rows.
    function fitToContent() {
        initialContentHeight = heightFor(Math.min(widgetController.numberOfFilledContainerSlots + 1, slotCount,
                                                  5 * columns));
        applyInitialContentHeight();
    }

    function resetScrollView() {
        grid.positionViewAtBeginning();
    }

    objectName: "container" + widgetController.containerID
    caption: widgetController.caption || qsTrId("container_caption")
    helpCaption: qsTrId("container_lenshelp_caption")
    help: qsTrId("container_lenshelp")
    levelUpButtonVisible: widgetController.levelUpButtonVisible
    minContentHeight: heightFor(1)
    // A window that waits for its container keeps whatever height it had.
    maxContentHeight: heightFor(slotCount || 1000)
    maxHeightIsLazilyEnforced: true
    // Another container can take the place of the one that was open, with pages or without.
    onFooterHeightChanged: {
        maximizedContentHeight += footerHeight - previousFooterHeight;
        previousFooterHeight = footerHeight;
    }

    iconItem: SingleObjecAppearanceInstanceRenderer {
        anchors.centerIn: parent
        width: 16
        height: 16
        typeid: widgetController.icon.look.typeId
        cumulativeCount: widgetController.icon.look.count
        liquidType: widgetController.icon.look.liquidType
        hookDirection: widgetController.icon.look.hookDirection
    }

    headerButtons: VelmoHeaderButton {
        objectName: "depotSearchButton"
        sign: "search"
        tooltipText: qsTrId("container_depot_search_tooltip")
        visible: widgetController.searchButtonVisible
        onClicked: widgetController.onSearchButtonClicked()
    }

    VelmoObjectDropArea {
        anchors.fill: parent
        enabled: widget.takesDrops
        onDropped: widget.slotDragDropped(-1)
    }

    VelmoScrollArea {
        width: parent.width
        height: parent.height - widget.footerHeight
        flickable: grid
        frame: ""
        wheelStep: widget.cellSize

        GridView {
            id: grid

            objectName: "slots"
            x: VelmoStyle.marginSmall
            width: widget.columns * cellWidth
            height: parent.height
            cellWidth: widget.cellSize
            cellHeight: widget.cellSize
            cacheBuffer: 0
            currentIndex: -1
            model: widgetController.appearanceTypeListModel

            header: Item { height: 1 }

            delegate: ContainerSlot {
                objectName: "slot" + index
                slotID: widget.firstIndex + index
                slotText: model.look.count > 1 ? model.look.count : ""
                slotTooltip: containsMouse
                             ? AppearanceTypeHelper.getObjectAppearanceTypeNameForID(objectAppearanceInstanceTypeId)
                             : ""
                acceptsDrop: widget.takesDrops
                tutorialMarkerID: widget.markerIDs[index] || VelmoStyle.noTutorialMarker
                lootContainerTooltipText: model.lootContainerTooltip
                lootvalueImageSourceUnderItem: model.lootvalueImageSourceUnderItem
                lootvalueImageSourceOverItem: model.lootvalueImageSourceOverItem
                look: model.look
                onClicked: widget.slotClicked(SlotID, MouseButton, KeyboardModifier)
                onEntered: widget.slotEntered(SlotID)
                onExited: widget.slotExited(SlotID)
                onStartDrag: widget.slotStartDrag(SlotID, Source)
                onDragDropped: widget.slotDragDropped(SlotID)
                onTargetSelected: widget.slotTargetSelected(SlotID)
            }
        }
    }

    Loader {
        anchors.bottom: parent.bottom
        width: parent.width
        height: widget.footerHeight
        active: widget.footerHeight > 0

        sourceComponent: Item {
            VelmoSeparator { width: parent.width }

            VelmoPager {
                anchors.fill: parent
                anchors.margins: 1
                anchors.topMargin: 3
                page: widgetController.currentPage
                pageCount: widgetController.numberOfPages
                text: qsTrId("container_page_information").arg(page).arg(pageCount)
                tooltipText: widgetController.hasPossiblyMorePages ? qsTrId("container_more_pages_tooltip") : ""
                takesKeyboard: false
                hidesRestingArrows: true
                onPageRequested: page > widgetController.currentPage ? widgetController.onNextPageClicked()
                                                                     : widgetController.onPreviousPageClicked()
            }
        }
    }
}

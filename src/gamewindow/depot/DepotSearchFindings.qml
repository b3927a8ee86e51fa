import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The second face of the depot search: how many of a type lie in depot and inbox, how many rows the stash has for it,
/// and those of one of the three.
ColumnLayout {
    /// Whose signals tell what happens to the slots of depot and inbox.
    required property Item searchWidget
    readonly property QtObject controller: searchWidget.widgetController
    readonly property string subject: controller.storageLocation + controller.detailListObjectName
    readonly property var locations: [
        { sign: "depot", name: qsTrId("depot_search_depot") },
        { sign: "supplystash", name: qsTrId("depot_search_stash") },
        { sign: "inbox", name: qsTrId("depot_search_inbox") }
    ]

    spacing: VelmoStyle.marginNarrow
    onSubjectChanged: Qt.callLater(grid.positionViewAtBeginning)

    VelmoLine {
        Layout.fillWidth: true
        Layout.margins: VelmoStyle.marginNarrow
        styleType: "Section"
        font.capitalization: Font.Capitalize
        text: controller.detailListObjectName
    }

    RowLayout {
        spacing: VelmoStyle.marginNarrow

        Repeater {
            model: locations

            Column {
                readonly property real count: controller.totalCounts[index]

                Layout.fillWidth: true
                Layout.preferredWidth: 1
                spacing: VelmoStyle.marginNarrow

                VelmoButton {
                    objectName: "location" + index
                    width: parent.width
                    activeFocusOnTab: false
                    useButtonShouldBeChecked: true
                    buttonShouldBeChecked: controller.storageLocation === index
                    imageSource: "/images/icon-" + modelData.sign + ".png"
                    tooltipText: qsTrId("depot_search_storage_location_tooltip").arg(modelData.name)
                    onClicked: controller.storageLocation = index
                }

                VelmoText {
                    objectName: "locationCount" + index
                    width: parent.width - VelmoStyle.marginNarrow
                    horizontalAlignment: Text.AlignRight
                    color: count > 0 ? VelmoStyle.ivory : VelmoStyle.ash
                    elide: Text.ElideRight
                    text: controller.totalCountStrings[index]

                    VelmoTooltip {
                        text: (count === 1 ? qsTrId("depot_search_storage_location_count_tooltip_singular")
                                           : qsTrId("depot_search_storage_location_count_tooltip"))
                            .arg(TextHelper.formatNumberWithThousandSeparators(count))
                    }
                }
            }
        }
    }

    VelmoListView {
        Layout.fillWidth: true
        Layout.fillHeight: true
        visible: controller.showsStash
        takesKeyboard: false
        model: controller.stashAppearanceTypeListModel
        subject: parent.subject

        delegate: RowLayout {
            width: ListView.view.width
            height: VelmoStyle.pictureRowHeight
            spacing: 0

            ContainerSlot {
                objectName: "foundInStash"
                Layout.margins: VelmoStyle.marginNarrow
                acceptsDrop: true
                slotText: model.countString
                slotTooltip: model.countAndNameTooltip
                lootvalueImageSourceUnderItem: model.lootvalueImageSourceUnderItem
                lootvalueImageSourceOverItem: model.lootvalueImageSourceOverItem
                objectAppearanceInstanceTypeId: model.displayTypeID
                objectAppearanceInstanceCumulativeCount: model.cumulativeCount
                onClicked: controller.onStashEntryClicked(MouseButton, KeyboardModifier)
                onDragDropped: controller.onDroppedOnStashEntry()
            }

            VelmoButton {
                objectName: "retrieveFromStash"
                Layout.fillWidth: true
                Layout.margins: VelmoStyle.marginNarrow
                activeFocusOnTab: false
                text: qsTrId("selectamount_retrieve_caption")
                onClicked: controller.requestRetrieveFromStash(model.typeID)
            }
        }
    }

    VelmoScrollArea {
        Layout.fillWidth: true
        Layout.fillHeight: true
        visible: !controller.showsStash
        flickable: grid
        wheelStep: grid.cellHeight

        GridView {
            id: grid

            anchors.fill: parent
            anchors.leftMargin: VelmoStyle.marginNarrow
            cellWidth: VelmoStyle.containerSlotSize + VelmoStyle.containerSlotsMargin
            cellHeight: cellWidth
            currentIndex: -1
            model: controller.foundObjectsModel

            delegate: ContainerSlot {
                objectName: "found" + index
                slotID: index
                slotText: model.look.count > 1 ? model.look.count : ""
                lootContainerTooltipText: model.lootContainerTooltip
                lootvalueImageSourceUnderItem: model.lootvalueImageSourceUnderItem
                lootvalueImageSourceOverItem: model.lootvalueImageSourceOverItem
                look: model.look
                onClicked: searchWidget.slotClicked(SlotID, MouseButton, KeyboardModifier)
                onEntered: searchWidget.slotEntered(SlotID)
                onExited: searchWidget.slotExited(SlotID)
                onStartDrag: searchWidget.slotStartDrag(SlotID, Source)
                onTargetSelected: searchWidget.slotTargetSelected(SlotID)
            }
        }
    }

    VelmoControlPlace {
        Layout.fillWidth: true
        visible: !controller.showsStash
        restingText: qsTrId("depot_search_no_containers_tooltip")

        VelmoButton {
            objectName: "retrieveFound"
            activeFocusOnTab: false
            enabled: controller.isAppearanceAllowedToRetrieve
            text: qsTrId("depot_search_retrieve_displayed")
            onClicked: controller.requestRetrieveFromDepotInbox()
        }
    }
}

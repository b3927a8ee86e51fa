import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What a character owns, as a table or as a grid. A double click in the table, or a click in the grid, leads to the
/// thing's own page.
ColumnLayout {
    id: page

    property QtObject controller
    readonly property QtObject items: controller.itemSummary
    property bool asGrid: false
    /// In the dialogs about other characters, only the tooltip tells how much lies where.
    readonly property bool isNarrow: width < 600

    readonly property var places: [
        { role: "inventoryAmount", filter: "showInventory", name: qsTrId("charinfo_items_inventory") },
        { role: "stashAmount", filter: "showStash", name: qsTrId("charinfo_items_stash") },
        { role: "depotAmount", filter: "showDepot", name: qsTrId("charinfo_items_depot") },
        { role: "inboxAmount", filter: "showInbox", name: qsTrId("charinfo_items_inbox") },
        { role: "storeInboxAmount", filter: "showStoreInbox", name: qsTrId("charinfo_items_storeinbox") }
    ]

    /// What the player has narrowed the list to.
    readonly property string subject: places.map(place => items !== null && items[place.filter])
                                            .concat(nameFilterText.text).join()

    /// The name, and below it where the pieces lie, a line each.
    function origins(item) {
        const lines = places.filter(place => item[place.role] > 0).map(place =>
            qsTrId("charinfo_items_amount_origin_tooltip_without_name").replace("%1", place.name).replace(
                "%2", TextHelper.formatNumberWithThousandSeparators(item[place.role])));
        return [item.name].concat(lines).join("\n");
    }

    function openItem(row) {
        const item = AbstractItemModelHelper.wrapInHelperProxyModel(items).sourceItemDataByRowIndex(row);
        controller.openItemInformation(item.appearanceTypeID);
    }

    component PlaceColumn: VelmoTableColumn {
        property var place
        property int fullWidth

        role: place.role
        title: page.isNarrow ? "" : place.name
        width: page.isNarrow ? 0 : fullWidth
        alignment: Text.AlignRight
        delegate: amountCell
    }

    spacing: VelmoStyle.marginNormal
    // The search of the last list is gone.
    onItemsChanged: {
        nameFilterText.giveUp();
        nameFilterText.clear();
    }

    GridLayout {
        Layout.fillHeight: false
        columns: page.isNarrow ? 1 : 2
        columnSpacing: VelmoStyle.marginWide
        rowSpacing: VelmoStyle.marginNormal

        Row {
            spacing: VelmoStyle.marginWide

            Repeater {
                model: page.places

                VelmoCheckBox {
                    objectName: modelData.filter
                    text: modelData.name
                    checked: page.items !== null && page.items[modelData.filter]
                    onClicked: page.items[modelData.filter] = checked
                }
            }
        }

        RowLayout {
            spacing: VelmoStyle.marginWide

            VelmoSearchField {
                id: nameFilterText

                objectName: "itemSearch"
                Layout.fillWidth: true
                onSearchRequested: page.items.updateNameFilter(text)
            }

            Row {
                VelmoButton {
                    id: listStyleButton

                    imageSource: "qrc:/images/icon-list.png"
                    tooltipText: qsTrId("charinfo_items_layout_list")
                    useButtonShouldBeChecked: true
                    buttonShouldBeChecked: !page.asGrid
                    onClicked: page.asGrid = false
                }

                VelmoButton {
                    id: gridStyleButton

                    objectName: "gridStyleButton"
                    imageSource: "qrc:/images/icon-grid.png"
                    tooltipText: qsTrId("charinfo_items_layout_grid")
                    useButtonShouldBeChecked: true
                    buttonShouldBeChecked: page.asGrid
                    onClicked: page.asGrid = true
                }
            }
        }
    }

    Loader {
        id: itemViewLoader

        Layout.fillWidth: true
        Layout.fillHeight: true
        sourceComponent: page.items === null ? null : page.asGrid ? itemGridViewComponent : itemTableViewComponent
    }

    Component {
        id: itemTableViewComponent

        VelmoTableView {
            id: table

            objectName: "itemTable"
            rowHeight: VelmoStyle.pictureRowHeight
            searchRole: "name"
            model: page.items
            subject: page.subject
            emptyText: qsTrId("noresults")
            returnActivates: true
            onActivated: page.openItem(index)

            VelmoTableColumn {
                role: "name"
                title: qsTrId("name")
                stretches: true
                delegate: Item {
                    ContainerSlot {
                        x: 1
                        y: 1
                        mouseAreaEnabled: false
                        objectAppearanceInstanceTypeId: record.appearanceTypeID
                        objectAppearanceInstanceCumulativeCount: Math.min(100, record.totalAmount)
                        lootvalueImageSourceUnderItem: record.lootValueSourceUnder
                        lootvalueImageSourceOverItem: record.lootValueSourceOver
                    }

                    VelmoLine {
                        x: VelmoStyle.pictureRowHeight + VelmoStyle.marginNormal
                        width: parent.width - x
                        height: parent.height
                        verticalAlignment: Text.AlignVCenter
                        text: TextHelper.capitalizeEachWordInString(value)
                    }

                    VelmoTooltip { text: page.isNarrow ? page.origins(record) : "" }
                }
            }
            PlaceColumn { place: page.places[0]; fullWidth: 66 }
            PlaceColumn { place: page.places[1]; fullWidth: 62 }
            PlaceColumn { place: page.places[2]; fullWidth: 62 }
            PlaceColumn { place: page.places[3]; fullWidth: 56 }
            PlaceColumn { place: page.places[4]; fullWidth: 90 }
            VelmoTableColumn {
                role: "totalAmount"; title: qsTrId("charinfo_items_amount_caption"); width: 66
                alignment: Text.AlignRight; styleType: ""; delegate: amountCell
            }
        }
    }

    Component {
        id: amountCell

        VelmoTableCell {
            visible: width > 0
            leftPadding: 0
            text: value > 0 ? TextHelper.formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(value) : ""
        }
    }

    Component {
        id: itemGridViewComponent

        VelmoGridView {
            objectName: "itemGrid"
            model: page.items
            subject: page.subject
            emptyText: qsTrId("noresults")

            opensByClick: true
            onActivated: page.openItem(index)

            delegate: ContainerSlot {
                slotID: index
                slotText: TextHelper.formatNumberWithThousandShortcutsAsMultiString(totalAmount)
                slotTooltip: page.origins(model)
                objectAppearanceInstanceTypeId: appearanceTypeID
                objectAppearanceInstanceCumulativeCount: Math.min(100, totalAmount)
                lootvalueImageSourceUnderItem: lootValueSourceUnder
                lootvalueImageSourceOverItem: lootValueSourceOver
                onClicked: if (MouseButton === Qt.LeftButton) page.controller.openItemInformation(appearanceTypeID)
            }
        }
    }
}

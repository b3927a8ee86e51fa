import QtQuick 2.15

/// A table to choose rows from. Its columns stand in it:
///
///     VelmoTableView {
///         model: controller.offers
///         VelmoTableColumn { role: "seller"; title: "Seller"; stretches: true }
///         VelmoTableColumn { role: "amount"; title: "Amount"; alignment: Text.AlignRight }
///     }
///
/// The model sorts, not the table: headerClicked tells what the user wants, sortColumn and sortOrder show what is.
FocusScope {
    id: table

    default property list<VelmoTableColumn> columns
    property alias model: rows.model
    property alias currentIndex: rows.currentIndex
    property alias count: rows.count
    property alias subject: rows.subject
    property alias place: rows.place
    property alias takesKeyboard: rows.takesKeyboard
    property alias returnActivates: rows.returnActivates
    property alias searchRole: rows.searchRole
    /// A row with a text in this role shows only that text, as a heading.
    property alias headingRole: rows.headingRole
    property alias emptyText: rows.emptyText
    property alias loadingText: rows.loadingText
    property alias striped: rows.striped
    property alias view: rows.view
    property int rowHeight: VelmoStyle.rowHeight
    property bool headerVisible: true
    property int sortColumn: -1
    property int sortOrder: Qt.AscendingOrder

    readonly property var columnWidths: {
        let fixed = 0;
        let stretching = 0;
        for (let i = 0; i < columns.length; ++i) {
            if (columns[i].stretches)
                ++stretching;
            else
                fixed += columns[i].width;
        }
        const widths = [];
        let rest = rows.view.width - fixed;
        for (let i = 0; i < columns.length; ++i) {
            if (!columns[i].stretches) {
                widths.push(columns[i].width);
                continue;
            }
            const share = Math.max(columns[i].width, Math.floor(rest / stretching--));
            widths.push(share);
            rest -= share;
        }
        return widths;
    }

    signal headerClicked(int column)
    signal selected(int index)
    signal activated(int index)
    signal contextMenuRequested(int index)

    function select(index) {
        rows.select(index);
    }

    implicitHeight: 120

    Row {
        id: header

        visible: table.headerVisible
        height: visible ? VelmoStyle.rowHeight : 0

        Repeater {
            model: table.columns.length

            VelmoTableHeader {
                readonly property VelmoTableColumn column: table.columns[index]

                // The frame of the rows below takes one pixel at either end.
                width: table.columnWidths[index] + (index === 0 ? 1 : 0)
                text: column.title
                alignment: column.alignment
                sortable: column.sortable
                sorted: table.sortColumn === index
                sortOrder: table.sortOrder
                onClicked: {
                    if (sortable)
                        table.headerClicked(index);
                }
            }
        }

        VelmoTableHeader {
            width: table.width - x
            sortable: false
        }
    }

    VelmoListView {
        id: rows

        anchors.top: header.bottom
        anchors.bottom: parent.bottom
        width: parent.width
        focus: true
        onSelected: table.selected(index)
        onActivated: table.activated(index)
        onContextMenuRequested: table.contextMenuRequested(index)

        delegate: VelmoListRow {
            id: tableRow

            // Qt deletes `model` before the row, and would set a property with it to null: each cell would have to ask
            // for that. This object of our own stays, and has the roles by inheritance. A binding that runs in between,
            // since something else has changed, reads undefined: `visible: selected || record.flag` might.
            readonly property var record: Object.create(Object(model.modelData ?? model))
            readonly property int rowIndex: index

            implicitHeight: heading ? VelmoStyle.headingRowHeight : table.rowHeight
            text: heading ? record[table.headingRole] : ""

            Row {
                Repeater {
                    model: tableRow.heading ? 0 : table.columns.length

                    Loader {
                        readonly property VelmoTableColumn column: table.columns[index]
                        readonly property var record: tableRow.record
                        // A table that gets another model may still show its old columns.
                        readonly property var value: record[column.role] ?? ""
                        readonly property int row: tableRow.rowIndex
                        readonly property bool selected: tableRow.selected

                        // Without a width, its text would lie over the first column.
                        visible: width > 0
                        width: table.columnWidths[index]
                        height: table.rowHeight
                        sourceComponent: column.delegate !== null ? column.delegate : textCell
                    }
                }
            }
        }
    }

    Component {
        id: textCell

        VelmoTableCell {}
    }
}

import QtQuick 2.15

/// A column of a VelmoTableView. Shows the role as text, or the delegate for each cell. A delegate finds there:
/// column, value (of the role), record (all roles of the row), row (its number) and selected. One that only shows a
/// text is made of VelmoTableCell.
QtObject {
    property string title
    property string role
    property int width: 60
    /// Takes what the other columns leave, at least width.
    property bool stretches: false
    property int alignment: Text.AlignLeft
    property string styleType: "Normal"
    /// Its head can be clicked.
    property bool sortable: false
    property Component delegate
}

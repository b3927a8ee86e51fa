import QtQuick 2.15

/// A row of a VelmoListView with a picture, a name and, below it, a second line. The picture is a file or any item;
/// what else stands in the row goes to its right end:
///
///     VelmoPictureRow {
///         picture: ContainerSlot { mouseAreaEnabled: false; objectAppearanceInstanceTypeId: model.typeId }
///         text: model.name
///         detail: model.weight
///         VelmoText { styleType: "Normal"; text: model.price }
///     }
VelmoListRow {
    id: row

    property alias picture: pictureHolder.data
    property url imageSource
    property string detail
    /// That of the name, as in VelmoText.
    property string styleType
    /// For what can be chosen but is unknown, or can't be had or used now.
    property bool dim: false
    property color textColor: dim && !selected ? VelmoStyle.ash : VelmoStyle.ivory
    property color detailColor: selected ? VelmoStyle.ivory : dim ? VelmoStyle.ash : VelmoStyle.sand
    default property alias trailing: trailingRow.data

    implicitHeight: heading ? VelmoStyle.headingRowHeight
                            : Math.max(VelmoStyle.pictureRowHeight, pictureHolder.height + VelmoStyle.marginNarrow)
    textVisible: heading

    Row {
        id: pictureHolder

        x: VelmoStyle.marginNarrow
        y: Math.floor((row.height - height) / 2)
        opacity: row.dim ? 0.4 : 1
        visible: !row.heading

        Image {
            source: row.imageSource
            smooth: false
        }
    }

    Column {
        x: pictureHolder.x + pictureHolder.width + VelmoStyle.marginNormal
        y: Math.floor((row.height - height) / 2)
        width: trailingRow.x - x - (trailingRow.width > 0 ? VelmoStyle.marginNormal : 0)
        spacing: VelmoStyle.marginNarrow
        visible: !row.heading

        VelmoLine {
            width: parent.width
            styleType: row.styleType
            color: row.textColor
            text: row.text
        }

        VelmoLine {
            width: parent.width
            styleType: "Label"
            color: row.detailColor
            text: row.detail
            visible: text !== ""
        }
    }

    Row {
        id: trailingRow

        x: row.width - width - VelmoStyle.marginNormal
        y: Math.floor((row.height - height) / 2)
        spacing: VelmoStyle.marginSmall
        visible: !row.heading
    }
}

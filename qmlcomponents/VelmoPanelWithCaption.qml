import QtQuick 2.15

/// Things that belong together: an engraved line around them, their caption in a gap of it. Takes one item, which
/// fills it and gives it its size.
Item {
    id: group

    property string caption
    /// Of the caption alone.
    property string tooltipText
    default property alias content: area.data

    readonly property int lineTop: 6

    /// The part of the frame that lies behind it. The ground may be anything, so the gap has to be left out.
    component Slice: Item {
        clip: true

        VelmoFrame {
            x: -parent.x
            y: group.lineTop - parent.y
            width: group.width
            height: group.height - group.lineTop
            name: "frame-group"
        }
    }

    implicitWidth: area.implicitWidth + 2 * VelmoStyle.marginWide
    implicitHeight: area.y + area.implicitHeight + VelmoStyle.marginWide

    Slice {
        width: 8
        height: group.height
    }

    Slice {
        id: gap

        x: 8
        y: group.lineTop + 2
        width: caption.text === "" ? 0 : caption.width + 6
        height: group.height - y
    }

    Slice {
        x: gap.x + gap.width
        width: group.width - x
        height: group.height
    }

    VelmoText {
        id: caption

        x: 11
        styleType: "Section"
        text: group.caption

        VelmoTooltip { text: group.tooltipText }
    }

    ContentArea {
        id: area

        x: VelmoStyle.marginWide
        y: 20
        width: group.width - 2 * x
        height: group.height - y - VelmoStyle.marginWide
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A prey or a hunting task: its figure above, and below it the actions that have a price.
VelmoCard {
    id: card

    /// Says something about the whole card.
    property string explanation
    /// Of the part under the mouse or with the keyboard: an action, or what a loader of the figure holds.
    readonly property string hoverText: {
        const parts = Array.from(actionColumn.children).concat(Array.from(stage.children).map(part => part.item));
        const speaking = parts.find(part => part && part.hoverText);
        return speaking ? speaking.hoverText : "";
    }
    readonly property bool hovered: hover.hovered
    /// Nothing can be done for now.
    property bool waiting: false
    /// How much of the card the figure takes.
    property alias figureHeight: separator.y
    property alias actions: actionColumn.data
    default property alias figure: stage.data

    width: 268
    height: 396

    Item {
        id: stage

        x: VelmoStyle.marginWide
        y: VelmoStyle.marginWide
        width: parent.width - 2 * x
        height: separator.y - 2 * y
        enabled: !card.waiting
    }

    VelmoSeparator {
        id: separator

        x: VelmoStyle.marginWide
        y: 256
        width: parent.width - 2 * x
    }

    // Hidden by a question, it would stay hovered.
    HoverHandler { id: hover; enabled: card.visible }

    Column {
        id: actionColumn

        x: VelmoStyle.marginWide
        y: separator.y + VelmoStyle.marginWide
        width: parent.width - 2 * x
        enabled: !card.waiting
        spacing: VelmoStyle.marginNormal
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Where a creature is chosen. Takes the list or the grid, and has below it the name of the chosen one and the button,
/// which Return presses as well.
FocusScope {
    id: choice

    property VelmoSelectionArea area
    readonly property int currentIndex: area.currentIndex
    property string chosenName
    property string buttonText
    property string explanation
    readonly property string hoverText: !hover.hovered && !button.hovered && !button.activeFocus ? ""
                                      : button.enabled ? explanation : qsTrId("prey_hover_confirm_disabled")
    /// Stand above the button.
    property alias options: optionHolder.data
    default property alias content: holder.data

    signal chosen(int index)

    function returnPressed(event) {
        event.accepted = area.activeFocus && button.enabled;
        if (event.accepted)
            button.press();
    }

    Keys.onReturnPressed: returnPressed(event)
    Keys.onEnterPressed: returnPressed(event)

    Item {
        id: holder

        width: parent.width
        // Options have some room of their own.
        height: optionHolder.y - (optionHolder.height > 0 ? VelmoStyle.marginNarrow : VelmoStyle.marginNormal)
    }

    Column {
        id: optionHolder

        y: foot.y - height
        width: parent.width
    }

    VelmoLine {
        y: foot.y
        width: foot.x - VelmoStyle.marginNormal
        height: button.height
        verticalAlignment: Text.AlignVCenter
        text: choice.chosenName
    }

    Item {
        id: foot

        x: parent.width - width
        y: parent.height - height
        width: button.width
        height: button.height

        // A disabled button doesn't feel the mouse, and an enabled one keeps it from what lies below.
        HoverHandler { id: hover }

        VelmoButton {
            id: button

            objectName: "choose"
            enabled: choice.chosenName !== ""
            primary: choice.activeFocus
            text: choice.buttonText
            onClicked: choice.chosen(choice.currentIndex)
        }
    }
}

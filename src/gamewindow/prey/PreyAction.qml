import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A button with its price, which is red when it is too high.
Item {
    id: action

    property alias text: button.text
    property alias possible: button.enabled
    property string price
    property bool inWildcards: true
    property bool tooExpensive: false
    property bool free: false
    /// How far the next free list is: from 1 down to 0, below 0 where there is none.
    property real waiting: -1
    /// May be alternative texts.
    property string waitingText
    property string explanation
    readonly property string hoverText: hover.hovered || button.hovered || button.activeFocus
                                        ? explanation + freeListText : ""
    readonly property string freeListText:
        free ? " " + qsTrId("prey_hover_time_free_list_reroll_available") + " "
               + qsTrId("prey_hover_time_free_list_reroll_recharge")
        : waiting > 0 ? " " + qsTrId("prey_hover_time_free_list_reroll_wait").arg(waitingText.split("\u009c")[0])
        : ""

    signal clicked()

    width: parent.width
    height: VelmoStyle.controlHeight + (waiting < 0 ? 0 : VelmoStyle.rowHeight)

    // A disabled button doesn't feel the mouse, and an enabled one keeps it from what lies below.
    // Hidden by the question that the button asks, the handler would stay hovered.
    HoverHandler { id: hover; enabled: action.visible }

    VelmoButton {
        id: button

        objectName: action.objectName + "Button"
        width: 146
        onClicked: action.clicked()
    }

    VelmoAmount {
        x: button.width + VelmoStyle.marginWide
        width: action.width - x
        height: button.height
        visible: !action.free
        styleType: action.tooExpensive ? "ModifierNegative" : ""
        imageSource: action.inWildcards ? "qrc:/images/icon-prey-wildcard.png" : "qrc:/images/icon-goldcoin.png"
        text: action.price
    }

    VelmoText {
        x: button.width + VelmoStyle.marginWide
        height: button.height
        verticalAlignment: Text.AlignVCenter
        visible: action.free
        color: VelmoStyle.positive
        text: qsTrId("prey_list_reroll_is_free_short")
    }

    SlimProgressbar {
        y: button.height + 7
        width: button.width
        height: 4
        visible: action.waiting >= 0
        progressbarPercent: 1 - Math.max(0, Math.min(1, action.waiting))
        progressbarColor: VelmoStyle.bronzeLight
    }

    VelmoLine {
        x: button.width + VelmoStyle.marginWide
        y: button.height + VelmoStyle.marginNarrow
        width: action.width - x
        visible: action.waiting > 0
        styleType: "Label"
        text: action.waitingText.split("\u009c").map(time => qsTrId("prey_free_in").arg(time)).join("\u009c")
    }
}

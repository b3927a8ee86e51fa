import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Something that a player can do with a house, or the reason why not, as its tooltip.
Item {
    id: action

    property string text
    property string disabledReason

    signal clicked()

    /// For Return in a field beside it. Nothing happens while the button rests.
    function press() {
        if (button.enabled)
            clicked();
    }

    implicitWidth: button.implicitWidth
    implicitHeight: button.implicitHeight

    VelmoButton {
        id: button

        anchors.fill: parent
        enabled: action.disabledReason === ""
        text: action.text
        onClicked: action.clicked()
    }

    VelmoTooltip {
        enabled: !button.enabled
        text: action.disabledReason
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Something that a player can do with a house, or the reason why not, as its tooltip.
VelmoControlPlace {
    id: action

    property string text

    signal clicked()

    /// For Return in a field beside it. Nothing happens while the button rests.
    function press() {
        if (control.enabled)
            clicked();
    }

    VelmoButton {
        enabled: action.restingText === ""
        text: action.text
        onClicked: action.clicked()
    }
}

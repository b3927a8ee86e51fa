import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Something that a player can do with a house, or the reason why not, as its tooltip. It rests while an answer is
/// awaited.
Item {
    id: action

    property QtObject controller
    property string text
    property string disabledReason
    property bool canBePressed: true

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
        enabled: action.disabledReason === "" && action.canBePressed && !action.controller.isAnswerAwaited
        text: action.text
        onClicked: action.clicked()
    }

    VelmoTooltip {
        enabled: !button.enabled
        text: action.disabledReason
    }
}

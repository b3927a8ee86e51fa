import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Tells the player what the crosshair wants of him. It takes no mouse.
VelmoFrame {
    name: "tooltip"
    width: words.width + 2 * VelmoStyle.marginWide
    height: 26

    Row {
        id: words

        anchors.centerIn: parent
        spacing: VelmoStyle.marginNormal

        Image {
            source: "qrc:/images/ui/sign-crosshair.png"
            smooth: false
        }

        VelmoText { text: qsTrId("target_selection_hint") }

        VelmoText {
            styleType: "Hint"
            text: qsTrId("target_selection_hint_cancel")
        }
    }
}

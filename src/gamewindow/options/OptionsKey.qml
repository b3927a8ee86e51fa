import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The place of a key in the table of hotkeys.
MouseArea {
    id: place

    property string keyText
    /// The row has no key at all and can be removed itself.
    property bool isIdle: false
    property bool showsFocus: false

    signal removed()

    // As in VelmoListRow.
    hoverEnabled: visible

    VelmoFrame {
        anchors.fill: parent
        anchors.margins: VelmoStyle.marginNarrow
        name: place.containsMouse ? "field-hover" : "field"

        VelmoLine {
            anchors.centerIn: parent
            width: Math.min(Math.ceil(implicitWidth), parent.width - 2 * VelmoStyle.marginSmall)
            text: place.keyText
        }

        VelmoFocusRing {
            square: true
            visible: place.showsFocus
        }
    }

    VelmoHeaderButton {
        x: parent.width - width - VelmoStyle.marginNormal
        anchors.verticalCenter: parent.verticalCenter
        sign: "close"
        tooltipText: place.isIdle ? qsTrId("options_delete_hotkey_tooltip") : qsTrId("options_remove_key_tooltip")
        visible: (place.keyText !== "" || place.isIdle) && (place.containsMouse || hovered)
        onClicked: place.removed()
    }
}

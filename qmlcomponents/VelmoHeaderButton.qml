import QtQuick 2.15

/// A small button, as in the header of a sidebar widget: "search", "filter", "menu", "pin", "up", "add", "minimize",
/// "maximize" or "close".
VelmoAbstractButton {
    id: button

    property string sign
    property string tooltipText
    /// Something waits for the player behind it: a ring breathes around it.
    property bool calls: false
    property bool lit: hovered

    implicitWidth: VelmoStyle.headerButtonSize
    implicitHeight: VelmoStyle.headerButtonSize
    focusPolicy: Qt.NoFocus
    countsQuickClicks: ["up", "minimize", "maximize"].includes(sign)

    background: Image {
        source: "qrc:/images/ui/header/" + button.sign
                + (!button.enabled ? "-disabled" : button.down ? "-down" : button.lit ? "-hover" : "-up") + ".png"
        smooth: false
    }

    VelmoBreath {
        anchors.margins: -1
        active: button.calls && button.enabled
        sourceComponent: Rectangle {
            color: "transparent"
            border.color: VelmoStyle.bronzeLight
        }
    }

    VelmoTooltip { text: button.tooltipText }
}

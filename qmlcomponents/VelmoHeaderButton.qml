import QtQuick 2.15
import QtQuick.Templates 2.15 as T

/// A small button in the header of a sidebar widget: "search", "filter", "menu", "pin", "up", "add", "minimize",
/// "maximize" or "close".
T.AbstractButton {
    id: button

    property string sign
    property string tooltipText
    property bool lit: hovered

    implicitWidth: VelmoStyle.headerButtonSize
    implicitHeight: VelmoStyle.headerButtonSize
    focusPolicy: Qt.NoFocus
    hoverEnabled: true

    background: Image {
        source: "qrc:/images/ui/header/" + button.sign
                + (!button.enabled ? "-disabled" : button.down ? "-down" : button.lit ? "-hover" : "-up") + ".png"
        smooth: false
    }

    VelmoTooltip { text: button.tooltipText }
}

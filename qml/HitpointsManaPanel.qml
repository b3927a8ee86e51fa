import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The character's hit points and mana.
VelmoSidebarPanel {
    id: panel

    component Supply: Row {
        id: supply

        property url symbol
        property string kind
        property int current
        property int maximum

        spacing: 3

        Image {
            anchors.verticalCenter: parent.verticalCenter
            source: supply.symbol
        }

        VelmoBar {
            width: supply.width - x
            height: 14
            kind: supply.kind
            filled: supply.maximum > 0 ? supply.current / supply.maximum : 0
            text: [supply.current, supply.maximum].map(n => TextHelper.formatNumberWithThousandSeparators(n)).join(" / ")
        }
    }

    implicitHeight: 39
    visible: panelController.visible

    Column {
        x: 5
        y: 4
        width: parent.width - 2 * x
        spacing: 3

        Supply {
            width: parent.width
            symbol: "qrc:/images/hitpoints-symbol.png"
            kind: "health"
            current: panel.panelController.currentHitpoints
            maximum: panel.panelController.maxHitpoints
        }

        Supply {
            width: parent.width
            symbol: "qrc:/images/mana-symbol.png"
            kind: "mana"
            current: panel.panelController.currentMana
            maximum: panel.panelController.maxMana
        }
    }

    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        onClicked: panel.panelController.requestContextMenu()
    }

    Lenshelp {
        anchors.fill: parent
        caption: qsTrId("hp_mana_lenshelp_caption")
        content: qsTrId("hp_mana_lenshelp")
    }
}

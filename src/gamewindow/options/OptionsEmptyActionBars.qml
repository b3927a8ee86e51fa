import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Clears the buttons of whole action bars, but only once the player has confirmed the dialog.
RowLayout {
    id: line

    required property QtObject controller
    readonly property QtObject bars: controller.actionBars

    spacing: 2 * VelmoStyle.marginWide

    VelmoCheckBox {
        text: qsTrId("options_empty_actionbar1")
        checked: line.bars.clearActionBar1
        onToggled: line.bars.clearActionBar1 = checked
    }

    VelmoCheckBox {
        text: qsTrId("options_empty_actionbar2")
        checked: line.bars.clearActionBar2
        onToggled: line.bars.clearActionBar2 = checked
    }

    VelmoText {
        Layout.fillWidth: true
        horizontalAlignment: Text.AlignRight
        styleType: "Hint"
        text: qsTrId("options_happens_with_ok")
    }
}

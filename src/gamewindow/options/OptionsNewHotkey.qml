import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Begins a hotkey for a spell, an object or a text.
RowLayout {
    required property QtObject controller

    spacing: VelmoStyle.marginNormal

    VelmoText { styleType: "Label"; text: qsTrId("options_new_hotkey_for") }

    VelmoButton { text: qsTrId("options_new_spell"); onClicked: controller.hotkeys.addSpell() }

    VelmoControlPlace {
        restingText: qsTrId("options_new_object_resting_tooltip")

        VelmoButton {
            text: qsTrId("options_new_object")
            enabled: controller.hotkeys.canPickObjects
            onClicked: controller.hotkeys.addObject()
        }
    }

    VelmoButton { text: qsTrId("options_new_text"); onClicked: controller.hotkeys.addText() }

    VelmoText {
        Layout.fillWidth: true
        horizontalAlignment: Text.AlignRight
        styleType: "Hint"
        text: qsTrId("options_click_key_hint")
    }
}

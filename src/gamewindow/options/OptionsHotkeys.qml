import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The keys of one preset, for the chat on or off.
ColumnLayout {
    id: page

    readonly property QtObject hotkeys: controller.hotkeys

    component PresetButton: VelmoButton {
        property string sign

        imageSource: "qrc:/images/options/" + sign + "-preset.png"
    }

    spacing: VelmoStyle.marginNormal
    // The words of the last time are gone from the field.
    Component.onCompleted: hotkeys.filter("")

    RowLayout {
        spacing: VelmoStyle.marginNormal

        VelmoText { styleType: "Label"; text: qsTrId("options_preset") }

        VelmoComboBox {
            id: presetBox

            objectName: "hotkeyPreset"
            Layout.preferredWidth: 150
            model: page.hotkeys.presets
            currentIndex: page.hotkeys.currentPreset
            onActivated: page.hotkeys.currentPreset = index
        }

        PresetButton {
            sign: "new"
            tooltipText: qsTrId("options_new_preset_tooltip")
            onClicked: page.hotkeys.addPreset()
        }

        PresetButton {
            sign: "copy"
            tooltipText: qsTrId("options_copy_preset_tooltip")
            onClicked: page.hotkeys.copyPreset()
        }

        PresetButton {
            sign: "rename"
            tooltipText: qsTrId("options_rename_preset_tooltip")
            onClicked: page.hotkeys.renamePreset()
        }

        PresetButton {
            sign: "delete"
            enabled: page.hotkeys.presets.length > 1
            tooltipText: qsTrId("options_delete_preset_tooltip")
            onClicked: page.hotkeys.deletePreset()
            // The last preset stays. Resting, the button would keep the keyboard to itself.
            onEnabledChanged: {
                if (!enabled && focus)
                    presetBox.focus = true;
            }
        }

        Item { Layout.fillWidth: true }

        VelmoCheckBox {
            text: qsTrId("options_choose_by_vocation")
            checked: page.hotkeys.choosesByVocation
            onToggled: page.hotkeys.choosesByVocation = checked
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginWide

        VelmoText { styleType: "Label"; text: qsTrId("options_keys_while_chat_is") }

        Row {
            spacing: VelmoStyle.marginWide

            Repeater {
                model: [qsTrId("options_chat_off"), qsTrId("options_chat_on")]

                VelmoRadioButton {
                    text: modelData
                    checked: page.hotkeys.isForChatOn === (index === 1)
                    onToggled: page.hotkeys.isForChatOn = index === 1
                }
            }
        }

        Item { Layout.fillWidth: true }

        VelmoSearchField {
            objectName: "hotkeyFilter"
            Layout.preferredWidth: 180
            placeholderText: qsTrId("options_hotkey_filter_placeholder")
            onSearchRequested: page.hotkeys.filter(text)
        }
    }

    OptionsHotkeyTable {
        Layout.fillWidth: true
        Layout.fillHeight: true
        hotkeys: page.hotkeys
    }

    RowLayout {
        spacing: VelmoStyle.marginNormal

        VelmoText { styleType: "Label"; text: qsTrId("options_new_hotkey_for") }

        VelmoButton { text: qsTrId("options_new_spell"); onClicked: page.hotkeys.addSpell() }

        VelmoButton {
            text: qsTrId("options_new_object")
            enabled: page.hotkeys.canPickObjects
            onClicked: page.hotkeys.addObject()
        }

        VelmoButton { text: qsTrId("options_new_text"); onClicked: page.hotkeys.addText() }

        VelmoText {
            Layout.fillWidth: true
            horizontalAlignment: Text.AlignRight
            styleType: "Hint"
            text: qsTrId("options_click_key_hint")
        }
    }
}

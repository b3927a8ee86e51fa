import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The preset whose keys are shown and changed, and whether they are those for the chat on or off.
ColumnLayout {
    id: choice

    required property QtObject controller
    readonly property QtObject hotkeys: controller.hotkeys
    /// What stands in the second line.
    default property alias besideChat: chatLine.data

    component PresetButton: VelmoButton {
        property string sign

        imageSource: "qrc:/images/options/" + sign + "-preset.png"
    }

    spacing: VelmoStyle.marginNormal

    RowLayout {
        spacing: VelmoStyle.marginNormal

        VelmoText { styleType: "Label"; text: qsTrId("options_preset") }

        VelmoComboBox {
            id: presetBox

            objectName: "hotkeyPreset"
            Layout.preferredWidth: 150
            model: choice.hotkeys.presets
            currentIndex: choice.hotkeys.currentPreset
            onActivated: choice.hotkeys.currentPreset = index
            tooltipText: qsTrId("options_preset_tooltip")
        }

        PresetButton {
            sign: "new"
            tooltipText: qsTrId("options_new_preset_tooltip")
            onClicked: choice.hotkeys.addPreset()
        }

        PresetButton {
            sign: "copy"
            tooltipText: qsTrId("options_copy_preset_tooltip")
            onClicked: choice.hotkeys.copyPreset()
        }

        PresetButton {
            sign: "rename"
            tooltipText: qsTrId("options_rename_preset_tooltip")
            onClicked: choice.hotkeys.renamePreset()
        }

        PresetButton {
            sign: "delete"
            enabled: choice.hotkeys.presets.length > 1
            tooltipText: qsTrId("options_delete_preset_tooltip")
            onClicked: choice.hotkeys.deletePreset()
            // The last preset stays. Resting, the button would keep the keyboard to itself.
            onEnabledChanged: {
                if (!enabled && focus)
                    presetBox.focus = true;
            }
        }

        Item { Layout.fillWidth: true }

        VelmoCheckBox {
            text: qsTrId("options_choose_by_vocation")
            tooltipText: qsTrId("options_choose_by_vocation_tooltip")
            checked: choice.hotkeys.choosesByVocation
            onToggled: choice.hotkeys.choosesByVocation = checked
        }
    }

    RowLayout {
        id: chatLine

        // Found hotkeys have it above them.
        visible: controller.searchText === "" || !controller.foundDocuments.includes("OptionsFoundHotkeys.qml")
        spacing: VelmoStyle.marginWide

        OptionsChatMode { controller: choice.controller }

        Item { Layout.fillWidth: true }
    }
}

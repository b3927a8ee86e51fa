import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The hotkeys among what a search has found.
Column {
    id: found

    required property QtObject controller

    spacing: VelmoStyle.marginNormal

    VelmoLine {
        width: parent.width
        styleType: "Label"
        text: qsTrId("options_found_preset").arg(controller.hotkeys.presets[controller.hotkeys.currentPreset])
    }

    OptionsChatMode { controller: found.controller }

    OptionsHotkeyTable {
        width: parent.width
        height: Math.max(1, Math.min(count, 10)) * rowHeight + 2
        headerVisible: false
        subject: controller.searchText
        hotkeys: controller.hotkeys
    }
}

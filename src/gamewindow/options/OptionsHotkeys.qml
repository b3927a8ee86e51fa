import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The keys of one preset, for the chat on or off.
ColumnLayout {
    id: page

    required property QtObject controller
    readonly property QtObject hotkeys: controller.hotkeys

    spacing: VelmoStyle.marginNormal
    // The words of the last time are gone from the field.
    Component.onCompleted: hotkeys.filter("")

    OptionsPreset {
        Layout.fillWidth: true
        controller: page.controller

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

    OptionsNewHotkey { Layout.fillWidth: true; controller: page.controller }
}

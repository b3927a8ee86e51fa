import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The hotkeys among what a search has found.
OptionsHotkeyTable {
    headerVisible: false
    subject: controller.searchText
    hotkeys: controller.hotkeys
    implicitHeight: Math.min(count, 10) * rowHeight + 2
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Whether the table shows the keys for the chat on or off.
Row {
    required property QtObject controller

    spacing: VelmoStyle.marginWide

    VelmoText {
        height: VelmoStyle.rowHeight
        verticalAlignment: Text.AlignVCenter
        styleType: "Label"
        text: qsTrId("options_keys_while_chat_is")
    }

    Repeater {
        model: [qsTrId("options_chat_off"), qsTrId("options_chat_on")]

        VelmoRadioButton {
            text: modelData
            checked: controller.hotkeys.isForChatOn === (index === 1)
            onToggled: controller.hotkeys.isForChatOn = index === 1
        }
    }
}

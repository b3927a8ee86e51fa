import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The chat: tabs, the lines of the current channel, those of a second one beside them, and the input line.
/// TChatController sets the first three objects once it exists, the last one while there is a second channel.
VelmoPanel {
    id: chat

    property QtObject chatController
    property QtObject chatChannelModel
    property QtObject chatChannelTabModel
    property QtObject secondaryChatChannelModel

    property alias currentChatInput: input.text
    readonly property alias currentChatInputselectedText: input.selectedText
    /// "WHISPER", "YELL", or empty to speak normally.
    property string currentSpeechVolumeButtonState
    readonly property var volume: ({
        "": { number: 0, sign: "say", next: "YELL", tooltip: qsTrId("chat_volume_say_tooltip") },
        "YELL": { number: 1, sign: "yell", next: "WHISPER", tooltip: qsTrId("chat_volume_yell_tooltip") },
        "WHISPER": { number: -1, sign: "whisper", next: "", tooltip: qsTrId("chat_volume_whisper_tooltip") }
    })[currentSpeechVolumeButtonState]
    readonly property int currentSpeechVolume: volume.number

    readonly property int chatMode: chatController ? chatController.chatMode : ChatMode.Off
    readonly property bool isOn: chatMode !== ChatMode.Off
    /// How much of the width the second channel has.
    property real secondaryShare: 0.38

    function bindFocusToChatInput() {
        input.forceActiveFocus();
    }

    function releaseFocusFromChatInput() {
        input.focus = false;
    }

    component SignButton: VelmoButton {
        property string sign

        implicitWidth: VelmoStyle.panelButtonSize
        implicitHeight: VelmoStyle.panelButtonSize
        imageSource: "qrc:/images/chat/" + sign + ".png"
        focusPolicy: Qt.NoFocus
    }

    Connections {
        target: chat.chatController

        function onSelectAllChatInput() {
            input.selectAll();
        }
    }

    Item {
        id: columns

        anchors { left: head.left; right: head.right; top: head.bottom; bottom: foot.top }
        anchors.bottomMargin: VelmoStyle.marginNarrow

        ChatOutput {
            objectName: "chatOutput"
            width: secondary.visible ? splitHandle.x : parent.width
            height: parent.height
            chatController: chat.chatController
            chatChannelModel: chat.chatChannelModel
        }

        MouseArea {
            id: splitHandle

            anchors.right: secondary.left
            width: VelmoStyle.marginNormal
            height: parent.height
            visible: secondary.visible
            cursorShape: Qt.SplitHCursor
            onPositionChanged: chat.secondaryShare = Math.max(0.2, Math.min(1 - (x + mouse.x + width / 2) / parent.width, 0.8))

            Column {
                anchors.centerIn: parent
                spacing: 2

                Repeater {
                    model: 5

                    Rectangle {
                        width: 2
                        height: 2
                        color: VelmoStyle.bronze
                    }
                }
            }
        }

        Item {
            id: secondary

            anchors.right: parent.right
            width: Math.round(parent.width * chat.secondaryShare)
            height: parent.height
            visible: chat.secondaryChatChannelModel !== null

            VelmoFrame {
                id: strip

                name: "header"
                width: parent.width - VelmoStyle.scrollBarWidth
                height: VelmoStyle.rowHeight

                MouseArea {
                    anchors.fill: parent
                    acceptedButtons: Qt.LeftButton | Qt.RightButton
                    onClicked: chat.chatController.onSecondaryChannelClicked(mouse.button, mouse.modifiers)
                }

                VelmoLine {
                    x: VelmoStyle.marginNormal
                    width: closeButton.x - x
                    height: parent.height
                    verticalAlignment: Text.AlignVCenter
                    styleType: "Section"
                    text: chat.secondaryChatChannelModel ? chat.secondaryChatChannelModel.channelName : ""
                }

                VelmoHeaderButton {
                    id: closeButton

                    x: parent.width - width - y
                    y: (parent.height - height) / 2
                    sign: "close"
                    tooltipText: qsTrId("context_hide_as_secondary_chat")
                    onClicked: chat.chatController.onSelectTabAsSecondaryChannel(-1)
                }
            }

            ChatOutput {
                objectName: "secondaryChatOutput"
                anchors { left: parent.left; right: parent.right; top: strip.bottom; bottom: parent.bottom }
                chatController: chat.chatController
                chatChannelModel: chat.secondaryChatChannelModel
            }
        }

        Rectangle {
            id: dropArea

            anchors.fill: secondary
            visible: tabs.draggedRow >= 0
            color: tabs.isOverDropTarget ? VelmoStyle.select : VelmoStyle.wellAlt
            border.color: VelmoStyle.bronze

            VelmoParagraph {
                anchors.centerIn: parent
                width: parent.width - 2 * VelmoStyle.marginWide
                horizontalAlignment: Text.AlignHCenter
                text: qsTrId("chat_drop_tab_hint")
            }
        }
    }

    RowLayout {
        id: foot

        anchors { left: head.left; right: head.right; bottom: parent.bottom; bottomMargin: 3 }
        spacing: 3

        VelmoButton {
            objectName: "chatModeButton"
            countsQuickClicks: true
            Layout.preferredWidth: VelmoStyle.buttonMinWidth
            text: [qsTrId("chat_mode_off"), qsTrId("chat_mode_on"), qsTrId("chat_mode_temporary_on")][chat.chatMode]
            tooltipText: chat.isOn ? qsTrId("chat_mode_on_tooltip") : qsTrId("chat_mode_off_tooltip")
            useButtonShouldBeChecked: true
            buttonShouldBeChecked: chat.isOn
            focusPolicy: Qt.NoFocus
            onClicked: chat.chatController.onChatModeButtonClicked()
        }

        SignButton {
            objectName: "chatVolumeButton"
            implicitHeight: VelmoStyle.controlHeight
            sign: chat.volume.sign
            tooltipText: chat.volume.tooltip
            enabled: chat.chatChannelModel !== null && chat.chatChannelModel.writesToLocalChat
            useButtonShouldBeChecked: true
            buttonShouldBeChecked: chat.currentSpeechVolume !== 0
            onClicked: chat.currentSpeechVolumeButtonState = chat.volume.next
        }

        VelmoTextField {
            id: input

            objectName: "chatInput"
            Layout.fillWidth: true
            maximumLength: Limits.chatTextLength
            readOnly: !chat.isOn
            showsFocus: activeFocus && chat.isOn
            placeholderText: chat.isOn ? "" : qsTrId("chat_input_off_hint")
            onPressed: chat.chatController.onChatInputClicked()

            // With Shift, for example: the game has taken the keys that walk, turn or have an action.
            Keys.onUpPressed: if (chat.isOn) text = chat.chatController.getOlderChatInputHistoryEntry()
            Keys.onDownPressed: if (chat.isOn) text = chat.chatController.getNewerChatInputHistoryEntry()
            // The keyboard stays here.
            Keys.onTabPressed: {}
            Keys.onBacktabPressed: {}
        }

        SignButton {
            objectName: "chatSendButton"
            implicitHeight: VelmoStyle.controlHeight
            sign: "send"
            tooltipText: qsTrId("chat_send_tooltip")
            enabled: chat.isOn
            onClicked: chat.chatController.sendCurrentChatInput()
        }
    }

    RowLayout {
        id: head

        anchors { left: parent.left; right: parent.right; top: parent.top; margins: 2 }
        spacing: VelmoStyle.marginNarrow

        ChatTabs {
            id: tabs

            z: 1
            Layout.fillWidth: true
            tabModel: chat.chatChannelTabModel
            dropTarget: dropArea
            onDroppedOnTarget: chat.chatController.onSelectTabAsSecondaryChannel(row)
        }

        SignButton {
            objectName: "openChannelButton"
            sign: "open-channel"
            tooltipText: qsTrId("chat_open_channel_tooltip")
            onClicked: chat.chatController.requestChannelList()
        }

        SignButton {
            objectName: "ignoreListButton"
            sign: chat.chatController && chat.chatController.messageIgnoredFlash ? "ignore-alert" : "ignore"
            tooltipText: qsTrId("chat_ignore_list_tooltip")
            onClicked: chat.chatController.openWhiteBlacklistDialog()
        }

        SignButton {
            objectName: "searchOptionsButton"
            visible: chat.chatController !== null && chat.chatController.exivaOptionsAvailable
            sign: chat.chatController && chat.chatController.exivaSuppressedFlash ? "search-alert" : "search"
            tooltipText: qsTrId("chat_search_options_tooltip")
            onClicked: chat.chatController.openExivaOptionsDialog()
        }
    }
}

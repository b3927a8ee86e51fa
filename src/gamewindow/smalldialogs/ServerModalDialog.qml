import QtQuick 2.15
import QtQuick.Window 2.15
import "qrc:/qmlcomponents"

/// A dialog of the server's making: a text, perhaps something to choose from, and buttons.
VelmoDialog {
    id: dialog

    function answer(button) {
        controller.answerButtonClicked(button, choices.count > 0 ? choices.currentIndex : -1);
    }

    // The server may name no button for a key; it gets its answer all the same.
    function returnPressed() {
        answer(controller.defaultEnterButtonIndex);
    }

    function cancelPressed() {
        answer(controller.defaultEscapeButtonIndex);
    }

    implicitWidth: Math.max(400, answers.parent.width + 2 * margin)
    caption: controller.dialogTitle

    Column {
        width: parent.width
        spacing: VelmoStyle.marginWide

        VelmoLongText {
            width: parent.width
            roomForOthers: 160 + (choices.visible ? choices.height + VelmoStyle.marginWide : 0)
            text: dialog.controller.dialogText
        }

        VelmoListView {
            id: choices

            width: parent.width
            height: Math.max(3, Math.min(count, 10)) * VelmoStyle.rowHeight + 2 * frameWidth
            visible: dialog.controller.selectionList.length > 0
            focus: dialog.controller.selectionList.length > 0
            model: dialog.controller.selectionList
            currentIndex: 0
            searchRole: "modelData"
            delegate: VelmoListRow { text: modelData }
        }
    }

    buttons: Repeater {
        id: answers

        model: dialog.controller.answerButtons

        VelmoButton {
            // However many there are, all stay in the window.
            width: Math.min(implicitWidth, Math.floor((Window.width - 2 * dialog.margin) / answers.count)
                                           - VelmoStyle.marginNormal)
            text: modelData
            primary: index === dialog.controller.defaultEnterButtonIndex
            onClicked: dialog.answer(index)
        }
    }
}

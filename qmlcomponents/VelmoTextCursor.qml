import QtQuick 2.15

/// The cursor of text fields and areas.
Rectangle {
    id: cursor

    width: 1
    color: VelmoStyle.focus
    visible: parent.activeFocus && !parent.readOnly && parent.selectionStart === parent.selectionEnd

    SequentialAnimation on opacity {
        running: cursor.visible && Qt.styleHints.cursorFlashTime > 0
        loops: Animation.Infinite

        PropertyAction { value: 1 }
        PauseAnimation { duration: Qt.styleHints.cursorFlashTime / 2 }
        PropertyAction { value: 0 }
        PauseAnimation { duration: Qt.styleHints.cursorFlashTime / 2 }
    }
}

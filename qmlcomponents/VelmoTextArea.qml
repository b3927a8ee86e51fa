import QtQuick 2.15

/// Several lines of text to type.
VelmoScrollArea {
    id: area

    property alias text: edit.text
    property alias readOnly: edit.readOnly
    property alias textFormat: edit.textFormat
    property alias edit: edit
    /// Characters; 0 for no limit.
    property int maximumLength: 0

    implicitHeight: 80
    flickable: flick
    showsFocus: edit.activeFocus

    Flickable {
        id: flick

        function showCursor(cursor) {
            if (cursor.y < contentY)
                contentY = Math.max(0, cursor.y - 4);
            else if (cursor.y + cursor.height > contentY + height)
                contentY = cursor.y + cursor.height - height + 4;
        }

        anchors.fill: parent
        contentHeight: Math.max(height, edit.implicitHeight)

        TextEdit {
            id: edit

            width: flick.width
            height: flick.contentHeight
            leftPadding: VelmoStyle.marginNormal
            rightPadding: VelmoStyle.marginNormal
            topPadding: 4
            bottomPadding: 4
            focus: true
            activeFocusOnTab: true
            font: VelmoStyle.normalFont
            color: enabled ? VelmoStyle.ivory : VelmoStyle.ash
            selectionColor: VelmoStyle.select
            selectedTextColor: VelmoStyle.ivory
            renderType: Text.NativeRendering
            selectByMouse: true
            textFormat: TextEdit.PlainText
            wrapMode: TextEdit.Wrap
            cursorDelegate: VelmoTextCursor {}
            onCursorRectangleChanged: flick.showCursor(cursorRectangle)
            onTextChanged: {
                if (area.maximumLength > 0 && length > area.maximumLength)
                    remove(area.maximumLength, length);
            }

            // A text area would put a tab stop into the text; here Tab leads on.
            Keys.onTabPressed: nextItemInFocusChain(true).forceActiveFocus(Qt.TabFocusReason)
            Keys.onBacktabPressed: nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason)

            MouseArea {
                anchors.fill: parent
                acceptedButtons: Qt.RightButton
                cursorShape: Qt.IBeamCursor
                onClicked: {
                    if (typeof velmoContextMenuController !== "undefined")
                        velmoContextMenuController.showContextMenuForTextInputQmlItem(edit);
                }
            }
        }
    }
}

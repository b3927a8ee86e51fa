import QtQuick 2.15

/// Several lines of text to type.
VelmoScrollArea {
    id: area

    property alias text: edit.text
    property alias readOnly: edit.readOnly
    property alias edit: edit
    /// Characters; 0 for no limit.
    property int maximumLength: 0

    implicitHeight: 80
    flickable: flick
    showsFocus: edit.activeFocus
    // A text that can only be read has no cursor to follow.
    Keys.enabled: readOnly
    Keys.onPressed: scrollByKey(event)

    TextInputHelper {
        id: helper

        input: edit
    }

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

            /// A text that came longer than the limit stays whole, but doesn't grow.
            property int acceptedLength: 0
            property bool isRetracing: false
            readonly property int room: Math.max(area.maximumLength, acceptedLength)

            /// What is too much has just been typed or pasted, so it ends at the cursor.
            function refuseExcess() {
                if (isRetracing)
                    return;
                const excess = area.maximumLength > 0 ? length - room : 0;
                if (excess > 0 && excess <= cursorPosition && activeFocus)
                    remove(cursorPosition - excess, cursorPosition);
                acceptedLength = length;
            }

            /// Undo and redo step over the moments at which the text was too long, and over what was refused.
            function retrace(back) {
                const before = text;
                isRetracing = true;
                do
                    back ? undo() : redo();
                while (area.maximumLength > 0 && (length > room || text === before) && (back ? canUndo : canRedo));
                isRetracing = false;
                acceptedLength = length;
            }

            width: flick.width
            height: flick.contentHeight
            leftPadding: VelmoStyle.marginNormal
            rightPadding: VelmoStyle.marginNormal
            topPadding: 4
            bottomPadding: 4
            horizontalAlignment: TextEdit.AlignLeft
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
            onTextChanged: refuseExcess()

            Keys.onPressed: {
                event.accepted = event.matches(StandardKey.Undo) || event.matches(StandardKey.Redo);
                if (event.accepted)
                    retrace(event.matches(StandardKey.Undo));
                else
                    helper.handleKey(event);
            }
            // Qt would put a tab into the text; here the key leads on.
            Keys.onTabPressed: nextItemInFocusChain(true).forceActiveFocus(Qt.TabFocusReason)
            Keys.onBacktabPressed: nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason)

            MouseArea {
                anchors.fill: parent
                acceptedButtons: Qt.RightButton
                onClicked: helper.showMenu()
            }
        }
    }
}

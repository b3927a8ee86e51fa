import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The lines of one channel, the newest at the foot. It follows new lines unless the player has scrolled up. Text is
/// selected across lines with the mouse, and the keyboard stays in the input line.
VelmoScrollArea {
    id: output

    property QtObject chatController
    property QtObject chatChannelModel

    function scrollToEnd() {
        lines.positionViewAtBeginning();
    }

    /// The row and the character nearest to a point of the list, and the keyword there; null without lines. A short
    /// list leaves room in which no line lies under the point.
    function placeAt(point) {
        const top = Math.max(lines.contentY, lines.originY);
        const y = Math.max(top, lines.contentY + Math.min(point.y, lines.height - 1));
        const line = lines.itemAt(0, y);
        if (line === null)
            return null;
        const inLine = Qt.point(point.x - line.x, y - line.y);
        return {
            row: lines.indexAt(0, y),
            line: line,
            isUnderPoint: lines.itemAt(0, lines.contentY + point.y) === line,
            position: line.positionAt(inLine.x, inLine.y),
            keyword: line.linkAt(inLine.x, lines.contentY + point.y - line.y)
        };
    }

    function selectWordAt(place) {
        const text = place.line.getText(0, place.line.length);
        const start = text.slice(0, place.position).search(/\S*$/);
        const end = place.position + text.slice(place.position).search(/\s|$/);
        chatChannelModel.selectTextPassage(place.row, start, end);
    }

    flickable: lines
    wheelStep: 3 * VelmoStyle.valueRowHeight

    Connections {
        target: output.chatChannelModel

        function onScrollViewToEnd() {
            Qt.callLater(output.scrollToEnd);
        }

        function onRowsAboutToBeInserted() {
            if (lines.atYEnd)
                Qt.callLater(output.scrollToEnd);
        }
    }

    ListView {
        id: lines

        anchors.fill: parent
        model: output.chatChannelModel
        verticalLayoutDirection: ListView.BottomToTop
        currentIndex: -1
        cacheBuffer: 0
        reuseItems: true

        delegate: TextEdit {
            id: line

            readonly property point selection: Qt.point(model.selectionStartIndex || 0, model.selectionEndIndex || 0)
            readonly property var marker: model.tutorialMarker

            /// Empty until the text is there: a line that comes back into view may get its marker first.
            function rectangleAt(position) {
                return position <= length ? positionToRectangle(position) : Qt.rect(0, 0, 0, 0);
            }

            width: lines.width
            leftPadding: VelmoStyle.marginSmall
            rightPadding: VelmoStyle.marginNarrow
            enabled: false
            readOnly: true
            persistentSelection: true
            font: VelmoStyle.defaultTextFont
            renderType: Text.NativeRendering
            wrapMode: TextEdit.Wrap
            textFormat: TextEdit.RichText
            selectionColor: VelmoStyle.select
            selectedTextColor: VelmoStyle.strong
            text: model.chatText || ""

            Component.onCompleted: select(selection.x, selection.y)
            ListView.onReused: select(selection.x, selection.y)
            onSelectionChanged: select(selection.x, selection.y)

            Loader {
                active: line.marker !== undefined
                sourceComponent: VelmoTutorialMarker {
                    // Named, so that the place is found anew when the line wraps differently.
                    readonly property real lineWidth: line.width
                    readonly property rect start: lineWidth, line.rectangleAt(line.marker.startIndex)
                    readonly property rect end: lineWidth, line.rectangleAt(line.marker.startIndex + line.marker.length)

                    x: start.x
                    y: start.y
                    width: (end.y === start.y ? end.x : lineWidth) - x
                    height: start.height
                    markerID: line.marker.tutorialMarkerID
                }
            }
        }
    }

    MouseArea {
        id: mouseArea

        property point pressPoint
        property bool selects: false
        property bool isOverKeyword: false

        function extendSelection() {
            const place = output.placeAt(Qt.point(mouseX, mouseY));
            if (place !== null)
                output.chatChannelModel.updateSelection(place.row, place.position);
        }

        anchors.fill: parent
        acceptedButtons: Qt.LeftButton | Qt.RightButton
        hoverEnabled: true
        cursorShape: isOverKeyword ? Qt.PointingHandCursor : undefined

        onPressed: {
            const place = output.placeAt(mouse);
            pressPoint = Qt.point(mouse.x, mouse.y);
            selects = false;
            if (place !== null && mouse.button === Qt.LeftButton)
                output.chatChannelModel.startNewSelection(place.row, place.position);
        }
        onPositionChanged: {
            const place = output.placeAt(mouse);
            isOverKeyword = place !== null && place.keyword !== "";
            if (pressedButtons !== Qt.LeftButton)
                return;
            selects = selects || Math.hypot(mouse.x - pressPoint.x, mouse.y - pressPoint.y) >= VelmoStyle.dragThreshold;
            if (selects)
                extendSelection();
        }
        onClicked: {
            const place = output.placeAt(mouse);
            if (place === null || !place.isUnderPoint || selects)
                return;
            if (mouse.button === Qt.LeftButton && place.keyword !== "")
                output.chatController.sendKeyword(place.keyword);
            else
                output.chatChannelModel.onChannelClicked(place.row, mouse.button, mouse.modifiers);
        }
        onDoubleClicked: {
            const place = output.placeAt(mouse);
            if (place !== null && place.isUnderPoint && mouse.button === Qt.LeftButton && place.keyword === "")
                output.selectWordAt(place);
        }

        // A selection that is dragged out of the list scrolls it.
        Timer {
            interval: 50
            repeat: true
            running: mouseArea.pressed && mouseArea.selects && (mouseArea.mouseY < 0 || mouseArea.mouseY > mouseArea.height)
            onTriggered: {
                output.scrollBy(Math.sign(mouseArea.mouseY) * VelmoStyle.valueRowHeight);
                mouseArea.extendSelection();
            }
        }
    }
}

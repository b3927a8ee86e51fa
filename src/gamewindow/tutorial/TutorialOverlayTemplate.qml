import QtQuick 2.15

/// What the tutorial can show at a marked place: a blinking border around it and an explanation beside it.
Item {
    id: baseplate

    property alias htmlText: content.text
    property alias caption: caption.text
    property alias showBorder: border.visible
    /// The side of the place on which the text should stand, then its alignment there: "rightTop", "bottomCenter".
    property alias textAnchor: textBox.state
    readonly property bool textHintVisible: htmlText !== ""
    readonly property int textHintRectangleBorderOffset: showBorder ? VelmoStyle.tutorialTextHintWithMarkerVisibleOffset
                                                                    : VelmoStyle.tutorialTextHintStandardOffset

    Rectangle {
        id: border

        anchors.fill: parent
        anchors.margins: -VelmoStyle.tutorialMarkerBorderMargins
        color: "transparent"
        radius: VelmoStyle.tutorialMarkerCornerRadius
        border.color: VelmoStyle.tutorialMarkerColor
        border.width: VelmoStyle.tutorialMarkerBorderWidth

        SequentialAnimation on opacity {
            running: border.visible
            loops: Animation.Infinite

            NumberAnimation { to: 0; duration: 500 }
            NumberAnimation { to: 1; duration: 500 }
        }
    }

    Rectangle {
        id: textBox

        readonly property string side: fittingSide(state.replace(/[A-Z].*/, "") || "top")
        readonly property string alignment: state.replace(/^[a-z]*/, "") || "Center"
        readonly property int gap: baseplate.textHintRectangleBorderOffset
        readonly property Item view: baseplate.parent

        /// In a small window there may be no room on the side that was meant.
        function fittingSide(side) {
            switch (side) {
            case "top": return baseplate.y < height + gap ? "bottom" : side;
            case "bottom": return view && baseplate.y + baseplate.height + gap + height > view.height ? "top" : side;
            case "left": return baseplate.x < width + gap ? "right" : side;
            case "right": return view && baseplate.x + baseplate.width + gap + width > view.width ? "left" : side;
            }
            return side;
        }

        function aligned(room, length) {
            return alignment === "Center" ? (room - length) / 2
                 : alignment === "Right" || alignment === "Bottom" ? room - length : 0;
        }

        function inView(place, start, length, room) {
            return Math.round(Math.max(-start, Math.min(place, room - start - length)));
        }

        z: 9999
        state: "topCenter"
        x: inView(side === "left" ? -width - gap : side === "right" ? baseplate.width + gap : aligned(baseplate.width, width),
                  baseplate.x, width, view ? view.width : width)
        y: inView(side === "top" ? -height - gap : side === "bottom" ? baseplate.height + gap
                                                                     : aligned(baseplate.height, height),
                  baseplate.y, height, view ? view.height : height)
        width: Math.max(200, Math.min(300, content.implicitWidth + 2 * content.x))
        height: content.y + content.height + 12
        visible: baseplate.textHintVisible
        color: VelmoStyle.tutorialBackgroundColor
        radius: 4

        // Else the words of the chat below shine through those of the hint.
        Rectangle {
            z: -1
            anchors.fill: parent
            radius: parent.radius
            color: VelmoStyle.tooltipGround
            opacity: 0.75
        }

        VelmoText {
            id: caption

            x: 12
            y: 9
            width: parent.width - 2 * x
            styleType: "LenshelpCaption"
            style: Text.Outline
            elide: Text.ElideRight
        }

        VelmoText {
            id: content

            x: caption.x
            y: caption.y + caption.height + VelmoStyle.marginSmall
            width: caption.width
            styleType: "LenshelpContent"
            style: Text.Outline
            textFormat: Text.StyledText
            wrapMode: Text.Wrap
            lineHeight: 1.1
        }
    }
}

import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A value over time. Its points have an x and a y; the last one is at the right edge.
Item {
    id: graph

    property string xLabel
    property string yLabel
    property var values: []
    property real maximum: 1
    /// Writes 0 at the foot, too, and a half of 1.
    property bool showsWholeScale: false

    signal contextMenuRequested()

    implicitWidth: 160
    implicitHeight: 86
    onValuesChanged: canvas.requestPaint()
    onMaximumChanged: canvas.requestPaint()

    VelmoLine {
        width: unit.x - VelmoStyle.marginSmall
        styleType: "Label"
        text: graph.yLabel
    }

    VelmoText {
        id: unit

        anchors.right: parent.right
        styleType: "Hint"
        text: graph.xLabel
    }

    VelmoWell {
        y: 16
        width: graph.width
        height: graph.height - y

        Canvas {
            id: canvas

            /// The height of the line in each column of pixels.
            function heights() {
                const points = graph.values;
                const first = points[0].x;
                const span = points[points.length - 1].x - first;
                const result = [];
                let next = 1;
                for (let column = 0; column < width; ++column) {
                    const x = first + span * column / Math.max(1, width - 1);
                    while (next < points.length - 1 && points[next].x < x)
                        ++next;
                    const left = points[next - 1];
                    const right = points[next];
                    const share = right.x > left.x ? (x - left.x) / (right.x - left.x) : 1;
                    const value = left.y + (right.y - left.y) * share;
                    result.push(Math.round(Math.max(0, Math.min(1, value / graph.maximum)) * (height - 1)));
                }
                return result;
            }

            anchors.fill: parent
            anchors.margins: 1
            onWidthChanged: requestPaint()
            onHeightChanged: requestPaint()
            onPaint: {
                const context = getContext("2d");
                context.clearRect(0, 0, width, height);
                context.fillStyle = VelmoStyle.iron;
                for (let x = 26; x < width; x += 26)
                    context.fillRect(x, 0, 1, height);
                for (let line = 1; line < 4; ++line)
                    context.fillRect(0, Math.round(height * line / 4), width, 1);
                if (graph.values.length < 2 || !(graph.maximum > 0))
                    return;

                const shade = context.createLinearGradient(0, 0, 0, height);
                shade.addColorStop(0, VelmoStyle.bronzeDark);
                shade.addColorStop(1, VelmoStyle.well);
                const line = heights();
                context.fillStyle = shade;
                line.forEach((top, x) => context.fillRect(x, height - 1 - top, 1, top + 1));
                context.fillStyle = VelmoStyle.bronzeLight;
                line.forEach((top, x) => {
                    // A steep line has no holes.
                    const before = x > 0 ? line[x - 1] : top;
                    const highest = Math.max(top, before > top ? before - 1 : top);
                    const lowest = Math.min(top, before < top ? before + 1 : top);
                    context.fillRect(x, height - 1 - highest, 1, highest - lowest + 1);
                });
            }
        }

        Repeater {
            model: graph.showsWholeScale ? 3 : 2

            VelmoText {
                readonly property real value: graph.maximum * (1 - index / 2)

                x: 3
                y: index < 2 ? 1 + index * (parent.height - 2) / 2 : parent.height - height
                visible: index !== 1 || graph.maximum > 1 || graph.showsWholeScale
                styleType: "ActionButtonOverlay"
                style: Text.Outline
                // Half of 3 is not 2, and nearly two millions are not "1 kk".
                text: value < 10 ? String(value)
                    : value >= 1000000 && value < 10000000
                      ? TextHelper.formatNumberWithThousandSeparators(value / 1000) + " k"
                      : TextHelper.formatNumberWithThousandSeparatorsShortestShortcut(value)
            }
        }
    }

    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        onClicked: graph.contextMenuRequested()
    }
}

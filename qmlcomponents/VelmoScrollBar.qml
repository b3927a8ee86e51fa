import QtQuick 2.15
import QtQuick.Templates 2.15 as T

/// The scroll bar of a list or a text, with an arrow at either end. Belongs to a VelmoScrollArea.
T.ScrollBar {
    id: bar

    /// An arrow was pressed, or is held: -1 for up, 1 for down.
    signal stepped(int step)

    property bool lit: hovered
    readonly property bool needed: size < 1
    readonly property int arrowSize: VelmoStyle.scrollBarWidth

    component Arrow: MouseArea {
        property string direction
        property int step

        width: bar.arrowSize
        height: bar.arrowSize
        hoverEnabled: true
        enabled: bar.needed && (step < 0 ? bar.position > 0 : bar.position < 1 - bar.size - 0.0001)
        onPressed: {
            repeater.interval = 300;
            bar.stepped(step);
        }

        VelmoFrame {
            anchors.fill: parent
            name: parent.pressed ? "button-down" : "button"
            ring: 3
        }

        VelmoArrow {
            anchors.centerIn: parent
            enabled: parent.enabled
            direction: parent.direction
            lit: parent.containsMouse
        }

        Timer {
            id: repeater

            repeat: true
            running: parent.pressed
            onTriggered: {
                interval = 50;
                bar.stepped(parent.step);
            }
        }
    }

    implicitWidth: VelmoStyle.scrollBarWidth
    orientation: Qt.Vertical
    policy: T.ScrollBar.AlwaysOn
    topPadding: arrowSize
    bottomPadding: arrowSize
    minimumSize: availableHeight > 0 ? Math.min(1, 20 / availableHeight) : 0
    hoverEnabled: true

    background: VelmoFrame {
        name: "scroll-track"

        Arrow {
            direction: "up"
            step: -1
        }

        Arrow {
            anchors.bottom: parent.bottom
            direction: "down"
            step: 1
        }
    }

    contentItem: VelmoFrame {
        name: "scroll-thumb" + (bar.pressed ? "-down" : bar.lit ? "-hover" : "")
        visible: bar.needed

        Image {
            x: 3
            y: Math.floor((parent.height - height) / 2)
            source: "qrc:/images/ui/scroll-grip.png"
            smooth: false
        }
    }
}

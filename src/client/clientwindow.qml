import QtQuick 2.12
import QtQuick.Window 2.12

// Stays hidden until the client has put it where it was left.
Window {
    property string windowTitleExtension
    property int numberOfSidebars: 0
    /// The height that panels and the window's frame leave of the screen. The desktop may have several, one above the
    /// other. Wayland doesn't tell of panels.
    readonly property int screenRoom: Math.min(Screen.height - 80, Screen.desktopAvailableHeight - 40)

    title: windowTitleExtension ? placeholder.windowTitle + " - " + windowTitleExtension : placeholder.windowTitle
    // Room for the sidebars and a small map between them.
    minimumWidth: Math.max(Math.min(1024, Screen.width), numberOfSidebars * 176 + 240)
    minimumHeight: Math.min(720, screenRoom)

    // Not bound, or a change of the screen would undo the player's size.
    Component.onCompleted: {
        width = Math.min(1280, Screen.width);
        height = Math.min(800, screenRoom);
    }

    Item {
        id: placeholder

        property string windowTitle
        property bool backgroundImageVisible: false
        property bool backgroundImageSmooth: false

        objectName: "placeholder"
        anchors.fill: parent

        // Decoded while the client is still starting.
        Image {
            visible: false
            asynchronous: true
            source: "qrc:/images/start-background.png"
        }

        // Enlarged by whole steps until it covers the window; only beyond the usual two may it be smoothed.
        Image {
            readonly property int zoom: Math.max(2, Math.ceil(Math.max(parent.width / 960, parent.height / 540)))

            x: Math.floor((parent.width - width) / 2)
            y: Math.floor((parent.height - height) / 2)
            width: 960 * zoom
            height: 540 * zoom
            source: placeholder.backgroundImageVisible ? "qrc:/images/start-background.png" : ""
            smooth: placeholder.backgroundImageSmooth && zoom > 2
        }

        // The picture fades into the night at the top, where the logo stands, and at the sides.
        Rectangle {
            anchors.fill: parent
            visible: placeholder.backgroundImageVisible
            gradient: Gradient {
                GradientStop { position: 0.05; color: "#F0041020" }
                GradientStop { position: 0.35; color: "#A0041020" }
                GradientStop { position: 0.7; color: "#30041020" }
            }
        }

        Rectangle {
            anchors.fill: parent
            visible: placeholder.backgroundImageVisible
            gradient: Gradient {
                orientation: Gradient.Horizontal

                GradientStop { position: 0; color: "#D0041020" }
                GradientStop { position: 0.22; color: "#00041020" }
                GradientStop { position: 0.78; color: "#00041020" }
                GradientStop { position: 1; color: "#D0041020" }
            }
        }
    }
}

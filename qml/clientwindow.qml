import QtQuick 2.12
import QtQuick.Window 2.12

// Stays hidden until the client has put it where it was left.
Window {
    property string windowTitleExtension
    property int numberOfSidebars: 0

    title: windowTitleExtension ? placeholder.windowTitle + " - " + windowTitleExtension : placeholder.windowTitle
    width: 1280
    height: 800
    // Room for the sidebars and a small map between them.
    minimumWidth: Math.max(1024, numberOfSidebars * 176 + 240)
    minimumHeight: 720

    Item {
        id: placeholder

        property string windowTitle

        objectName: "placeholder"
        anchors.fill: parent
    }
}

import QtQuick 2.12
import QtQuick.Window 2.12

Window {
    width: 1280
    height: 800
    minimumWidth: 1024
    minimumHeight: 720
    visible: true
    color: "#041020"

    Item {
        objectName: "placeholder"
        anchors.fill: parent
    }
}

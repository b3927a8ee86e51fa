import QtQuick 2.15
import QtQuick.Layouts 1.15
import QtQuick.Window 2.15

/// Running text of a dialog that may be long, such as the server's. Where it would be too high for the window, it
/// scrolls, so that the buttons below it stay there.
Item {
    id: view

    property alias text: paragraph.text
    property alias textFormat: paragraph.textFormat
    property alias horizontalAlignment: paragraph.horizontalAlignment
    /// For what else the dialog holds, its frame and its buttons.
    property int roomForOthers: 160
    readonly property int greatestHeight: Math.max(3 * VelmoStyle.paragraphLineHeight, Window.height - roomForOthers)

    Layout.fillWidth: true
    implicitHeight: Math.min(paragraph.height, greatestHeight)

    VelmoParagraph {
        id: paragraph

        width: view.width
        visible: !scrolled.active
    }

    Loader {
        id: scrolled

        anchors.fill: parent
        active: paragraph.height > view.greatestHeight
        sourceComponent: VelmoScrollView {
            VelmoParagraph {
                width: parent.width
                horizontalAlignment: paragraph.horizontalAlignment
                textFormat: paragraph.textFormat
                text: paragraph.text
            }
        }
    }
}

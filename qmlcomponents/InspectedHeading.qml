import QtQuick 2.15
import QtQuick.Layouts 1.15

/// Says what is inspected, and shows its imbuements.
RowLayout {
    id: heading

    /// A TInspectObjectQMLData.
    property QtObject entry

    spacing: VelmoStyle.marginNarrow

    VelmoParagraph {
        Layout.rightMargin: VelmoStyle.marginSmall
        styleType: "Title"
        text: qsTrId("inspect_inspecting").arg(heading.entry.objectName)
    }

    Repeater {
        model: heading.entry.imbumentIcons

        // The icon of a free place is empty.
        VelmoWell {
            Layout.fillWidth: false
            implicitWidth: VelmoStyle.containerSlotSize
            implicitHeight: VelmoStyle.containerSlotSize

            Image {
                anchors.fill: parent
                source: modelData
                mipmap: true
            }
        }
    }
}

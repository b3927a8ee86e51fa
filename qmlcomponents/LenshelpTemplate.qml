import QtQuick 2.15

/// The panel of the lens help. Its controller places it beside what it explains.
Rectangle {
    property QtObject controller

    z: 9999
    width: VelmoStyle.lenshelpWidth
    height: column.height + 21
    visible: controller !== null && controller.lenshelpVisible
    color: Qt.rgba(VelmoStyle.tooltipGround.r, VelmoStyle.tooltipGround.g, VelmoStyle.tooltipGround.b, 0.9)
    radius: 6
    border.color: VelmoStyle.tooltipEdge

    Column {
        id: column

        x: 12
        // The first line's letters start 3 pixels below its top.
        y: 9
        width: parent.width - 24
        spacing: VelmoStyle.marginSmall

        VelmoText {
            width: parent.width
            styleType: "LenshelpCaption"
            wrapMode: Text.Wrap
            text: controller !== null ? controller.caption : ""
        }

        VelmoText {
            width: parent.width
            styleType: "LenshelpContent"
            textFormat: Text.StyledText
            wrapMode: Text.Wrap
            lineHeight: 1.1
            text: controller !== null ? controller.content : ""
        }
    }
}

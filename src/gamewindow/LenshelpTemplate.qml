import QtQuick 2.15

/// The panel of the lens help. Its controller places it beside what it explains.
Rectangle {
    property QtObject controller

    z: 9999
    width: VelmoStyle.lenshelpWidth
    height: content.y + content.height + 12
    visible: controller !== null && controller.lenshelpVisible
    color: Qt.rgba(VelmoStyle.tooltipGround.r, VelmoStyle.tooltipGround.g, VelmoStyle.tooltipGround.b, 0.9)
    radius: 6
    border.color: VelmoStyle.tooltipEdge

    // No column: it would take its height too late for the controller, which places the panel at once.
    VelmoText {
        id: caption

        x: 12
        // The letters start a little below the top of their line.
        y: 9
        width: parent.width - 2 * x
        styleType: "LenshelpCaption"
        wrapMode: Text.Wrap
        text: controller !== null ? controller.caption : ""
    }

    VelmoText {
        id: content

        x: caption.x
        y: caption.y + caption.height + VelmoStyle.marginSmall
        width: caption.width
        styleType: "LenshelpContent"
        textFormat: Text.StyledText
        wrapMode: Text.Wrap
        lineHeightMode: Text.FixedHeight
        lineHeight: VelmoStyle.valueRowHeight
        text: controller !== null ? controller.content : ""
    }
}

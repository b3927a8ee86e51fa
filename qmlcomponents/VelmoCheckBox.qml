import QtQuick 2.15

/// A box to tick. The text belongs to it and can be clicked as well.
VelmoAbstractButton {
    id: box

    /// The pictures of the box under "/images/ui/".
    property string picture: "check"
    property string tooltipText
    property bool lit: hovered
    property bool showsFocus: activeFocus

    implicitWidth: text === "" ? sign.width : caption.x + caption.implicitWidth
    implicitHeight: VelmoStyle.rowHeight
    checkable: true
    focusPolicy: Qt.TabFocus

    Image {
        id: sign

        y: Math.ceil((box.height - height) / 2)
        source: "qrc:/images/ui/" + box.picture + (box.checked ? "-on" : "")
                + (!box.enabled ? "-disabled" : box.lit ? "-hover" : "") + ".png"
        smooth: false
    }

    VelmoText {
        id: caption

        x: 18
        width: box.width - x
        height: box.height
        verticalAlignment: Text.AlignVCenter
        styleType: "Normal"
        color: !box.enabled ? VelmoStyle.ash : box.lit ? VelmoStyle.strong : VelmoStyle.ivory
        elide: Text.ElideRight
        text: box.text
    }

    VelmoFocusRing {
        anchors.leftMargin: -3
        anchors.rightMargin: -4
        square: true
        visible: box.showsFocus
    }

    VelmoTooltip {
        text: box.tooltipText
        elided: caption
    }
}

import QtQuick 2.15

/// A plate with a title, as on the start screen.
VelmoPanel {
    id: card

    property string caption
    property url imageSource
    default property alias content: area.data

    VelmoStrap {
        x: 1
        y: 1
        width: card.width - 2
        name: "strap-title"

        Image {
            id: sign

            x: 7
            anchors.verticalCenter: parent.verticalCenter
            source: card.imageSource
            smooth: false
        }

        VelmoLine {
            x: sign.width > 0 ? sign.x + sign.width + 5 : 9
            width: parent.width - x - 9
            height: parent.height - 1
            verticalAlignment: Text.AlignVCenter
            styleType: "Title"
            style: Text.Raised
            styleColor: VelmoStyle.captionShadow
            text: card.caption
        }
    }

    Item {
        id: area

        anchors.fill: parent
        anchors.margins: VelmoStyle.marginNarrow
        anchors.topMargin: 1 + VelmoStyle.dialogTitleHeight
    }
}

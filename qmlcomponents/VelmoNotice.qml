import QtQuick 2.15
import QtQuick.Layouts 1.15

/// A sign and a sentence that wraps beside it: a warning, unless it is given another sign.
Item {
    id: notice

    property url imageSource: "qrc:/images/icon-warning-small.png"
    property alias text: sentence.text
    property alias textFormat: sentence.textFormat
    property alias color: sentence.color
    property alias maximumLineCount: sentence.maximumLineCount

    Layout.fillWidth: true
    implicitHeight: Math.max(sign.height, sentence.height)

    Image {
        id: sign

        source: notice.imageSource
        smooth: false
    }

    VelmoParagraph {
        id: sentence

        x: sign.width + (sign.width > VelmoStyle.rowHeight ? VelmoStyle.marginWide : VelmoStyle.marginSmall)
        width: notice.width - x
        elide: Text.ElideRight

        VelmoTooltip {
            elided: sentence
            useRichText: sentence.textFormat !== Text.PlainText
        }
    }
}

import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Three cards side by side, and below them a text: the hoverText of a card that has one, else the explanation of the
/// card under the mouse, else that of the first.
Item {
    id: page

    property alias model: cards.model
    property alias delegate: cards.delegate
    readonly property var shownCards: Array.from({ length: cards.count }, (_, index) => cards.itemAt(index)).filter(
        card => card !== null)
    readonly property Item explainedCard: shownCards.find(card => card.hoverText !== "")
                                          || shownCards.find(card => card.hovered) || shownCards[0] || null

    Row {
        id: row

        spacing: VelmoStyle.marginWide

        Repeater { id: cards }
    }

    VelmoWell {
        anchors.top: row.bottom
        anchors.topMargin: VelmoStyle.marginWide
        anchors.bottom: parent.bottom
        width: parent.width

        VelmoParagraph {
            objectName: "explanation"
            x: VelmoStyle.marginWide
            width: parent.width - 2 * x
            height: parent.height
            verticalAlignment: Text.AlignVCenter
            text: page.explainedCard === null ? "" : page.explainedCard.hoverText || page.explainedCard.explanation
        }
    }
}

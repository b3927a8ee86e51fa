import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Fifteen cards a page in rows of five, to walk through with the arrow keys. The cards stay while what they show
/// changes:
///
///     CardGrid {
///         id: grid
///         cards: controller.races
///         delegate: VelmoFigureCard { readonly property var race: grid.cards[index]; visible: Boolean(race); ... }
///     }
Item {
    id: grid

    property var cards: []
    property alias delegate: repeater.delegate
    property alias page: pager.page
    property alias pageCount: pager.pageCount

    signal pageRequested(int page)

    /// Goes to the selected card, else to the first that can be opened. False when there is none.
    function takeKeyboard() {
        const open = Array.from(cards, (card, index) => repeater.itemAt(index)).filter(card => card.enabled);
        const card = open.find(card => card.selected) || open[0];
        if (card)
            card.forceActiveFocus(Qt.TabFocusReason);
        return Boolean(card);
    }

    /// The next card in this direction that can be opened.
    function focusNext(step) {
        const focused = Array.from(cells.children).findIndex(card => card.activeFocus);
        for (let index = focused + step; index >= 0 && index < cards.length; index += step) {
            const card = repeater.itemAt(index);
            if (card.enabled) {
                card.forceActiveFocus(Qt.TabFocusReason);
                return;
            }
        }
    }

    // Keeps the keyboard when the card that had it rests on another page.
    FocusScope {
        anchors.fill: parent

        Keys.onLeftPressed: grid.focusNext(-1)
        Keys.onRightPressed: grid.focusNext(1)
        Keys.onUpPressed: grid.focusNext(-cells.columns)
        Keys.onDownPressed: grid.focusNext(cells.columns)

        Grid {
            id: cells

            columns: 5
            columnSpacing: 7.75
            rowSpacing: 8

            Repeater {
                id: repeater

                model: 15
            }
        }
    }

    VelmoPager {
        id: pager

        anchors.bottom: parent.bottom
        anchors.horizontalCenter: parent.horizontalCenter
        width: implicitWidth + 30
        visible: pageCount > 1
        onPageRequested: grid.pageRequested(page)
    }
}

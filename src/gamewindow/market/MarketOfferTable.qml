import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Offers to choose from. A new list leaves nothing chosen, so that no second click trades another offer.
VelmoTableView {
    id: table

    /// A list of TDisplayMarketOffer, or null before it has come.
    property var offers: null
    readonly property QtObject chosen: offers !== null && offers[currentIndex] || null
    /// Those of the list before, while a new one comes.
    property var shownNumbers: []
    /// What stood at the upper edge and below until just now.
    property var seenNumbers: []

    function deselect() {
        currentIndex = -1;
    }

    /// A hand that was about to click can't stop when another offer comes under the mouse.
    function isMeantForAnother(y) {
        const row = Math.floor((place + y) / rowHeight);
        const seen = seenNumbers[row - Math.floor(place / rowHeight)];
        return seen !== undefined && seen !== shownNumbers[row];
    }

    model: offers || []
    emptyText: offers === null ? "" : qsTrId("market_no_offers")
    // Other goods.
    onSubjectChanged: {
        shownNumbers = [];
        surprise.stop();
    }
    // Who has scrolled still sees the offers where they were, whatever comes or goes above them.
    onOffersChanged: {
        deselect();
        const numbers = Array.from(offers || [], offer => offer.number);
        const top = Math.floor(place / rowHeight);
        if (!surprise.running)
            seenNumbers = shownNumbers.slice(top);
        if (shownNumbers.length > 0)
            surprise.restart();
        const kept = shownNumbers.findIndex((number, row) => row >= top && numbers.includes(number));
        if (place > 0 && kept >= 0)
            place += (numbers.indexOf(shownNumbers[kept]) - kept) * rowHeight;
        shownNumbers = numbers;
    }

    data: [
        Timer {
            id: surprise

            interval: 400
        },
        MouseArea {
            parent: table.view
            anchors.fill: parent
            enabled: surprise.running
            onPressed: {
                mouse.accepted = table.isMeantForAnother(mouse.y);
                if (mouse.accepted)
                    table.deselect();
            }
        }
    ]
}

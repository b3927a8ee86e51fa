import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A table of offers. A new list leaves nothing chosen, so that no second click trades another offer.
VelmoTableView {
    /// A list of TDisplayMarketOffer, or null before it has come.
    property var offers: null
    readonly property QtObject chosen: offers !== null && offers[currentIndex] || null
    property var shownNumbers: []

    function deselect() {
        currentIndex = -1;
    }

    model: offers || []
    emptyText: offers === null ? "" : qsTrId("market_no_offers")
    // Other goods.
    onSubjectChanged: shownNumbers = []
    // Who has scrolled still sees the offers where they were, whatever comes or goes above them.
    onOffersChanged: {
        deselect();
        const numbers = Array.from(offers || [], offer => offer.number);
        const top = Math.floor(place / rowHeight);
        const kept = shownNumbers.findIndex((number, row) => row >= top && numbers.includes(number));
        if (place > 0 && kept >= 0)
            place += (numbers.indexOf(shownNumbers[kept]) - kept) * rowHeight;
        shownNumbers = numbers;
    }
}

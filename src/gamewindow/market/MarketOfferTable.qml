import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Offers to choose from. The chosen one stays chosen wherever a new list has it, since others trade, too.
VelmoTableView {
    id: table

    /// A list of TDisplayMarketOffer.
    property var offers: []
    property string chosenNumber
    readonly property int chosenRow: chosenNumber === "" ? -1
                                   : Array.from(offers).findIndex(offer => offer.number === chosenNumber)
    readonly property QtObject chosen: chosenRow < 0 ? null : offers[chosenRow]

    function deselect() {
        chosenNumber = "";
    }

    model: offers
    currentIndex: chosenRow
    emptyText: qsTrId("market_no_offers")
    loadingText: controller.loadingText
    onSelected: chosenNumber = offers[index].number
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The offers to sell or to buy an object, the best one first, and how much of the chosen one the player takes.
ColumnLayout {
    id: view

    property string caption
    property string bidderTitle
    /// What is traded.
    property int typeId: 0
    property alias offers: table.offers
    /// The order of the prices.
    property int sortOrder: Qt.AscendingOrder
    /// Coins are traded in packets of so many.
    property int packetSize: 1
    /// Why the player can take nothing of an offer.
    property string shortage

    readonly property QtObject chosen: table.chosen
    readonly property int mostPieces: chosen === null ? 0
                                    : Math.floor(chosen.maximumAcceptAmount / packetSize) * packetSize

    readonly property string obstacle: chosen !== null && mostPieces === 0 ? shortage : amount.obstacle

    signal accepted(QtObject offer, int amount)
    signal selected()

    function deselect() {
        table.deselect();
    }

    spacing: VelmoStyle.marginNarrow
    onTypeIdChanged: deselect()

    VelmoText {
        styleType: "Section"
        text: view.caption
    }

    MarketOfferTable {
        id: table

        objectName: "offers"
        Layout.fillWidth: true
        Layout.fillHeight: true
        subject: view.typeId
        sortColumn: 2
        sortOrder: view.sortOrder
        onChosenChanged: amount.set(view.packetSize)
        onSelected: view.selected()

        VelmoTableColumn {
            title: view.bidderTitle
            role: "bidder"
            stretches: true
        }

        VelmoTableColumn {
            title: qsTrId("market_amount")
            role: "amountText"
            width: 66
            alignment: Text.AlignRight
        }

        VelmoTableColumn {
            title: qsTrId("market_piece_price")
            role: "piecePriceText"
            width: 98
            alignment: Text.AlignRight
            delegate: VelmoTableCell {
                leftPadding: 24
                color: record.isDubious && !selected ? VelmoStyle.danger : VelmoStyle.ivory

                Image {
                    x: VelmoStyle.marginNormal
                    y: Math.floor((parent.height - height) / 2)
                    visible: record.isDubious
                    source: "qrc:/images/icon-warning-small.png"
                    smooth: false

                    VelmoTooltip { text: qsTrId("market_dubious_price") }
                }
            }
        }

        VelmoTableColumn {
            title: qsTrId("market_total_price")
            role: "totalPriceText"
            width: 86
            alignment: Text.AlignRight
        }

        VelmoTableColumn {
            title: qsTrId("market_ends_at")
            role: "endsAtTime"
            width: 140
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginNormal
        enabled: view.mostPieces > 0

        VelmoText {
            styleType: "Label"
            text: qsTrId("market_amount")
        }

        MarketAmountInput {
            id: amount

            Layout.fillWidth: false
            packetSize: view.packetSize
            largest: view.mostPieces
        }

        VelmoLine {
            Layout.leftMargin: VelmoStyle.marginWide
            Layout.fillWidth: true
            objectName: "obstacle"
            visible: view.obstacle !== ""
            styleType: "Hint"
            text: view.obstacle
        }

        VelmoText {
            Layout.leftMargin: VelmoStyle.marginWide
            visible: view.obstacle === ""
            styleType: "Label"
            text: qsTrId("market_total")
        }

        VelmoAmount {
            objectName: "total"
            Layout.fillWidth: true
            visible: view.obstacle === ""
            text: view.chosen === null ? "0" : view.chosen.formatTotalValue(amount.value)
        }

        VelmoButton {
            objectName: "accept"
            minimumWidth: 120
            enabled: amount.showsValue
            text: qsTrId("market_accept")
            onClicked: {
                const offer = view.chosen;
                const pieces = amount.value;
                // A second click must not take more of it.
                view.deselect();
                view.accepted(offer, pieces);
            }
        }
    }
}

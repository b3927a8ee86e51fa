import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Offers of the player: those that run, which can be cancelled, or those that are over. They come sorted by their end.
ColumnLayout {
    id: view

    property string caption
    property alias offers: table.offers
    property bool over: false
    property string hint

    signal cancelled(QtObject offer)

    spacing: VelmoStyle.marginNarrow

    VelmoText {
        styleType: "Section"
        text: view.caption
    }

    MarketOfferTable {
        id: table

        objectName: "offers"
        Layout.fillWidth: true
        Layout.fillHeight: true
        subject: view.caption
        loadingText: view.offers === null ? "data_loading_wait" : ""
        sortColumn: 4
        sortOrder: view.over ? Qt.DescendingOrder : Qt.AscendingOrder

        VelmoTableColumn {
            title: qsTrId("market_item")
            role: "itemName"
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
            width: 90
            alignment: Text.AlignRight
        }

        VelmoTableColumn {
            title: qsTrId("market_total_price")
            role: "totalPriceText"
            width: 90
            alignment: Text.AlignRight
        }

        VelmoTableColumn {
            title: view.over ? qsTrId("market_ended_at") : qsTrId("market_ends_at")
            role: "endsAtTime"
            width: 140
        }

        VelmoTableColumn {
            title: view.over ? qsTrId("market_status") : ""
            role: "auctionStatus"
            width: view.over ? 100 : 0
            delegate: VelmoTableCell {
                leftPadding: 24
                styleType: record.isAccepted || selected ? "Normal" : "Hint"

                Image {
                    x: VelmoStyle.marginNormal
                    y: Math.floor((parent.height - height) / 2)
                    visible: record.isAccepted
                    source: "qrc:/images/icon-yes.png"
                    smooth: false
                }
            }
        }
    }

    RowLayout {
        visible: !view.over

        VelmoText {
            Layout.fillWidth: true
            styleType: "Label"
            text: view.hint
        }

        VelmoButton {
            objectName: "cancelOffer"
            minimumWidth: 120
            enabled: table.chosen !== null
            text: qsTrId("market_cancel_offer")
            onClicked: {
                const offer = table.chosen;
                table.deselect();
                view.cancelled(offer);
            }
        }
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The form for an offer of one's own. In place of the costs it says why there can't be one.
VelmoPanelWithCaption {
    id: form

    required property QtObject controller
    property int typeId: 0
    property bool mayCreate: true
    /// The most pieces that can be offered at this price.
    property int largestAmount: 0
    property int packetSize: 1

    readonly property string offerType: sells.checked ? "sell" : "buy"
    readonly property int packetedAmount: Math.floor(largestAmount / packetSize) * packetSize
    readonly property string obstacle: !mayCreate ? qsTrId("market_create_full")
                                     : price.value === 0 ? qsTrId("market_create_price_missing")
                                     : packetedAmount > 0 ? amount.obstacle
                                     : controller.getOfferObstacle(offerType, price.value)

    signal created(string offerType, int amount, int piecePrice, bool anonymous)

    function requestLimit() {
        controller.onMarketOfferMaximumAmountRequest(offerType, price.value);
    }

    function clearPrice() {
        price.clear();
        requestLimit();
    }

    caption: qsTrId("market_create_caption")
    onOfferTypeChanged: requestLimit()
    // What was typed for one thing must not be offered for another.
    onTypeIdChanged: {
        amount.set(0);
        clearPrice();
    }

    GridLayout {
        columns: 7
        columnSpacing: VelmoStyle.marginWide
        rowSpacing: VelmoStyle.marginNormal

        Row {
            spacing: VelmoStyle.marginWide

            VelmoRadioButton {
                id: sells

                objectName: "sells"
                checked: true
                text: qsTrId("market_sell")
            }

            VelmoRadioButton {
                objectName: "buys"
                text: qsTrId("market_buy")
            }
        }

        VelmoText {
            styleType: "Label"
            text: qsTrId("market_piece_price_label")
        }

        VelmoNumberField {
            id: price

            objectName: "piecePrice"
            Layout.preferredWidth: 86
            buttonsVisible: false
            to: 999999999
            // The amount stays when the field is emptied for another price.
            onValueModified: if (value > 0) form.requestLimit()
        }

        VelmoText {
            styleType: "Label"
            text: qsTrId("market_amount")
        }

        MarketAmountInput {
            id: amount

            Layout.columnSpan: 3
            Layout.fillWidth: true
            enabled: form.packetedAmount > 0
            packetSize: form.packetSize
            largest: form.packetedAmount
        }

        VelmoCheckBox {
            id: anonymous

            objectName: "anonymous"
            text: qsTrId("market_anonymous_offer")
        }

        VelmoLine {
            Layout.columnSpan: 4
            Layout.fillWidth: true
            objectName: "obstacle"
            visible: form.obstacle !== ""
            styleType: "Hint"
            text: form.obstacle
        }

        RowLayout {
            Layout.columnSpan: 4
            Layout.fillWidth: true
            visible: form.obstacle === ""
            spacing: VelmoStyle.marginNormal

            VelmoText {
                styleType: "Label"
                text: qsTrId("market_fee")
            }

            VelmoAmount {
                tooltipText: qsTrId("market_fee_tooltip")
                text: controller.getMarketFeeMultistring(amount.value, price.value)
            }

            VelmoText {
                Layout.leftMargin: VelmoStyle.marginWide
                styleType: "Label"
                text: sells.checked ? qsTrId("market_you_get") : qsTrId("market_you_pay")
            }

            VelmoAmount {
                objectName: "balance"
                Layout.fillWidth: true
                text: controller.getTotalPriceOrProfitMultistring(form.offerType, amount.value, price.value)
            }
        }

        VelmoButton {
            objectName: "create"
            Layout.columnSpan: 2
            Layout.alignment: Qt.AlignRight
            minimumWidth: 110
            enabled: form.obstacle === "" && amount.value > 0 && amount.showsValue && price.showsValue
            text: qsTrId("market_create")
            onClicked: {
                form.created(form.offerType, amount.value, price.value, anonymous.checked);
                // A second click must not create another one.
                form.clearPrice();
            }
        }
    }
}

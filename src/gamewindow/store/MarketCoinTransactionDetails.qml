import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// How coins were sold or bought: at once, or part by part.
VelmoDialog {
    id: dialog

    readonly property bool isSingle: controller.transactionType
                                     === MarketCoinTransactionDetailsDialogController.SingleTransaction
    readonly property string coin: "qrc:/images/icon-velmocointransferable.png"
    readonly property string gold: "qrc:/images/icon-goldcoin.png"

    function signed(number) {
        return (number > 0 ? "+" : "") + TextHelper.formatNumberWithThousandSeparators(number);
    }

    function plain(number) {
        return TextHelper.formatNumberWithThousandSeparators(number);
    }

    /// [label, text, sign] for each value, those of a line side by side.
    readonly property var values: isSingle ? [
        [qsTrId("transaction_details_date"), controller.singleTransactionDate, ""],
        [qsTrId("transaction_details_coin_balance"), signed(controller.singleTransactionCoinBalanceChange), coin],
        [qsTrId("transaction_details_description"), controller.singleTransactionDescription, ""],
        [qsTrId("transaction_details_piece_price"), plain(controller.singleTransactionPiecePrice), gold],
        [qsTrId("transaction_details_character"), controller.singleTransactionCharacterName, ""],
        [controller.singleTransactionGoldBalanceChange < 0 ? qsTrId("transaction_details_gold_balance_negative")
                                                           : qsTrId("transaction_details_gold_balance_positive"),
         signed(controller.singleTransactionGoldBalanceChange), gold]
    ] : [
        [qsTrId("transaction_details_character"), controller.multiTransactionCharacterName, ""],
        [qsTrId("transaction_details_piece_price"), plain(controller.multiTransactionPiecePrice), gold],
        [qsTrId("transaction_details_total_offer"), plain(controller.multiTransactionTotalCoins), coin],
        [qsTrId("transaction_details_sold_coins"), plain(controller.multiTransactionSoldCoins), coin],
        [qsTrId("transaction_details_coins_remaining_market"), plain(controller.multiTransactionCoinsReainingInMarket),
         coin],
        [qsTrId("transaction_details_received_gold"), signed(controller.multiTransactionReceivedGold), gold]
    ]

    width: 600
    caption: qsTrId("transaction_details_dialog_caption")
    buttons: VelmoCloseButton { objectName: "close"; onClicked: controller.requestClose() }

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        VelmoNotice {
            visible: !controller.transactionLoaded
            imageSource: "qrc:/images/dynamic/dynamic-image-loading.png"
            text: qsTrId("data_loading_wait")
        }

        GridLayout {
            Layout.fillWidth: true
            visible: controller.transactionLoaded
            columns: 2
            columnSpacing: VelmoStyle.marginWide
            rowSpacing: VelmoStyle.marginSmall

            Repeater {
                model: dialog.values

                RowLayout {
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    spacing: VelmoStyle.marginSmall

                    VelmoText {
                        Layout.preferredWidth: 110
                        styleType: "Label"
                        text: modelData[0]
                    }

                    Image {
                        source: modelData[2]
                        visible: modelData[2] !== ""
                    }

                    VelmoLine {
                        Layout.fillWidth: true
                        text: modelData[1]
                    }
                }
            }
        }

        VelmoText {
            visible: parts.visible
            styleType: "Section"
            text: qsTrId("transaction_details_history_headline")
        }

        VelmoTableView {
            id: parts

            objectName: "parts"
            Layout.fillWidth: true
            Layout.preferredHeight: 150
            visible: controller.transactionLoaded && !dialog.isSingle
            model: controller.multiTransactionChildTransactionList

            VelmoTableColumn {
                role: "dateString"
                title: qsTrId("transaction_details_date_column")
                width: 150
            }

            VelmoTableColumn {
                role: "description"
                title: qsTrId("transaction_details_description_column")
                stretches: true
            }

            VelmoTableColumn {
                role: "balanceChange"
                title: qsTrId("transaction_details_balance_column")
                width: 90
                alignment: Text.AlignRight
                styleType: ""
                delegate: VelmoTableCell {
                    rightPadding: 0
                    elide: Text.ElideNone
                    color: selected ? VelmoStyle.ivory : value < 0 ? VelmoStyle.danger : VelmoStyle.positive
                    text: dialog.signed(value)
                }
            }

            VelmoTableColumn {
                role: "currency"
                width: 26
                delegate: Image {
                    fillMode: Image.Pad
                    source: value === QmlChildTransaction.Gold ? dialog.gold : dialog.coin
                }
            }
        }
    }
}

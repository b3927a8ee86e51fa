import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The goods of a person of the world, to buy or to sell: choose one, set the amount, press Ok.
VelmoSidebarWidget {
    id: widget

    readonly property var goods: Array.from(widgetController.traderInventory)
    readonly property bool isBuying: widgetController.npcIsBuying
    readonly property QtObject chosen: goods[widgetController.selectedGoodIndex] || null
    readonly property int mostAmount: chosen ? chosen.maximumTradeAmount : 0
    readonly property int amount: Math.min(widgetController.amountPreselected, mostAmount)
    readonly property int rowsOfControlsHeight: 114

    caption: qsTrId("npc_trade_caption")
    iconSource: "/images/skin/classic/icon-trade.png"
    helpCaption: qsTrId("npc_trade_lenshelp_caption")
    help: qsTrId("npc_trade_lenshelp")
    minContentHeight: rowsOfControlsHeight + 2 * VelmoStyle.pictureRowHeight
    initialContentHeight: rowsOfControlsHeight + 5 * VelmoStyle.pictureRowHeight

    headerButtons: VelmoHeaderButton {
        sign: "menu"
        tooltipText: qsTrId("npc_trade_configure_tooltip")
        onClicked: widgetController.contextMenuRequested(-1)
    }

    ColumnLayout {
        anchors.fill: parent
        anchors.margins: VelmoStyle.marginNarrow
        spacing: VelmoStyle.marginNarrow

        RowLayout {
            spacing: VelmoStyle.marginNarrow

            VelmoButton {
                objectName: "buy"
                Layout.fillWidth: true
                text: qsTrId("buy")
                useButtonShouldBeChecked: true
                buttonShouldBeChecked: widget.isBuying
                tooltipText: widget.isBuying ? qsTrId("npc_trade_buy_checked_tooltip")
                                             : qsTrId("npc_trade_buy_tooltip")
                onClicked: widgetController.switchToBuyItems()
            }

            VelmoButton {
                objectName: "sell"
                Layout.fillWidth: true
                text: qsTrId("npc_trade_sell")
                useButtonShouldBeChecked: true
                buttonShouldBeChecked: !widget.isBuying
                tooltipText: widget.isBuying ? qsTrId("npc_trade_sell_tooltip")
                                             : qsTrId("npc_trade_sell_checked_tooltip")
                onClicked: widgetController.switchToSellItems()
            }
        }

        VelmoListView {
            objectName: "goods"
            Layout.fillWidth: true
            Layout.fillHeight: true
            takesKeyboard: false
            // By number, so that the list stays where it is when a purchase changes its limits.
            model: widget.goods.length
            subject: widget.isBuying ? "buy" : "sell"
            currentIndex: widgetController.selectedGoodIndex
            showsNewIndex: false
            onSelected: widgetController.traderGoodsSelected(index)
            onActivated: widgetController.lookSelectedGoods()
            onContextMenuRequested: widgetController.contextMenuRequested(index)

            delegate: VelmoPictureRow {
                id: row

                readonly property QtObject good: widget.goods[index] || null

                text: good ? TextHelper.capitalizeEachWordInString(good.name) : ""
                detail: good ? good.priceAndWeight : ""
                dim: !good || !good.canBeTraded

                picture: ContainerSlot {
                    mouseAreaEnabled: false
                    look: row.good ? row.good.look : null
                }
            }

            // Where the rows end.
            MouseArea {
                anchors.fill: parent
                z: -1
                acceptedButtons: Qt.RightButton
                onClicked: widgetController.contextMenuRequested(-1)
            }
        }

        RowLayout {
            spacing: VelmoStyle.marginSmall

            VelmoText {
                styleType: "Label"
                text: qsTrId("npc_trade_amount")
            }

            VelmoSlider {
                objectName: "amount"
                Layout.fillWidth: true
                enabled: widget.mostAmount > 1
                focusPolicy: Qt.NoFocus
                wheelEnabled: true
                from: 1
                to: Math.max(1, widget.mostAmount)
                stepSize: 1
                // The slider cuts a value that comes before its new end, so it is given again after that.
                value: Math.min(widget.amount, to)
                valueText: widget.amount
                valueWidth: 26
                onMoved: widgetController.setAmountPreselected(Math.round(value))
            }
        }

        RowLayout {
            spacing: VelmoStyle.marginSmall

            ContainerSlot {
                objectAppearanceInstanceTypeId: widgetController.currencyTypeId
                objectAppearanceInstanceCumulativeCount: widgetController.currencyIsGold ? 4 : 1
                slotTooltip: qsTrId("npc_trade_currency").arg(widgetController.currencyName || qsTrId("dummy_unknown"))
            }

            Column {
                Layout.fillWidth: true

                VelmoValueRow {
                    objectName: "price"
                    width: parent.width
                    label: qsTrId("npc_trade_price")
                    value: widgetController.selectedGoodIndex < 0 ? "0" : widgetController.buyOrSellPrice(widget.amount)
                    valueColor: widget.amount > 0 ? VelmoStyle.gold : VelmoStyle.ash
                }

                VelmoValueRow {
                    width: parent.width
                    label: qsTrId("npc_trade_currency_stock")
                    value: widgetController.totalBalance
                    tooltipText: !widgetController.currencyIsGold ? ""
                               : qsTrId("gold_balance_tooltip").arg(widgetController.inventoryBalance)
                                                               .arg(widgetController.bankBalance)
                }
            }
        }

        VelmoControlPlace {
            Layout.fillWidth: true
            restingText: widget.isBuying ? qsTrId("npc_trade_select_goods_to_buy_tooltip")
                                         : qsTrId("npc_trade_select_goods_to_sell_tooltip")

            VelmoButton {
                objectName: "ok"
                countsQuickClicks: true
                enabled: widget.amount > 0
                text: qsTrId("ok")
                tooltipText: widget.isBuying ? qsTrId("npc_trade_ok_buy_tooltip")
                                             : qsTrId("npc_trade_ok_sell_tooltip")
                onClicked: widgetController.buyOrSellSelectedGoods(widget.amount)
            }
        }
    }
}

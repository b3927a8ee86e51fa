import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The market: offers, details and prices of one object at a time, and the player's own offers. The controller writes
/// the properties that come first.
VelmoDialog {
    id: market

    /// The details in one line, without the description.
    property string itemFacts
    property string itemDetailsModel
    property string itemStatisticsModel
    // Null until the server has told them.
    property var buyOffersModel: null
    property var sellOffersModel: null
    property var historicBuyOffersModel: null
    property var historicSellOffersModel: null
    property var ownBuyOffersModel: null
    property var ownSellOffersModel: null
    property int maximumOfferCreationAmount: 0
    property int activeOfferCount: 0
    property bool canCreateNewOffer: true
    property int tradePacketSize: 1
    property int selectedAppearanceTypeID: 0

    readonly property bool showsAnItem: tabs.currentIndex < 2

    function refresh() {
        if (tabs.currentIndex === 2)
            controller.onMarketOwnOffersOpened();
        else if (tabs.currentIndex === 3)
            controller.onMarketHistoryOpened();
        else if (selectedAppearanceTypeID !== 0)
            controller.onMarketRefreshOffers();
    }

    /// There is no primary button: Return must not spend money where a player only means to confirm a number.
    function returnPressed() {}

    width: 880
    height: 677
    caption: qsTrId("market_caption")
    onSelectedAppearanceTypeIDChanged: {
        if (selection.selectedTypeId !== selectedAppearanceTypeID) {
            selection.selectedTypeId = selectedAppearanceTypeID;
            selection.followSelectedType();
        }
    }
    footer: [
        VelmoCurrentBalanceView {},
        VelmoCurrentBalanceView {
            imageSource: "qrc:/images/icon-velmocointransferable.png"
            text: storeAndResourceBalanceHelper.storeBalance.confirmedBalanceString
            tooltipText: qsTrId("market_coins_tooltip")
        },
        VelmoButton {
            objectName: "getCoins"
            color: "blue"
            text: qsTrId("market_get_coins")
            onClicked: controller.onGetCoinsButtonClicked()
        }
    ]
    buttons: [
        VelmoButton {
            objectName: "refresh"
            imageSource: "qrc:/images/icon-refresh.png"
            text: qsTrId("market_refresh")
            onClicked: market.refresh()
        },
        VelmoCloseButton {
            objectName: "close"
            primary: false
            onClicked: controller.onCloseButtonPressed()
        }
    ]

    ColumnLayout {
        spacing: 0

        VelmoTabBar {
            id: tabs

            Layout.fillWidth: true
            onCurrentIndexChanged: market.refresh()

            VelmoTab {
                objectName: "offersTab"
                imageSource: "qrc:/images/ui/sign-store.png"
                text: qsTrId("market_offers_tab")
            }

            VelmoTab {
                objectName: "detailsTab"
                imageSource: "qrc:/images/ui/sign-details.png"
                text: qsTrId("market_details_tab")
            }

            VelmoTab {
                objectName: "ownOffersTab"
                imageSource: "qrc:/images/ui/sign-account.png"
                text: qsTrId("market_own_offers_tab")
            }

            VelmoTab {
                objectName: "historyTab"
                imageSource: "qrc:/images/ui/sign-history.png"
                text: qsTrId("market_history_tab")
            }
        }

        Item {
            Layout.fillWidth: true
            Layout.fillHeight: true

            VelmoPage { anchors.fill: parent }

            RowLayout {
                anchors.fill: parent
                anchors.margins: VelmoStyle.marginWide
                spacing: VelmoStyle.marginWide

                MarketCategorySelection {
                    id: selection

                    Layout.fillHeight: true
                    Layout.preferredWidth: 209
                    Layout.maximumWidth: 209
                    visible: market.showsAnItem
                    focus: true
                    categoryModel: controller.categories
                    itemModel: controller.appearanceTypeListModel
                    searchesLast: true
                    showObjectCounts: true
                    showLockerOnly: controller.showLockerOnly
                    onItemSelected: controller.onMarketCategoryItemSelected(AppearanceId)
                    Component.onCompleted: {
                        categorySelected.connect(controller.onMarketCategorySelected);
                        filterSelected.connect(controller.onMarketFilterSelected);
                        setFocusToSearchTextField();
                    }
                }

                VelmoTabPages {
                    currentIndex: tabs.currentIndex
                    groundVisible: false
                    padding: 0

                    Component {
                        MarketItemPage {
                            typeId: market.selectedAppearanceTypeID
                            facts: market.itemFacts
                            spacing: VelmoStyle.marginNormal

                            MarketOffersView {
                                id: sellOffers

                                objectName: "sellOffers"
                                caption: qsTrId("market_sell_offers")
                                bidderTitle: qsTrId("market_seller")
                                typeId: market.selectedAppearanceTypeID
                                offers: market.sellOffersModel
                                packetSize: market.tradePacketSize
                                shortage: qsTrId("market_accept_gold_missing")
                                onSelected: buyOffers.deselect()
                                onAccepted: controller.onMarketOfferAccept(
                                    offer.terminationTimestamp, offer.terminationTimestampUniqueIdentifier, amount)
                            }

                            MarketOffersView {
                                id: buyOffers

                                objectName: "buyOffers"
                                caption: qsTrId("market_buy_offers")
                                bidderTitle: qsTrId("market_buyer")
                                typeId: market.selectedAppearanceTypeID
                                offers: market.buyOffersModel
                                sortOrder: Qt.DescendingOrder
                                packetSize: market.tradePacketSize
                                shortage: controller.getMissingGoodsText(typeId)
                                onSelected: sellOffers.deselect()
                                onAccepted: controller.onMarketOfferAccept(
                                    offer.terminationTimestamp, offer.terminationTimestampUniqueIdentifier, amount)
                            }

                            MarketCreateOffer {
                                objectName: "createOffer"
                                Layout.fillWidth: true
                                controller: market.controller
                                typeId: market.selectedAppearanceTypeID
                                mayCreate: market.canCreateNewOffer
                                largestAmount: market.maximumOfferCreationAmount
                                packetSize: market.tradePacketSize
                                onCreated: controller.onMarketOfferCreate(offerType, amount, piecePrice, anonymous)
                            }
                        }
                    }

                    Component {
                        MarketItemPage {
                            typeId: market.selectedAppearanceTypeID
                            besideName: VelmoButton {
                                objectName: "store"
                                visible: controller.showStoreDeeplink
                                color: "blue"
                                imageSource: "qrc:/images/ui/sign-store.png"
                                text: qsTrId("market_store")
                                onClicked: controller.onStoreDeeplinkClicked()
                            }

                            MarketItemTexts {
                                details: market.itemDetailsModel
                                statistics: market.itemStatisticsModel
                            }
                        }
                    }

                    Component {
                        ColumnLayout {
                            spacing: VelmoStyle.marginWide

                            MarketOwnOffers {
                                objectName: "ownSellOffers"
                                caption: qsTrId("market_own_sell_offers")
                                offers: market.ownSellOffersModel
                                hint: qsTrId("market_offer_count").arg(market.activeOfferCount)
                                onCancelled: controller.onMarketOfferCancel(
                                    offer.terminationTimestamp, offer.terminationTimestampUniqueIdentifier)
                            }

                            MarketOwnOffers {
                                objectName: "ownBuyOffers"
                                caption: qsTrId("market_own_buy_offers")
                                offers: market.ownBuyOffersModel
                                onCancelled: controller.onMarketOfferCancel(
                                    offer.terminationTimestamp, offer.terminationTimestampUniqueIdentifier)
                            }
                        }
                    }

                    Component {
                        ColumnLayout {
                            spacing: VelmoStyle.marginWide

                            MarketOwnOffers {
                                caption: qsTrId("market_sales")
                                offers: market.historicSellOffersModel
                                over: true
                            }

                            MarketOwnOffers {
                                caption: qsTrId("market_purchases")
                                offers: market.historicBuyOffersModel
                                over: true
                            }
                        }
                    }
                }
            }
        }
    }
}

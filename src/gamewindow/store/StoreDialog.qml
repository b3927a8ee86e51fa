import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The in-game store: categories at the left, at the right the start page, offers or the history of the coins.
VelmoDialog {
    id: dialog

    readonly property string home: "Home"
    readonly property string page: controller.selectedCategoryName
    readonly property QtObject balance: storeAndResourceBalanceHelper.storeBalance
    /// Every category, followed by its subcategories. Those of others than the chosen one are folded away, but stay in
    /// the list: a new list would load its pictures again.
    readonly property var rows: {
        const rows = [];
        for (const category of Array.from(controller.categoryList)) {
            rows.push({ category: category, parent: null });
            Array.from(category.subcategoryList).forEach(entry => rows.push({ category: entry, parent: category }));
        }
        return rows;
    }
    readonly property int chosenRow: rows.findIndex(row => row.category.name === page)
    readonly property QtObject openCategory: chosenRow < 0 ? null
                                           : rows[chosenRow].parent || rows[chosenRow].category

    /// An hourglass stands for the number while it changes.
    component Coins: VelmoCurrentBalanceView {
        property var coins

        width: 86
        imageSource: coins.image
        text: dialog.balance.isUpdating ? "" : coins.text
        tooltipText: coins.name

        Image {
            x: parent.width - width - VelmoStyle.marginNormal
            y: 4
            source: "qrc:/images/ui/sign-wait.png"
            visible: dialog.balance.isUpdating
        }
    }

    width: 880
    height: 677
    caption: qsTrId("store_caption")

    footer: [
        Coins { coins: dialog.balance.coins[0] },
        Coins { coins: dialog.balance.coins[1] },
        Coins { coins: dialog.balance.coins[2]; visible: coins.amount > 0 },
        VelmoButton {
            objectName: "giftCoins"
            imageSource: "qrc:/images/ui/sign-gift-coins.png"
            tooltipText: qsTrId("store_transfer_coins_tooltip")
            onClicked: controller.requestTransferCredits()
        },
        VelmoButton {
            objectName: "sellCharacter"
            imageSource: "qrc:/images/ui/sign-sell-character.png"
            tooltipText: qsTrId("store_trade_character_tooltip")
            onClicked: controller.requestTradeCharacter()
        },
        VelmoButton {
            objectName: "getCoins"
            color: "blue"
            text: qsTrId("store_get_coins")
            onClicked: controller.openGetCoinsUrl()
        }
    ]

    buttons: [
        VelmoButton {
            objectName: "history"
            imageSource: "qrc:/images/ui/sign-history.png"
            text: qsTrId("history")
            useButtonShouldBeChecked: true
            buttonShouldBeChecked: dialog.page === ""
            onClicked: controller.coinHistory.openTransactionHistory()
        },
        VelmoCloseButton { objectName: "close"; onClicked: controller.requestClose() }
    ]

    RowLayout {
        spacing: VelmoStyle.marginWide

        ColumnLayout {
            Layout.preferredWidth: 196
            Layout.fillWidth: false
            spacing: VelmoStyle.marginNormal

            RowLayout {
                spacing: VelmoStyle.marginSmall

                VelmoTextField {
                    id: search

                    objectName: "search"
                    Layout.fillWidth: true
                    placeholderText: qsTrId("store_search_placeholder")

                    function start() {
                        if (text.trim() !== "")
                            controller.requestSearch(text.trim());
                    }

                    // Return is used up here: it must not press "Close" as well.
                    Keys.onReturnPressed: start()
                    Keys.onEnterPressed: start()
                }

                VelmoButton {
                    objectName: "startSearch"
                    imageSource: "qrc:/images/ui/sign-search.png"
                    enabled: search.text.trim() !== ""
                    onClicked: search.start()
                }
            }

            VelmoListView {
                objectName: "categories"
                Layout.fillWidth: true
                Layout.fillHeight: true
                focus: true
                model: dialog.rows
                currentIndex: dialog.chosenRow
                delegate: StoreCategoryWithSubcategory {
                    openCategory: dialog.openCategory
                    imageManager: controller.dynamicallyLoadedImageManager
                }
                onSelected: controller.selectCategory(dialog.rows[index].category.name)

                /// The arrow keys pass by what is folded away.
                function isHeading(row) {
                    const parent = dialog.rows[row].parent;
                    return parent !== null && parent !== dialog.openCategory;
                }
            }
        }

        Loader {
            readonly property string document: dialog.page === dialog.home ? "StoreMainPage.qml"
                                             : dialog.page === "" ? "StoreTransactionHistoryPage.qml"
                                             : "StoreOfferPage.qml"

            Layout.fillWidth: true
            Layout.fillHeight: true
            onDocumentChanged: setSource(document, { controller: dialog.controller })
        }
    }
}

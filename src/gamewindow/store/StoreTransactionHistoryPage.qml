import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Where the player's coins came from and where they went, page by page.
ColumnLayout {
    id: page

    required property QtObject controller
    readonly property QtObject coins: controller.coinHistory
    readonly property QtObject history: coins.transactionPage
    readonly property var entries: history !== null ? history.transactionEntries : []

    function showDetails(index) {
        if (index >= 0 && index < entries.length && entries[index].detailsAvailable)
            coins.requestTransactionDetailsAndShowPage(entries[index].transactionID);
    }

    spacing: VelmoStyle.marginNormal
    onEntriesChanged: table.currentIndex = -1

    VelmoText {
        styleType: "Title"
        text: qsTrId("store_history_caption")
    }

    VelmoTableView {
        id: table

        objectName: "transactions"
        Layout.fillWidth: true
        Layout.fillHeight: true
        rowHeight: VelmoStyle.menuRowHeight
        striped: true
        loadingText: page.coins.transactionHistoryLoading ? "data_loading_wait" : ""
        emptyText: qsTrId("store_history_empty")
        model: page.entries
        returnActivates: true
        onActivated: page.showDetails(index)

        Keys.onSpacePressed: page.showDetails(currentIndex)

        VelmoTableColumn {
            role: "dateString"
            title: qsTrId("store_history_caption_date")
            width: 140
        }

        VelmoTableColumn {
            role: "description"
            title: qsTrId("store_history_caption_description")
            stretches: true
        }

        VelmoTableColumn {
            role: "changeText"
            title: qsTrId("store_history_caption_balance")
            width: 108
            alignment: Text.AlignRight
            styleType: ""
            delegate: VelmoTableCell {
                rightPadding: 0
                color: selected || record.transactionType === THistoryEntry.TRANSACTION_TYPE_GIFT_OR_REFUND
                       ? VelmoStyle.ivory
                       : record.transactionType === THistoryEntry.TRANSACTION_TYPE_POSITIVE ? VelmoStyle.positive
                                                                                           : VelmoStyle.danger
            }
        }

        VelmoTableColumn {
            role: "currencyType"
            width: 26
            delegate: Image {
                fillMode: Image.Pad
                source: storeAndResourceBalanceHelper.storeBalance.coins[value].image
            }
        }

        VelmoTableColumn {
            role: "detailsAvailable"
            width: 26
            delegate: Image {
                fillMode: Image.Pad
                source: value ? "qrc:/images/ui/sign-details.png" : ""

                MouseArea {
                    objectName: "details" + row
                    anchors.fill: parent
                    enabled: value
                    onClicked: page.showDetails(row)
                }

                VelmoTooltip { text: value ? qsTrId("details_button_text") : "" }
            }
        }
    }

    VelmoPager {
        id: pager

        Layout.fillWidth: false
        Layout.alignment: Qt.AlignHCenter
        visible: page.history !== null && page.history.numberOfPages > 0
        page: page.history !== null ? page.history.currentPage + 1 : 1
        pageCount: page.history !== null ? page.history.numberOfPages : 1
        text: qsTrId("store_tansaction_page").arg(pager.page).arg(pageCount)
        previousTooltipText: qsTrId("store_history_prev_page")
        nextTooltipText: qsTrId("store_history_next_page")
        onPageRequested: page > pager.page ? coins.nextTransactionPage() : coins.previousTransactionPage()
    }
}

import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Both offers of a trade with another player, to accept or to reject.
VelmoSidebarWidget {
    id: widget

    property bool hasAccepted: false
    readonly property bool hasBothOffers: counterOffer.objects.length > 0
    readonly property bool isToDecide: hasBothOffers && !hasAccepted

    caption: qsTrId("player_trade_caption")
    iconSource: "/images/skin/classic/icon-trade.png"
    helpCaption: qsTrId("player_trade_lenshelp_caption")
    help: qsTrId("player_trade_lenshelp")
    minContentHeight: 231
    maxContentHeight: minContentHeight

    /// Who is about to click "Accept" hasn't seen an offer that has just come.
    Timer {
        id: firstLook

        interval: 1000
    }

    Column {
        width: parent.width

        PlayerTradeOffer {
            width: parent.width
            name: widgetController.ownName
            objects: Array.from(widgetController.ownOffer)
            hasAccepted: widget.hasAccepted
            onLookRequested: widgetController.lookOwnTradeSide(slotID)
            onMenuRequested: widgetController.showContextMenuOwnTradeSide(slotID)
        }

        PlayerTradeOffer {
            id: counterOffer

            objectName: "counterOffer"
            width: parent.width
            name: widgetController.tradePartnerName
            objects: Array.from(widgetController.counterOffer)
            // Another offer wants another look.
            onObjectsChanged: {
                widget.hasAccepted = false;
                firstLook.restart();
            }
            onLookRequested: widgetController.lookCounterOfferTradeSide(slotID)
            onMenuRequested: widgetController.showContextMenuCounterOfferTradeSide(slotID)
        }
    }

    ColumnLayout {
        anchors.left: parent.left
        anchors.right: parent.right
        anchors.bottom: parent.bottom
        anchors.margins: VelmoStyle.marginNarrow
        spacing: VelmoStyle.marginSmall

        Row {
            Layout.leftMargin: VelmoStyle.marginNarrow
            spacing: VelmoStyle.marginSmall

            Image {
                anchors.verticalCenter: parent.verticalCenter
                source: "/images/icon-waiting.png"
                visible: !widget.isToDecide
            }

            VelmoText {
                styleType: "Normal"
                text: widget.isToDecide ? qsTrId("player_trade_look_first")
                    : widget.hasAccepted ? qsTrId("player_trade_wait_for_partner")
                    : qsTrId("player_trade_wait_for_offer")
            }
        }

        RowLayout {
            spacing: VelmoStyle.marginNarrow

            VelmoButton {
                objectName: "accept"
                Layout.fillWidth: true
                // Also after it was pressed: the server may have refused that.
                enabled: widget.hasBothOffers && !firstLook.running
                text: qsTrId("player_trade_accept")
                tooltipText: qsTrId("player_trade_accept_tooltip")
                onClicked: {
                    widget.hasAccepted = true;
                    widgetController.acceptTrade();
                }
            }

            VelmoButton {
                objectName: "reject"
                Layout.fillWidth: true
                text: widget.isToDecide ? qsTrId("player_trade_reject") : qsTrId("cancel")
                tooltipText: widget.isToDecide ? qsTrId("player_trade_reject_tooltip")
                                               : qsTrId("player_trade_cancel_tooltip")
                onClicked: widgetController.rejectTrade()
            }
        }
    }
}

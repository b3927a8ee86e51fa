import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// One of the two kinds of tournament worlds, and the next step of a player who wants to get there.
VelmoPanelWithCaption {
    id: kind

    property QtObject page
    property bool isRestricted

    readonly property int ticketType: isRestricted ? VelmoEnums.TournamentServerTypeRestrictedStore
                                                  : VelmoEnums.TournamentServerTypeRegular
    readonly property QtObject purchase: page.purchaseData
    readonly property QtObject balances: storeAndResourceBalanceHelper
    readonly property bool hasVoucher: balances.tournamentTicketVouchers > 0
    readonly property bool hasCharacter: purchase !== null && (isRestricted ? purchase.hasRestrictedTournamentCharacter
                                                                            : purchase.hasRegularTournamentCharacter)
    readonly property bool isAffordable: hasVoucher || purchase === null
        || (isRestricted ? balances.storeBalance.tournamentCoinBalance >= purchase.restrictedTicketCoinPrice
                         : balances.canAffordWithTotalGoldBalance(purchase.regularTicketGoldPrice))
    readonly property bool isOldEnough: purchase === null || page.currentPlayerLevel >= purchase.minimumLevelForTicket

    /// What can be done now: "", "closed", "pending", "ticket", "configure", "other", "create" or "buy".
    readonly property string step: {
        if (purchase === null)
            return "";
        const states = [VelmoEnums.TournamentTicketPurchaseStateRegularPurchased,
                        VelmoEnums.TournamentTicketPurchaseStateRestrictedPurchased];
        if (purchase.ticketPurchaseState === states[isRestricted ? 1 : 0])
            return purchase.possibleTicketAction === VelmoEnums.TournamentPossibleTicketActionNoAction ? "ticket"
                                                                                                       : "configure";
        if (states.includes(purchase.ticketPurchaseState))
            return "other";
        if (purchase.ticketPurchaseState === VelmoEnums.TournamentTicketPurchaseStatePending)
            return "pending";
        if (purchase.possibleTicketAction !== VelmoEnums.TournamentPossibleTicketActionCanBuyAndConfigureTicket
                || (isRestricted && !hasVoucher && !purchase.restrictedTicketCoinPriceAvailable))
            return "closed";
        return hasCharacter ? "buy" : "create";
    }
    readonly property var explanations: ({
        "": qsTrId("data_loading_wait"),
        closed: qsTrId("tournament_no_tickets"),
        pending: qsTrId("tournament_ticket_pending"),
        ticket: qsTrId("tournament_ticket_owned"),
        configure: qsTrId("tournament_ticket_owned"),
        other: qsTrId("tournament_ticket_for_other_worlds"),
        create: qsTrId("tournament_needs_character"),
        buy: !isOldEnough ? qsTrId("tournament_needs_level").arg(purchase.minimumLevelForTicket)
           : isRestricted ? qsTrId("tournament_restricted_worlds_text") : qsTrId("tournament_regular_worlds_text")
    })

    caption: qsTrId("tournament_information_server_type_caption")
             .arg(isRestricted ? qsTrId("tournament_restricted_worlds") : qsTrId("tournament_regular_worlds"))

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        VelmoParagraph {
            Layout.alignment: Qt.AlignTop
            Layout.preferredHeight: 2 * VelmoStyle.paragraphLineHeight
            styleType: "Label"
            color: kind.step === "buy" && !kind.isOldEnough ? VelmoStyle.danger : look.color
            text: kind.explanations[kind.step]
        }

        RowLayout {
            spacing: VelmoStyle.marginNormal

            VelmoText {
                styleType: "Label"
                visible: price.visible
                text: qsTrId("tournament_ticket")
            }

            VelmoAmount {
                id: price

                visible: kind.step === "buy" || kind.step === "pending"
                imageSource: kind.hasVoucher ? "qrc:/images/icon-voucher.png"
                           : kind.isRestricted ? "qrc:/images/icon-tournamentcoin.png" : "qrc:/images/icon-goldcoin.png"
                styleType: kind.isAffordable ? "" : "ModifierNegative"
                text: !visible ? "" : kind.hasVoucher ? qsTrId("tournament_reward_vouchers", 1).arg(1)
                    : TextHelper.formatNumberWithThousandSeparators(kind.isRestricted
                        ? kind.purchase.restrictedTicketCoinPrice : kind.purchase.regularTicketGoldPrice)
            }

            Item { Layout.fillWidth: true }

            VelmoButton {
                objectName: kind.isRestricted ? "restrictedTicket" : "regularTicket"
                visible: !["", "closed", "ticket", "other"].includes(kind.step)
                enabled: visible && kind.step !== "pending"
                         && (kind.step !== "buy" || (kind.isAffordable && kind.isOldEnough))
                color: kind.step === "buy" && kind.isRestricted && !kind.hasVoucher ? "blue" : "grey"
                text: kind.step === "create" ? qsTrId("create_tournament_character")
                    : kind.step === "configure" ? qsTrId("configure")
                    : kind.step === "pending" ? qsTrId("tournament_information_buy_pending_ticket_button")
                    : kind.hasVoucher ? qsTrId("redeem") : qsTrId("tournament_buy_ticket")
                onClicked: {
                    if (kind.step === "create")
                        kind.page.createTournamentCharacter();
                    else if (kind.step === "configure")
                        kind.page.configureTicket(kind.ticketType);
                    else
                        kind.page.buyTicket(kind.ticketType);
                }
            }
        }
    }
}

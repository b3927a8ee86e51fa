#include "gamewindow/tournament/tournamentticketconfigurationdialogcontroller.h"

#include "game/igamesession.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "qmlcomponents/repeatedkeyfilter.h"
#include "shared/text/gametexts.h"
#include "store/storeprotocolmessagehandler.h"
#include "store/storestorage.h"
#include "tournament/tournamentprotocolmessagehandler.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace input;
using namespace tournament;

namespace {

QStringList sorted(const std::set<QString>& texts)
{
    return {texts.begin(), texts.end()};
}

QString vocationName(int vocation)
{
    return vocation == 0 ? qtTrId("none") : shared::vocationText(vocation, false);
}

}

void TTournamentTicketConfigurationDialogController::onGameSessionChanged()
{
    if (gameSession)
        follow(gameSession->getStoreProtocolMessageHandler(),
               &store::TStoreProtocolMessageHandler::requestTournamentTicketConfigurationDialog, this,
               &TTournamentTicketConfigurationDialogController::onRequestRestrictedTournamentTicketConfigurationDialog);
}

void TTournamentTicketConfigurationDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, this, [this](const TGameActionOpenTournamentTicketConfigurationDialog& wanted) {
        if (wanted.ticketType == int(ETicketType::Regular) || wanted.ticketType == int(ETicketType::Restricted))
            openFor(ETicketType(wanted.ticketType), wanted.reconfigure);
    });
}

void TTournamentTicketConfigurationDialogController::openFor(ETicketType type, bool reconfigure)
{
    if (const std::optional<TTicket> wanted = ticketFor(type, reconfigure))
        showDialog(*wanted);
}

bool TTournamentTicketConfigurationDialogController::isUpToDate() const
{
    if (isFromStore()) {
        const store::TStoreOfferQuantity* const offer = findOffer(ticket.offer.offerId);
        return offer && offer->isSoldLike(ticket.offer);
    }
    const std::optional<TTicket> current = ticketFor(ticket.type, ticket.action == EAction::Reconfigure);
    return current && current->action == ticket.action && current->goldPrice == ticket.goldPrice &&
           current->isLate == ticket.isLate;
}

const store::TStoreOfferQuantity*
TTournamentTicketConfigurationDialogController::findOffer(store::TOfferID offerId) const
{
    const store::TStoreOffer* const offer =
        gameSession ? gameSession->getStoreStorage()->findOfferContaining(offerId) : nullptr;
    return offer ? offer->findQuantity(offerId) : nullptr;
}

std::optional<TTournamentTicketConfigurationDialogController::TTicket>
TTournamentTicketConfigurationDialogController::ticketFor(ETicketType type, bool reconfigure) const
{
    if (!gameSession)
        return {};
    const auto storage = gameSession->getTournamentInformationStorage();
    const auto& configuration = storage->getTicketConfiguration();
    const auto& character =
        type == ETicketType::Regular ? storage->getRegularCharacter() : storage->getRestrictedCharacter();
    const bool hasVoucher = storage->getTicketVoucherBalance() > 0;
    const bool isSoldInStore = type == ETicketType::Restricted && !reconfigure && !hasVoucher;
    if (isSoldInStore || !configuration || !storage->getPhaseData() || !character)
        return {};

    TTicket wanted = ticketWithChoices(type, *configuration);
    wanted.characterName = character->name;
    wanted.isLate = storage->currentPhase() == ETournamentPhase::Running;
    wanted.action = reconfigure ? EAction::Reconfigure : hasVoucher ? EAction::RedeemVoucher : EAction::BuyRegular;
    if (wanted.action == EAction::BuyRegular && storage->getPurchaseData())
        wanted.goldPrice = shared::withinInt(storage->getPurchaseData()->regularTicketGoldPrice);
    if (reconfigure) {
        const auto vocation = std::ranges::find(wanted.vocations, configuration->currentVocation, &TVocation::vocation);
        wanted.region = std::max(0, wanted.regions.indexOf(configuration->currentRegion));
        wanted.vocation = vocation == wanted.vocations.end() ? 0 : int(vocation - wanted.vocations.begin());
        wanted.startingLocation = std::max(0, wanted.startingLocations.indexOf(configuration->currentStartingLocation));
    }
    return wanted;
}

void TTournamentTicketConfigurationDialogController::onRequestRestrictedTournamentTicketConfigurationDialog(
    store::TOfferID offerId, const QString& characterName, const TTournamentInfoTicketConfigurationData& configuration,
    bool isLateRegistration)
{
    TTicket wanted = ticketWithChoices(ETicketType::Restricted, configuration);
    wanted.action = EAction::BuyRestrictedStore;
    wanted.characterName = characterName;
    wanted.isLate = isLateRegistration;
    if (const store::TStoreOfferQuantity* const offer = findOffer(offerId))
        wanted.offer = *offer;
    emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::CloseStorePurchaseDialog));
    showDialog(wanted);
}

TTournamentTicketConfigurationDialogController::TTicket
TTournamentTicketConfigurationDialogController::ticketWithChoices(
    ETicketType type, const TTournamentInfoTicketConfigurationData& configuration)
{
    TTicket result{
        .type = type,
        .regions =
            sorted(type == ETicketType::Regular ? configuration.regularRegions : configuration.restrictedRegions),
        .startingLocations = sorted(configuration.startingLocations),
    };
    for (const int vocation : configuration.vocations)
        result.vocations.push_back({vocationName(vocation), vocation});
    std::ranges::sort(result.vocations, {}, &TVocation::name);
    return result;
}

void TTournamentTicketConfigurationDialogController::showDialog(TTicket newTicket)
{
    // The document reads everything only once.
    close();
    ticket = std::move(newTicket);
    ensureItemCreated();
    show();
}

void TTournamentTicketConfigurationDialogController::onBecameTopDialog()
{
    qmlcomponents::TRepeatedKeyFilter::letRead(*mouseShieldItem);
}

void TTournamentTicketConfigurationDialogController::close()
{
    TSessionDialog::close();
    ticket = {};
}

QStringList TTournamentTicketConfigurationDialogController::getVocations() const
{
    QStringList names;
    for (const TVocation& vocation : ticket.vocations)
        names += vocation.name;
    return names;
}

void TTournamentTicketConfigurationDialogController::acceptConfigClicked(const QString& RegionName,
                                                                         int VocationNameIndex,
                                                                         const QString& StartingLocationName)
{
    // All of this before closing, which forgets the ticket.
    const TTicket accepted = ticket;
    const QString region = RegionName;
    const QString start = StartingLocationName;
    if (!contentItem || VocationNameIndex < 0 || VocationNameIndex >= int(accepted.vocations.size()))
        return;
    const int vocation = accepted.vocations[VocationNameIndex].vocation;
    const bool isAsRead = isUpToDate();
    closeAndAnswer([&] {
        if (!gameSession || !isAsRead)
            return;
        const auto handler = gameSession->getTournamentProtocolMessageHandler();
        switch (accepted.action) {
        case EAction::BuyRestrictedStore:
            return gameSession->getStoreProtocolMessageHandler()->buyTournamentTicket(accepted.offer.offerId, region,
                                                                                      vocation, start);
        case EAction::BuyRegular:
            return handler->sendTicketAction(ETicketAction::BuyRegular, region, vocation, start);
        case EAction::RedeemVoucher:
            return handler->sendTicketAction(accepted.type == ETicketType::Regular ? ETicketAction::RedeemForRegular
                                                                                   : ETicketAction::RedeemForRestricted,
                                             region, vocation, start);
        case EAction::Reconfigure:
            return handler->sendTicketAction(ETicketAction::Configure, region, vocation, start);
        }
    });
}

}

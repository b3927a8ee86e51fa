#include "gamewindow/tournament/tournamentinformationpagecontroller.h"

#include "game/igamesession.h"
#include "game/playerdata.h"
#include "game/premiumtimestorage.h"
#include "input/gameactions.h"
#include "shared/numbers.h"
#include "store/storeopenparameters.h"
#include "tournament/tournamentprotocolmessagehandler.h"

namespace velmo::gamewindow {

using namespace input;
using namespace tournament;

/// Makes the new object for documents out of what the storage has, and tells them before the old one goes.
template <typename TWrapper, typename TRecord>
static void replace(std::unique_ptr<TWrapper>& wrapper, const std::optional<TRecord>& record,
                    const std::function<void()>& tell)
{
    const auto shown = std::exchange(wrapper, record ? std::make_unique<TWrapper>(*record) : nullptr);
    tell();
}

void TTournamentInformationPageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    using T = TTournamentInformationPageController;
    connections.disconnectAll();
    gameSession = session;
    storage = session ? session->getTournamentInformationStorage() : nullptr;
    if (storage) {
        using TStorage = TTournamentInformationStorage;
        for (const auto& [change, reaction] :
             {std::pair(&TStorage::purchaseDataChanged, &T::onPurchaseDataChanged),
              std::pair(&TStorage::phaseDataChanged, &T::onPhaseDataChanged),
              std::pair(&TStorage::configurationDataChanged, &T::onConfigurationDataChanged)})
            connections.follow(storage, change, this, reaction);
        connections.follow(session->getPlayerData(), &game::TPlayerData::playerDataChanged, this,
                           &T::currentPlayerLevelChanged);
    }
    onPurchaseDataChanged();
    onPhaseDataChanged();
    onConfigurationDataChanged();
}

void TTournamentInformationPageController::connectToPremiumTimeStorage(
    std::shared_ptr<game::TPremiumTimeStorage> newStorage)
{
    if (premiumTimeStorage)
        premiumTimeStorage->disconnect(this);
    premiumTimeStorage = std::move(newStorage);
    if (premiumTimeStorage)
        connect(premiumTimeStorage.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this,
                &TTournamentInformationPageController::premiumStateChanged);
    emit premiumStateChanged();
}

void TTournamentInformationPageController::onPurchaseDataChanged()
{
    replace(purchaseData, storage ? storage->getPurchaseData() : std::nullopt, [this] { emit purchaseDataChanged(); });
}

void TTournamentInformationPageController::onPhaseDataChanged()
{
    replace(phaseData, storage ? storage->getPhaseData() : std::nullopt, [this] { emit phaseDataChanged(); });
}

void TTournamentInformationPageController::onConfigurationDataChanged()
{
    replace(configurationData, storage ? storage->getConfigurationData() : std::nullopt,
            [this] { emit configurationDataChanged(); });
}

int TTournamentInformationPageController::getCurrentPlayerLevel() const
{
    return gameSession ? gameSession->getPlayerData()->level() : 0;
}

bool TTournamentInformationPageController::isPremiumAccount() const
{
    return premiumTimeStorage && premiumTimeStorage->isPremium();
}

int TTournamentInformationPageController::calculateCurrentRemainingPhaseSeconds() const
{
    return storage ? shared::withinInt(storage->remainingPhaseSeconds()) : 0;
}

void TTournamentInformationPageController::showDialogTab()
{
    if (gameSession)
        gameSession->getTournamentProtocolMessageHandler()->requestInformation();
}

void TTournamentInformationPageController::buyTicket(int ticketType)
{
    // By the numbers of the store.
    constexpr int TicketOffer = 13, LateTicketOffer = 15;

    const bool hasVoucher = storage && storage->getTicketVoucherBalance() > 0;
    if (ticketType == int(ETicketType::Regular) || hasVoucher) {
        emit publishGameAction(makeGameAction<TGameActionOpenTournamentTicketConfigurationDialog>(ticketType, false));
    } else if (ticketType == int(ETicketType::Restricted)) {
        const bool isLate = storage && storage->currentPhase() == ETournamentPhase::Running;
        emit publishGameAction(makeGameAction<TGameActionOpenStore>(
            store::TStoreOpenParameters::atOfferType(isLate ? LateTicketOffer : TicketOffer)));
    }
}

void TTournamentInformationPageController::configureTicket(int ticketType)
{
    emit publishGameAction(makeGameAction<TGameActionOpenTournamentTicketConfigurationDialog>(ticketType, true));
}

void TTournamentInformationPageController::createTournamentCharacter()
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::OpenCreateTournamentCharacterUrl));
}

}

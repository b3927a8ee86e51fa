#include "tournament/tournamentstorages.h"

#include "shared/time/clockservice.h"

namespace velmo::tournament {

TTournamentInformationStorage::TTournamentInformationStorage(std::shared_ptr<shared::IClockService> clock)
    : clock(std::move(clock))
{
}

ETournamentPhase TTournamentInformationStorage::currentPhase() const
{
    return phaseData ? phaseData->currentTournamentPhase : ETournamentPhase::None;
}

qint64 TTournamentInformationStorage::remainingPhaseSeconds() const
{
    if (!phaseData)
        return 0;
    return std::max<qint64>(0, phaseData->remainingPhaseSeconds - (now() - phaseDataReceivedAt));
}

void TTournamentInformationStorage::setPurchaseData(const TTournamentPurchaseData& data)
{
    purchaseData = data;
    emit purchaseDataChanged();
}

void TTournamentInformationStorage::setPhaseData(const TTournamentPhaseData& data)
{
    phaseData = data;
    phaseDataReceivedAt = now();
    emit phaseDataChanged();
}

void TTournamentInformationStorage::setConfigurationData(const TTournamentConfigurationData& data)
{
    configurationData = data;
    emit configurationDataChanged();
}

void TTournamentInformationStorage::setTicketConfiguration(const TTournamentInfoTicketConfigurationData& data)
{
    ticket = data;
    emit ticketConfigurationDataChanged();
}

void TTournamentInformationStorage::setRegularCharacter(const TTournamentCharacterData& character)
{
    regularCharacter = character;
    emit infoRegularCharactersDataChanged();
}

void TTournamentInformationStorage::setRestrictedCharacter(const TTournamentCharacterData& character)
{
    restrictedCharacter = character;
    emit infoRestrictedStoreCharactersDataChanged();
}

void TTournamentInformationStorage::setTicketVoucherBalance(quint32 balance)
{
    if (std::exchange(ticketVoucherBalance, balance) != balance)
        emit ticketVoucherBalanceChanged();
}

qint64 TTournamentInformationStorage::now() const
{
    return clock->nowMilliseconds() / 1000;
}

void TTournamentLeaderboardStorage::setPage(TTournamentLeaderboardPage newPage)
{
    page = std::move(newPage);
    error = ELeaderboardError::None;
    emit tournamentLeaderboardUpdated();
}

void TTournamentLeaderboardStorage::setError(ELeaderboardError newError)
{
    error = newError;
    emit tournamentLeaderboardError();
}

void TTournamentLeaderboardStorage::clear()
{
    page = {};
}

void TTournamentLeaderboardWidgetStorage::setEntries(std::vector<TTournamentLeaderboardEntry> newEntries)
{
    entries = std::move(newEntries);
    emit tournamentLeaderboardWidgetUpdated();
}

}

#pragma once

#include "tournament/tournamentrecords.h"

#include <memory>
#include <optional>
#include <QObject>

namespace velmo::shared {
class IClockService;
}

namespace velmo::tournament {

/// The current tournament and the player's part in it. Each part is there once the server has sent it.
class TTournamentInformationStorage : public QObject {
    Q_OBJECT

public:
    explicit TTournamentInformationStorage(std::shared_ptr<shared::IClockService> clock);

    const std::optional<TTournamentPurchaseData>& getPurchaseData() const { return purchaseData; }
    const std::optional<TTournamentPhaseData>& getPhaseData() const { return phaseData; }
    const std::optional<TTournamentConfigurationData>& getConfigurationData() const { return configurationData; }
    const std::optional<TTournamentInfoTicketConfigurationData>& getTicketConfiguration() const { return ticket; }
    const std::optional<TTournamentCharacterData>& getRegularCharacter() const { return regularCharacter; }
    const std::optional<TTournamentCharacterData>& getRestrictedCharacter() const { return restrictedCharacter; }
    quint32 getTicketVoucherBalance() const { return ticketVoucherBalance; }

    ETournamentPhase currentPhase() const;
    /// By the clock; 0 when the phase is over or not known.
    qint64 remainingPhaseSeconds() const;

    void setPurchaseData(const TTournamentPurchaseData& data);
    void setPhaseData(const TTournamentPhaseData& data);
    void setConfigurationData(const TTournamentConfigurationData& data);
    void setTicketConfiguration(const TTournamentInfoTicketConfigurationData& data);
    void setRegularCharacter(const TTournamentCharacterData& character);
    void setRestrictedCharacter(const TTournamentCharacterData& character);
    void setTicketVoucherBalance(quint32 balance);

signals:
    void purchaseDataChanged();
    void phaseDataChanged();
    void configurationDataChanged();
    void ticketConfigurationDataChanged();
    void infoRegularCharactersDataChanged();
    void infoRestrictedStoreCharactersDataChanged();
    void ticketVoucherBalanceChanged();

private:
    qint64 now() const;

    const std::shared_ptr<shared::IClockService> clock;
    std::optional<TTournamentPurchaseData> purchaseData;
    std::optional<TTournamentPhaseData> phaseData;
    qint64 phaseDataReceivedAt = 0;
    std::optional<TTournamentConfigurationData> configurationData;
    std::optional<TTournamentInfoTicketConfigurationData> ticket;
    std::optional<TTournamentCharacterData> regularCharacter;
    std::optional<TTournamentCharacterData> restrictedCharacter;
    quint32 ticketVoucherBalance = 0;
};

/// A page of a world's leaderboard.
struct TTournamentLeaderboardPage {
    std::vector<TTournamentLeaderboardWorldInfo> worlds{};
    QString selectedWorld{};
    /// After this time the page is to be asked for again; 0 for never.
    int refreshSeconds = 0;
    /// From 1.
    int currentPage = 0;
    int totalPages = 0;
    std::vector<TTournamentLeaderboardEntry> entries{};
    /// The row to highlight; -1 for none.
    int selectedIndex = -1;
};

/// The page that the tournament dialog shows.
class TTournamentLeaderboardStorage : public QObject {
    Q_OBJECT

public:
    const TTournamentLeaderboardPage& getPage() const { return page; }
    ELeaderboardError getError() const { return error; }

    void setPage(TTournamentLeaderboardPage newPage);
    /// Leaves the page as it is.
    void setError(ELeaderboardError newError);
    /// Without a signal.
    void clear();

signals:
    void tournamentLeaderboardUpdated();
    void tournamentLeaderboardError();

private:
    TTournamentLeaderboardPage page;
    ELeaderboardError error = ELeaderboardError::None;
};

/// The rows that the sidebar shows.
class TTournamentLeaderboardWidgetStorage : public QObject {
    Q_OBJECT

public:
    const std::vector<TTournamentLeaderboardEntry>& getEntries() const { return entries; }
    void setEntries(std::vector<TTournamentLeaderboardEntry> newEntries);

signals:
    void tournamentLeaderboardWidgetUpdated();

private:
    std::vector<TTournamentLeaderboardEntry> entries;
};

}

#pragma once

#include "gamewindow/idialogtabpage.h"
#include "gamewindow/tournament/tournamentinformationdata.h"
#include "input/gameaction.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::game {
class TPremiumTimeStorage;
}
namespace velmo::tournament {
class TTournamentInformationStorage;
}

namespace velmo::gamewindow {

/// The first page of the tournament dialog: when it is, what its rules are and how to get in.
class TTournamentInformationPageController : public IDialogTabPage {
    Q_OBJECT
    // The objects are null until the server has sent them.
    Q_PROPERTY(QObject* purchaseData READ getPurchaseData NOTIFY purchaseDataChanged)
    Q_PROPERTY(QObject* phaseData READ getPhaseData NOTIFY phaseDataChanged)
    Q_PROPERTY(QObject* configurationData READ getConfigurationData NOTIFY configurationDataChanged)
    Q_PROPERTY(int currentPlayerLevel READ getCurrentPlayerLevel NOTIFY currentPlayerLevelChanged)
    Q_PROPERTY(bool isPremiumAccount READ isPremiumAccount NOTIFY premiumStateChanged)

public:
    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void connectToPremiumTimeStorage(std::shared_ptr<game::TPremiumTimeStorage> storage);

    QObject* getPurchaseData() const { return purchaseData.get(); }
    QObject* getPhaseData() const { return phaseData.get(); }
    QObject* getConfigurationData() const { return configurationData.get(); }
    int getCurrentPlayerLevel() const;
    bool isPremiumAccount() const;

    Q_INVOKABLE int calculateCurrentRemainingPhaseSeconds() const;
    // One of tournament::ETicketType.
    Q_INVOKABLE void buyTicket(int ticketType);
    Q_INVOKABLE void configureTicket(int ticketType);
    Q_INVOKABLE void createTournamentCharacter();

public slots:
    void showDialogTab() override;
    void hideDialogTab() override {}

signals:
    void phaseDataChanged();
    void configurationDataChanged();
    void purchaseDataChanged();
    void currentPlayerLevelChanged();
    void premiumStateChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void onPhaseDataChanged();
    void onConfigurationDataChanged();
    void onPurchaseDataChanged();

    std::shared_ptr<game::IGameSession> gameSession;
    /// There while a session is.
    std::shared_ptr<tournament::TTournamentInformationStorage> storage;
    std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage;
    shared::TQtConnectionManager connections;

    std::unique_ptr<TTournamentInfoPurchaseDataWrapper> purchaseData;
    std::unique_ptr<TTournamentInfoPhaseDataWrapper> phaseData;
    std::unique_ptr<TTournamentInfoConfigurationDataWrapper> configurationData;
};

}

#pragma once

#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"
#include "store/storeopenparameters.h"
#include "tournament/tournamentrecords.h"

#include <QStringList>

namespace velmo::gamewindow {

/// Asks for the region, the vocation and the start of a tournament character: for a ticket that is bought here or in
/// the store, for a voucher, and later to change them.
class TTournamentTicketConfigurationDialogController : public TSessionDialog<> {
    Q_OBJECT
    // The numbers of these two are those of VelmoEnums.
    Q_PROPERTY(int serverTournamentType READ getServerType CONSTANT)
    Q_PROPERTY(int configurationType READ getConfigurationType CONSTANT)
    Q_PROPERTY(QString characterName READ getCharacterName CONSTANT)
    Q_PROPERTY(QStringList regions READ getRegions CONSTANT)
    Q_PROPERTY(int initialRegionId READ getInitialRegion CONSTANT)
    Q_PROPERTY(QStringList vocations READ getVocations CONSTANT)
    Q_PROPERTY(int initialVocationId READ getInitialVocation CONSTANT)
    Q_PROPERTY(QStringList startingLocations READ getStartingLocations CONSTANT)
    Q_PROPERTY(int initialStartingLocationId READ getInitialStartingLocation CONSTANT)
    Q_PROPERTY(bool isLateRegistrationTicket READ isLate CONSTANT)
    /// In gold; 0 where nothing is paid here.
    Q_PROPERTY(int goldPrice READ getGoldPrice CONSTANT)

public:
    enum class EAction { Reconfigure, BuyRestrictedStore, BuyRegular, RedeemVoucher };

    using TSessionDialog::TSessionDialog;
    ~TTournamentTicketConfigurationDialogController() override { destroyItems(); }

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);
    void close() override;
    void ensureItemCreated() override { createItems("qrc:/qml/TournamentTicketConfigurationDialog.qml"); }

    int getServerType() const { return int(ticket.type); }
    int getConfigurationType() const { return int(ticket.action); }
    const QString& getCharacterName() const { return ticket.characterName; }
    const QStringList& getRegions() const { return ticket.regions; }
    int getInitialRegion() const { return ticket.region; }
    QStringList getVocations() const;
    int getInitialVocation() const { return ticket.vocation; }
    const QStringList& getStartingLocations() const { return ticket.startingLocations; }
    int getInitialStartingLocation() const { return ticket.startingLocation; }
    bool isLate() const { return ticket.isLate; }
    int getGoldPrice() const { return ticket.goldPrice; }

public slots:
    void closeButtonClicked() { close(); }
    void acceptConfigClicked(const QString& RegionName, int VocationNameIndex, const QString& StartingLocationName);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    /// The store asks for the price and sells it.
    void storeTicketChosen(velmo::store::TOfferID offerId, const QString& region, int vocation, const QString& start);

private:
    struct TVocation {
        QString name;
        int vocation = 0;
    };

    /// What the dialog is about. The choices are sorted; the numbers beside them are those chosen at first.
    struct TTicket {
        tournament::ETicketType type = {};
        EAction action = EAction::Reconfigure;
        QString characterName{};
        QStringList regions{};
        int region = 0;
        std::vector<TVocation> vocations{};
        int vocation = 0;
        QStringList startingLocations{};
        int startingLocation = 0;
        bool isLate = false;
        int goldPrice = 0;
        /// Of a ticket that the store sells.
        store::TOfferID offerId = 0;
    };

    void onGameSessionChanged() override;
    void onRequestRestrictedTournamentTicketConfigurationDialog(
        store::TOfferID offerId, const QString& characterName,
        const tournament::TTournamentInfoTicketConfigurationData& configuration, bool isLateRegistration);

    void openFor(tournament::ETicketType type, bool reconfigure);
    /// What the player has read may cost something else now, or begin later.
    void closeWhenOutdated();
    /// None while the server sells or changes no such ticket here.
    std::optional<TTicket> ticketFor(tournament::ETicketType type, bool reconfigure) const;
    void showDialog(TTicket newTicket, bool isUnasked);
    static TTicket ticketWithChoices(tournament::ETicketType type,
                                     const tournament::TTournamentInfoTicketConfigurationData& configuration);

    TTicket ticket;
};

}

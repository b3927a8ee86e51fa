#pragma once

#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"
#include "shared/numbers.h"
#include "store/storerecords.h"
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
    /// 0 where nothing is paid.
    Q_PROPERTY(int price READ getPrice CONSTANT)
    /// The kind of coins that the store wants; -1 for gold.
    Q_PROPERTY(int currency READ getCurrency CONSTANT)

public:
    enum class EAction { Reconfigure, BuyRestrictedStore, BuyRegular, RedeemVoucher };

    using TSessionDialog::TSessionDialog;
    ~TTournamentTicketConfigurationDialogController() override { destroyItems(); }

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);
    void onBecameTopDialog() override;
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
    int getPrice() const { return isFromStore() ? shared::withinInt(ticket.offer.price) : ticket.goldPrice; }
    int getCurrency() const { return isFromStore() ? int(ticket.offer.currency) : -1; }

public slots:
    void closeButtonClicked() { close(); }
    void acceptConfigClicked(const QString& RegionName, int VocationNameIndex, const QString& StartingLocationName);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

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
        store::TStoreOfferQuantity offer{};
    };

    void onGameSessionChanged() override;
    void onRequestRestrictedTournamentTicketConfigurationDialog(
        store::TOfferID offerId, const QString& characterName,
        const tournament::TTournamentInfoTicketConfigurationData& configuration, bool isLateRegistration);

    void openFor(tournament::ETicketType type, bool reconfigure);
    /// The ticket is still offered as the player has read it.
    bool isUpToDate() const;
    bool isFromStore() const { return ticket.action == EAction::BuyRestrictedStore; }
    /// Null when the store doesn't show it any more.
    const store::TStoreOfferQuantity* findOffer(store::TOfferID offerId) const;
    /// None where the ticket has to be bought in the store, and until its choices and its character are known.
    std::optional<TTicket> ticketFor(tournament::ETicketType type, bool reconfigure) const;
    void showDialog(TTicket newTicket);
    static TTicket ticketWithChoices(tournament::ETicketType type,
                                     const tournament::TTournamentInfoTicketConfigurationData& configuration);

    TTicket ticket;
};

}

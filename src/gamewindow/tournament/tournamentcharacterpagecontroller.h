#pragma once

#include "gamewindow/cyclopedia/characterinfodialogcontroller.h"
#include "gamewindow/idialogtabpage.h"
#include "gamewindow/messagedialogcontroller.h"
#include "input/gameaction.h"
#include "shared/qmlsupport/recordlistmodel.h"
#include "shared/qtconnectionmanager.h"
#include "tournament/tournamentrecords.h"

#include <QColor>

namespace velmo::tournament {
class TTournamentInformationStorage;
}

namespace velmo::gamewindow {

/// Something that a tournament character has won. What isn't claimed yet comes first, and only that has an ID.
struct TItemRewardInfo {
    quint8 itemID = 0;
    quint16 appearanceTypeID = 0;
    quint8 amount = 0;
};

/// A character that plays tournaments, for documents.
class TTournamentCharacterInfoQml : public QObject {
    Q_OBJECT
    Q_PROPERTY(uint characterID READ characterID CONSTANT)
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(bool restrictedCharacter MEMBER restricted CONSTANT)
    Q_PROPERTY(uint completedTournaments READ completedTournaments CONSTANT)
    Q_PROPERTY(QString highestRank READ highestRank CONSTANT)
    Q_PROPERTY(QString totalPlaytime READ totalPlaytime CONSTANT)
    Q_PROPERTY(uint totalDeaths READ totalDeaths CONSTANT)

    Q_PROPERTY(uint tournamentCoinsWon READ tournamentCoinsWon CONSTANT)
    Q_PROPERTY(uint velmoCoinsWon READ velmoCoinsWon CONSTANT)
    Q_PROPERTY(uint vouchersWon READ vouchersWon CONSTANT)
    /// With empty rows up to ItemCount.
    Q_PROPERTY(QObject* itemRewardsModel READ getItemRewardsModel CONSTANT)
    Q_PROPERTY(QVariantList unclaimedItemIDs READ unclaimedItemIDs CONSTANT)

    Q_PROPERTY(int outfitID READ outfitID CONSTANT)
    Q_PROPERTY(QColor headColor READ headColor CONSTANT)
    Q_PROPERTY(QColor torsoColor READ torsoColor CONSTANT)
    Q_PROPERTY(QColor legsColor READ legsColor CONSTANT)
    Q_PROPERTY(QColor detailColor READ detailColor CONSTANT)
    Q_PROPERTY(bool firstAddOn READ firstAddOn CONSTANT)
    Q_PROPERTY(bool secondAddOn READ secondAddOn CONSTANT)

public:
    /// Five rows of eight.
    static constexpr int ItemCount = 40;

    TTournamentCharacterInfoQml(const tournament::TTournamentCharacterData& data, bool restricted);

    uint characterID() const { return data.characterID; }
    const QString& name() const { return data.name; }
    uint completedTournaments() const { return data.completedTournaments; }
    QString highestRank() const;
    QString totalPlaytime() const;
    uint totalDeaths() const { return data.totalDeaths; }
    uint tournamentCoinsWon() const { return data.tournamentCoinsWon; }
    uint velmoCoinsWon() const { return data.velmoCoinsWon; }
    uint vouchersWon() const { return data.vouchersWon; }
    QObject* getItemRewardsModel() { return &items; }
    QVariantList unclaimedItemIDs() const;
    int outfitID() const { return data.outfitID; }
    QColor headColor() const;
    QColor torsoColor() const;
    QColor legsColor() const;
    QColor detailColor() const;
    bool firstAddOn() const { return data.firstAddOn; }
    bool secondAddOn() const { return data.secondAddOn; }

private:
    const tournament::TTournamentCharacterData data;
    const bool restricted;
    shared::TRecordListModel<TItemRewardInfo> items;
};

/// The player's tournament characters with what they have won. What is claimed goes to the character that is played
/// now. The pages about one of them take the place of the overview.
class TTournamentCharacterPageController : public IDialogTabPage {
    Q_OBJECT
    // Null while no such character is known.
    Q_PROPERTY(QObject* regularCharacter READ getRegularCharacter NOTIFY tournamentCharacterChanged)
    Q_PROPERTY(QObject* restrictedCharacter READ getRestrictedCharacter NOTIFY tournamentCharacterChanged)
    Q_PROPERTY(bool areCharactersKnown READ areCharactersKnown NOTIFY tournamentCharacterChanged)
    Q_PROPERTY(QObject* characterInfoController READ getCharacterInfoController CONSTANT)
    Q_PROPERTY(bool showOverview READ isOverviewShown NOTIFY pageDisplayModeChanged)
    /// Things can't be claimed there.
    Q_PROPERTY(bool isTournamentWorld READ isTournamentWorld NOTIFY isTournamentWorldChanged)
    // The numbers are those of VelmoEnums.
    Q_PROPERTY(int currentTournamentPhase READ getCurrentPhase NOTIFY phaseChanged)
    Q_PROPERTY(int ticketPurchaseState READ getTicketPurchaseState NOTIFY ticketPurchaseStateChanged)

public:
    TTournamentCharacterPageController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                                       QQuickItem* parentItem);

    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void connectToPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage)
    {
        characterInfo.setPremiumTimeStorage(storage);
    }

    QObject* getCharacterInfoController() { return &characterInfo; }
    bool isOverviewShown() const { return overviewShown; }
    /// Does nothing while the overview is shown.
    void reloadCharacterInfo();
    QObject* getRegularCharacter() const { return regularCharacter.get(); }
    QObject* getRestrictedCharacter() const { return restrictedCharacter.get(); }
    bool areCharactersKnown() const;
    bool isTournamentWorld() const;
    int getCurrentPhase() const;
    int getTicketPurchaseState() const;

    Q_INVOKABLE void createTournamentCharacter();
    Q_INVOKABLE void showCharacterInfoForTournamentCharacter(uint characterID);
    Q_INVOKABLE void returnToOverview();
    /// Asks first.
    Q_INVOKABLE void claimItems(const QVariantList& itemIDs);

public slots:
    void showDialogTab() override;
    void hideDialogTab() override;

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void tournamentCharacterChanged();
    void pageDisplayModeChanged();
    void phaseChanged();
    void ticketPurchaseStateChanged();
    void isTournamentWorldChanged();

private:
    void onTournamentCharacterChanged();
    void onClaimConfirmed();

    std::shared_ptr<game::IGameSession> gameSession;
    /// There while a session is.
    std::shared_ptr<tournament::TTournamentInformationStorage> storage;
    shared::TQtConnectionManager connections;
    std::unique_ptr<TTournamentCharacterInfoQml> regularCharacter;
    std::unique_ptr<TTournamentCharacterInfoQml> restrictedCharacter;
    TCharacterInfoDialogController characterInfo;
    bool overviewShown = true;
    TSelfClosingMessageDialog claimDialog;
    std::vector<quint8> itemsToClaim;
};

}

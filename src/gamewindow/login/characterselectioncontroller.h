#pragma once

#include "authentication/gameserverloginrequestdata.h"
#include "game/premiummessage.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/dialogcontrollerbase.h"
#include "gamewindow/login/characterinformationmodeldata.h"
#include "gamewindow/qmlrows.h"
#include "input/gameaction.h"

#include <QCollator>
#include <QTimer>

namespace velmo::config {
class TClientOptions;
}

namespace velmo::gamewindow {

/// The list from which the player chooses a character, with the account's premium state beneath it. It is filled and
/// opened by TAuthenticationProcessController, and cancels itself after half a minute without a key, a click or a turn
/// of the wheel.
class TCharacterSelectionController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> characterList READ getCharacterList NOTIFY characterListChanged)
    Q_PROPERTY(int lastSelectedIndex READ getLastSelectedIndex NOTIFY characterListChanged)
    Q_PROPERTY(uint sortColumn READ getSortColumn NOTIFY optionsChanged)
    Q_PROPERTY(Qt::SortOrder sortOrder READ getSortOrder NOTIFY optionsChanged)
    Q_PROPERTY(bool showHiddenCharacters READ getShowHiddenCharacters NOTIFY optionsChanged)
    Q_PROPERTY(bool showOutfits READ getShowOutfits NOTIFY optionsChanged)
    Q_PROPERTY(bool clientSettingSmoothFiltering READ getSmoothFiltering CONSTANT)
    Q_PROPERTY(QString accountPremiumStatus READ getAccountPremiumStatus NOTIFY accountPremiumStatusChanged)
    Q_PROPERTY(bool showGetPremiumButton READ getShowGetPremiumButton NOTIFY accountPremiumStatusChanged)
    Q_PROPERTY(bool isPremium READ isPremium NOTIFY accountPremiumStatusChanged)
    Q_PROPERTY(QList<QObject*> premiumFeaturesModel READ getPremiumFeaturesModel NOTIFY premiumFeaturesChanged)

public:
    enum EColumn : uint { OutfitColumn, NameColumn, StatusColumn, LevelColumn, VocationColumn, WorldColumn };

    TCharacterSelectionController(std::shared_ptr<config::TClientOptions> clientOptions,
                                  std::shared_ptr<shared::IClockService> clock, QQmlEngine* qmlEngine,
                                  QQuickItem* parentItem, QObject* parent = nullptr);
    ~TCharacterSelectionController() override;

    void setCharacterData(const authentication::TCharacterList& newCharacters,
                          const authentication::TWorldList& newWorlds, const authentication::TPlaySessionData& session);
    void setAccountPremiumStatus(game::EPremiumStatus status, quint32 daysLeft);
    void setAccountStatus(authentication::EAccountStatus status);
    void setLastSelectedCharacterName(const QString& name);
    void clearTutorialFlag(const QString& characterName);

    void openCharacterSelection();
    void closeCharacterSelection();
    void ensureItemCreated() override;

    /// As if the player had chosen it, also when it is hidden.
    void confirmCharacterByName(const QString& name);
    /// The characters of the last confirmation, in the order in which they were selected.
    const std::vector<authentication::TCharacterLoginData>& getPendingLogins() const { return pendingLogins; }

    QList<QObject*> getCharacterList() const;
    int getLastSelectedIndex() const;
    uint getSortColumn() const;
    Qt::SortOrder getSortOrder() const;
    bool getShowHiddenCharacters() const;
    bool getShowOutfits() const;
    bool getSmoothFiltering() const;
    /// Styled text.
    QString getAccountPremiumStatus() const;
    bool getShowGetPremiumButton() const;
    bool isPremium() const { return premiumStatus != game::EPremiumStatus::Free; }
    QList<QObject*> getPremiumFeaturesModel() const { return premiumFeaturesModel; }

public slots:
    void onCharacterSelectionConfirmed(const QList<int>& SelectedCharacters);
    void onCancelClicked();
    void onGetPremiumClicked();
    void onMorePremiumFeaturesClicked();
    // These four go through the client options. A pin changes the list at once, the others one turn of the event loop
    // later.
    void setShowHiddenCharacters(bool Show);
    void setShowOutfits(bool Show);
    void setSortOrder(uint Column, Qt::SortOrder SortOrder);
    void onPinnedChanged(const QString& CharName, bool IsPinned);
    /// The first row whose name contains the text, or -1.
    int getCharacterIndexForSearchString(const QString& SearchString) const;
    /// Rewards that were collected before the last server save can be collected again.
    void checkServerSave();

signals:
    /// With the first of the pending logins.
    void requestCharacterLogin(const velmo::authentication::TCharacterLoginData& character);
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void characterListChanged();
    void optionsChanged();
    void accountPremiumStatusChanged();
    void premiumFeaturesChanged();

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    using TRow = TCharacterInformationModelData;

    void onOptionsChanged();
    void rebuildCharacterList();
    /// Whether there were any to renew.
    bool renewDailyRewards();
    bool compareCharacterRows(const TRow& a, const TRow& b) const;
    int compareColumn(const TRow& a, const TRow& b) const;
    authentication::TPlaydataWorld worldOf(const authentication::TPlaydataCharacter& character) const;
    void confirm(const QStringList& names);
    QString accountStatusName() const;
    void refreshPremiumFeatures();

    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<shared::IClockService> clock;

    authentication::TCharacterList characters;
    authentication::TWorldList worlds;
    authentication::ETournamentTicketPurchaseState ticketPurchaseState{};
    authentication::ETournamentPhase tournamentCyclePhase = authentication::ETournamentPhase::TournamentPhaseNone;
    QString lastSelectedCharacterName;
    TQmlRows<TRow> rows;
    QCollator collator;
    std::vector<authentication::TCharacterLoginData> pendingLogins;

    game::EPremiumStatus premiumStatus = game::EPremiumStatus::Free;
    quint32 premiumDaysLeft = 0;
    authentication::EAccountStatus accountStatus = authentication::EAccountStatus::Normal;
    const game::TPremiumMessageMap premiumMessages = game::createPremiumMessageList(true);
    QList<QObject*> premiumFeaturesModel;

    QTimer autoCloseTimer;
    QTimer serverSaveCheckTimer;
};

}

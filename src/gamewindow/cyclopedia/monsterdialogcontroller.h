#pragma once

#include "gamewindow/cyclopedia/charmquestion.h"
#include "gamewindow/cyclopedia/icyclopediadialogtab.h"
#include "gamewindow/cyclopedia/qmlmonsters.h"
#include "gamewindow/qmlrows.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::config {
class TClientOptions;
}

namespace velmo::gamewindow {

struct TCyclopediaServices;

/// One of the two grids of the bestiary. Asking for a page that there isn't keeps the shown one.
template <typename TCard>
struct TCardPages {
    static constexpr int CardsPerPage = 15;

    /// From 1; 0 without cards.
    int current = 0;
    int total = 0;
    /// To be shown with the next answer; 0 for none.
    int pending = 0;
    TQmlRows<TCard> cards;
};

/// The bestiary: classes, races, and the page of one race, from which its charm is changed.
class TMonsterDialogController : public ICyclopediaDialogTab {
    Q_OBJECT
    Q_PROPERTY(DialogState dialogState READ getDialogState NOTIFY qmlDialogStateChanged)
    Q_PROPERTY(int monsterClassificationCurrentPage READ monsterClassificationCurrentPage NOTIFY
                   qmlMonsterClassificationPageChanged)
    Q_PROPERTY(int monsterClassificationTotalPages READ monsterClassificationTotalPages NOTIFY
                   qmlMonsterClassificationPageChanged)
    Q_PROPERTY(QList<QObject*> monsterClassificationSummary READ monsterClassificationSummary NOTIFY
                   qmlMonsterClassificationSummaryChanged)
    Q_PROPERTY(int monsterRacesCurrentPage READ monsterRacesCurrentPage NOTIFY qmlMonsterRacesPageChanged)
    Q_PROPERTY(int monsterRacesTotalPages READ monsterRacesTotalPages NOTIFY qmlMonsterRacesPageChanged)
    Q_PROPERTY(QList<QObject*> monsterRaceSummary READ monsterRaceSummary NOTIFY qmlMonsterRaceSummaryChanged)
    Q_PROPERTY(QObject* singleMonster READ getSingleMonster NOTIFY qmlSingleMonsterChanged)
    Q_PROPERTY(QString currentClassification READ getCurrentClassification NOTIFY currentClassificationChanged)
    Q_PROPERTY(QString searchText READ getSearchText NOTIFY qmlMonsterRaceSummaryChanged)
    Q_PROPERTY(uint selectedRaceID READ getSelectedRaceID NOTIFY qmlMonsterRaceSummaryChanged)
    /// The row among the race's availableBonusEffects.
    Q_PROPERTY(int chosenBonusEffect READ chosenBonusEffect NOTIFY chosenBonusEffectChanged)
    Q_PROPERTY(bool clientSettingSmoothFiltering READ clientSettingSmoothFiltering CONSTANT)
    Q_PROPERTY(bool isMonsterTracked READ isMonsterTracked NOTIFY qmlIsMonsterTrackedChanged)
    Q_PROPERTY(bool canTrackMoreMonsters READ canTrackMoreMonsters NOTIFY qmlCanTrackMoreMonstersChanged)

public:
    enum class DialogState { MonsterClassification, MonsterRaces, SingleMonster };
    Q_ENUM(DialogState)

    explicit TMonsterDialogController(const TCyclopediaServices& services);

    void setGameSession(const std::shared_ptr<game::IGameSession>& newSession) override;
    TCyclopediaDialogContext captureContext() const override;
    void showEntry(const input::payload::TCyclopediaPage& page) override;

    DialogState getDialogState() const { return dialogState; }
    int monsterClassificationCurrentPage() const { return classifications.current; }
    int monsterClassificationTotalPages() const { return classifications.total; }
    QList<QObject*> monsterClassificationSummary() const;
    int monsterRacesCurrentPage() const { return races.current; }
    int monsterRacesTotalPages() const { return races.total; }
    QList<QObject*> monsterRaceSummary() const;
    QObject* getSingleMonster() const { return singleMonster.get(); }
    QString getCurrentClassification() const { return currentClassification; }
    QString getSearchText() const { return searchText; }
    uint getSelectedRaceID() const { return selectedRace; }
    int chosenBonusEffect() const;
    bool clientSettingSmoothFiltering() const;
    bool isMonsterTracked() const;
    bool canTrackMoreMonsters() const;

public slots:
    void showDialogTab() override;
    void hideDialogTab() override;
    void restoreContext(const velmo::gamewindow::TCyclopediaDialogContext& CyclopediaContext) override;

    void requestClassificationSelection(const QString& ClassificationID);
    /// By a part of the name; an empty one finds all.
    void requestMonsterSearch(const QString& SearchString);
    void requestClassificationPageSwitch(int NewPage);
    void requestMonsterPageSwitch(int NewPage);
    void onMonsterRaceClicked(uint MonsterRaceID);
    void requestSwitchBackToClassificationSummary();
    void requestSwitchBackToRaceSummary();
    void requestSwitchToItemInfo(int AppearanceTypeID);
    void requestContextMenuForItem(int AppearanceTypeID);
    void requestBonusEffectSwitch(int BonusEffectIndex);
    void requestAssignBonusEffect();
    void requestUnassignBonusEffect();
    void requestOpenBestiaryTrackerWidget();
    void requestToggleBestiaryTracking();

signals:
    void qmlDialogStateChanged();
    void currentClassificationChanged();
    void qmlMonsterClassificationSummaryChanged();
    void qmlMonsterClassificationPageChanged();
    void qmlMonsterRaceSummaryChanged();
    void qmlMonsterRacesPageChanged();
    void qmlSingleMonsterChanged();
    void chosenBonusEffectChanged();
    void qmlIsMonsterTrackedChanged();
    void qmlCanTrackMoreMonstersChanged();

private:
    void onMonsterClassificationSummaryChanged();
    void onMonsterRacesChanged(const cyclopedia::TMonsterClassificationID& classification);
    void onMonsterRaceDetailsChanged(const cyclopedia::TMonsterRace& race);
    void onMonsterAppearanceInstanceChanged(cyclopedia::TMonsterRaceID race,
                                            const TQmlMonsterRace::TSpriteInfo& spriteInfo);

    void setDialogState(DialogState state);
    std::unique_ptr<TQmlMonsterRace> makeSingleMonster(const cyclopedia::TMonsterRace& race);
    void showWorth(const TQmlMonsterRace& monster) const;
    bool canAffordRemoval(const cyclopedia::TMonsterBonusEffect& effect) const;

    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<game::IGameSession> session;
    shared::TQtConnectionManager sessionConnections;
    TCharmQuestion question;

    cyclopedia::TMonsterClassificationID currentClassification;
    QString searchText;
    cyclopedia::TMonsterRaceID selectedRace = 0;
    /// 0 for none.
    quint8 selectedBonusEffect = 0;

    DialogState dialogState = DialogState::MonsterClassification;
    TCardPages<TQmlMonsterClassificationSummary> classifications;
    TCardPages<TQmlMonsterRace> races;
    /// May be null.
    std::unique_ptr<TQmlMonsterRace> singleMonster;
};

}

#pragma once

#include "game/skills/skillswidgetentrydata.h"
#include "gamewindow/cyclopedia/achievementinfocontroller.h"
#include "gamewindow/cyclopedia/characterinfoqmldata.h"
#include "gamewindow/cyclopedia/icyclopediadialogtab.h"
#include "gamewindow/cyclopedia/itemsummarymodel.h"
#include "gamewindow/cyclopedia/outfitsmountssummonskinsmodel.h"
#include "gamewindow/cyclopedia/titlesmodel.h"
#include "gamewindow/inspect/inspectobjectqmldata.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/qmlrows.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::game {
class TPremiumTimeStorage;
}

namespace velmo::gamewindow {

/// The pages about a character, the player's own or another one: "CharacterInfoDialogController". A tab of the
/// encyclopedia, and a part of other dialogs. All of them share the storage of the session, so only one is shown at a
/// time. Each page is asked for when it is first chosen, and made anew when its data arrive.
class TCharacterInfoDialogController : public ICyclopediaDialogTab {
    Q_OBJECT
    Q_PROPERTY(EDialogCategory dialogCategory READ getDialogCategory NOTIFY dialogCategoryChanged)
    Q_PROPERTY(bool dataIsLoading READ isDataLoading NOTIFY dataIsLoadingChanged)
    Q_PROPERTY(QObject* characterBaseInfo READ getCharacterBaseInfo NOTIFY dataModelChanged)
    Q_PROPERTY(QList<QObject*> characterStatsFirstBlock READ getCharacterStatsFirstBlock NOTIFY dataModelChanged)
    Q_PROPERTY(QList<QObject*> characterStatsSecondBlock READ getCharacterStatsSecondBlock NOTIFY dataModelChanged)
    Q_PROPERTY(QObject* accountInfos READ getAccountInfos NOTIFY dataModelChanged)
    Q_PROPERTY(QObject* combatStats READ getCombatStats NOTIFY dataModelChanged)
    Q_PROPERTY(QList<QObject*> characterDeaths READ getCharacterDeaths NOTIFY dataModelChanged)
    Q_PROPERTY(QList<QObject*> characterKills READ getCharacterKills NOTIFY dataModelChanged)
    Q_PROPERTY(QObject* itemSummary READ getItemSummary NOTIFY dataModelChanged)
    Q_PROPERTY(QObject* outfitMountModel READ getOutfitMountModel NOTIFY dataModelChanged)
    Q_PROPERTY(QObject* storePurchases READ getStorePurchases NOTIFY dataModelChanged)
    Q_PROPERTY(QObject* titlesInfo READ getTitlesInfo NOTIFY dataModelChanged)
    Q_PROPERTY(QList<QObject*> inspectPlayerList READ getInspectPlayerList NOTIFY dataModelChanged)
    Q_PROPERTY(QObject* achievementsController READ getAchievementsController CONSTANT)
    Q_PROPERTY(int currentPage READ getCurrentPage NOTIFY dataModelChanged)
    Q_PROPERTY(int numberOfPages READ getNumberOfPages NOTIFY dataModelChanged)
    Q_PROPERTY(bool clientSettingSmoothFiltering READ isSmoothFilteringEnabled CONSTANT)

public:
    enum EDialogCategory {
        StatsMainMenu,
        BattleMainMenu,
        GeneralStats,
        CombatStats,
        Deaths,
        Kills,
        Achievements,
        Items,
        OutfitsMountsSummonSkins,
        StorePurchases,
        InspectCharacter,
        Titles
    };
    Q_ENUM(EDialogCategory)

    using ECategory = cyclopedia::ECharacterInfoDataType;

    /// Messages appear in the parent item.
    TCharacterInfoDialogController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                                   QQuickItem* parentItem);
    ~TCharacterInfoDialogController() override;

    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage) override;
    /// To be called before the pages are shown; 0 is the player's own character.
    void setCharacterId(quint32 id, const QString& name = {});
    ECategory getCurrentCategory() const { return currentCategory; }

    TCyclopediaDialogContext captureContext() const override;
    void restoreContext(const TCyclopediaDialogContext& CyclopediaContext) override;

    EDialogCategory getDialogCategory() const;
    /// The chosen page isn't there yet.
    bool isDataLoading() const;
    QObject* getCharacterBaseInfo() const { return baseInfo.get(); }
    QList<QObject*> getCharacterStatsFirstBlock() const { return listOf(page.firstBlock); }
    QList<QObject*> getCharacterStatsSecondBlock() const { return listOf(page.secondBlock); }
    QObject* getAccountInfos() const { return page.accountInfos.get(); }
    QObject* getCombatStats() const { return page.combatStats.get(); }
    QList<QObject*> getCharacterDeaths() const { return listOf(page.deaths); }
    QList<QObject*> getCharacterKills() const { return listOf(page.kills); }
    QObject* getItemSummary() const { return page.itemSummary.get(); }
    QObject* getOutfitMountModel() const { return page.outfits.get(); }
    QObject* getStorePurchases() const { return page.storePurchases.get(); }
    QObject* getTitlesInfo() const { return page.titles.get(); }
    QList<QObject*> getInspectPlayerList() const { return listOf(page.inspection); }
    QObject* getAchievementsController() { return &achievements; }
    int getCurrentPage() const { return shownPage().current; }
    int getNumberOfPages() const { return shownPage().count; }
    bool isSmoothFilteringEnabled() const;

    Q_INVOKABLE void setDialogCategory(velmo::gamewindow::TCharacterInfoDialogController::EDialogCategory Category);
    Q_INVOKABLE void previousPaginatedPage();
    Q_INVOKABLE void nextPaginatedPage();
    Q_INVOKABLE void openStoreWithXpBoostCategory();
    Q_INVOKABLE void openBlessingsDialog();
    Q_INVOKABLE void openItemInformation(int TypeID);
    /// Tries on what was clicked, in the character's colours, with the first of its other outfits, mounts and summons.
    Q_INVOKABLE void openOutfitDialog(int OutfitID, bool IsOutfit, bool IsMount, bool IsSummonSkin);
    Q_INVOKABLE void resetCharacterTitle();
    Q_INVOKABLE void showContextMenuForCharacterTitleID(uint CharacerTitleId);

public slots:
    void showDialogTab() override { showDialogTab(currentCategory); }
    void showDialogTab(velmo::cyclopedia::ECharacterInfoDataType Category);
    void hideDialogTab() override;

signals:
    void dialogCategoryChanged();
    void dataIsLoadingChanged();
    void dataModelChanged();
    void errorLoadingCharacter();
    void noPermissionsToViewCharacter();
    /// After the player has read that.
    void noPermissionsToInspectCharacter();

private:
    using TRows = TQmlRows<game::TSkillsWidgetEntryData>;

    /// Made for the current category. It goes as a whole.
    struct TPage {
        TRows firstBlock;
        TRows secondBlock;
        TQmlRows<TDeathQmlData> deaths;
        TQmlRows<TKillQmlData> kills;
        TQmlRows<TInspectObjectQMLData> inspection;
        std::unique_ptr<TAccountInfoQmlData> accountInfos;
        std::unique_ptr<TCombatStatsQmlData> combatStats;
        std::unique_ptr<TItemSummaryModelSortFilterProxy> itemSummary;
        std::unique_ptr<TOutfitMountSummonSkinsListDataModelSortFilterProxy> outfits;
        std::unique_ptr<TStorePurchasesQmlData> storePurchases;
        std::unique_ptr<TCharacterTitlesInfoQmlData> titles;
    };
    struct TPageNumber {
        int current = 1;
        int count = 1;
    };

    void selectCategory(ECategory category, bool isForced);
    void requestCategoryPage(ECategory category, int page);
    TPageNumber shownPage() const;
    void onCharacterInfoUpdated(ECategory category);
    void onErrorReceived(ECategory category, cyclopedia::ECharacterInfoErrorType error);
    void onErrorMessageOkClicked();

    void forgetCharacter();
    void clearViewData();
    void buildCurrentPage();
    void buildBaseInfo();
    void buildGeneralStats();
    void buildCombatStats();
    void buildInspection();
    void addRow(TRows& block, game::ESkillType type,
                const std::shared_ptr<const game::IPlayerDataProvider>& statistics) const;
    void hideStaminaOfTournamentCharacter();
    void setCharacterTitle(uint titleId);

    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<game::IGameSession> gameSession;
    /// Empty without a session.
    std::shared_ptr<cyclopedia::TCharacterInfoStorage> storage;
    std::shared_ptr<game::TPremiumTimeStorage> premiumStatus;
    shared::TQtConnectionManager connections;
    ECategory currentCategory = ECategory::Inspection;
    quint32 characterId = 0;
    /// Empty where nobody has told it.
    QString characterName;

    std::unique_ptr<TCharacterBaseQmlInfo> baseInfo;
    TPage page;
    TAchievementInfoController achievements;
    TSelfClosingMessageDialog errorDialog;
    cyclopedia::ECharacterInfoErrorType lastError = {};
};

}

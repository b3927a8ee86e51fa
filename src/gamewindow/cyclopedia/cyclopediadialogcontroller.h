#pragma once

#include "gamewindow/cyclopedia/icyclopediadialogtab.h"
#include "gamewindow/dialogtabs.h"
#include "gamewindow/sessiondialog.h"

#include <deque>

namespace velmo::appearances {
class TAppearancesManager;
}
namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class TMouseInputToGameActionMapper;
}

namespace velmo::gamewindow {

/// What the tabs are made with.
struct TCyclopediaServices {
    std::shared_ptr<appearances::TAppearancesManager> appearancesManager;
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    QQmlEngine* qmlEngine = nullptr;
    QQuickItem* dialogParent = nullptr;
};

/// The encyclopedia: six tabs, and the way back through the states in which the player has left them. Each opening
/// makes the document anew. A new tab needs a DialogTab, a property and a line in the constructor, an alternative of
/// TCyclopediaDialogContext and an ECyclopediaPage with their places in the tables of the .cpp, and two places in
/// CyclopediaDialog.qml.
class TCyclopediaDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QObject* itemInfoDialogController READ itemInfoDialogController CONSTANT)
    Q_PROPERTY(QObject* monstersDialogController READ monstersDialogController CONSTANT)
    Q_PROPERTY(QObject* bonusEffectsDialogController READ bonusEffectsDialogController CONSTANT)
    Q_PROPERTY(QObject* mapDialogController READ mapDialogController CONSTANT)
    Q_PROPERTY(QObject* characterInfoDialogController READ characterInfoDialogController CONSTANT)
    Q_PROPERTY(QObject* housesDialogController READ housesDialogController CONSTANT)
    Q_PROPERTY(DialogTab dialogTab READ dialogTab NOTIFY dialogTabChanged)
    Q_PROPERTY(QString bankGoldBalanceString READ bankGoldBalanceString NOTIFY goldBalanceChanged)
    Q_PROPERTY(QString inventoryGoldBalanceString READ inventoryGoldBalanceString NOTIFY goldBalanceChanged)
    Q_PROPERTY(qulonglong totalGoldBalance READ totalGoldBalance NOTIFY goldBalanceChanged)
    Q_PROPERTY(QString totalGoldBalanceString READ totalGoldBalanceString NOTIFY goldBalanceChanged)
    Q_PROPERTY(QString monsterBonusPointsString READ monsterBonusPointsString NOTIFY monsterBonusPointsChanged)
    Q_PROPERTY(bool backPossible READ backPossible NOTIFY navigationBacklogChanged)

public:
    enum class DialogTab { NoTabInitialState, ItemInfo, Monsters, BonusEffects, Map, CharacterInfo, Houses };
    Q_ENUM(DialogTab)

    explicit TCyclopediaDialogController(const TCyclopediaServices& services);
    ~TCyclopediaDialogController() override;

    void connectTabsToPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage);

    QObject* itemInfoDialogController() const { return tabs.pageOf(DialogTab::ItemInfo); }
    QObject* monstersDialogController() const { return tabs.pageOf(DialogTab::Monsters); }
    QObject* bonusEffectsDialogController() const { return tabs.pageOf(DialogTab::BonusEffects); }
    QObject* mapDialogController() const { return tabs.pageOf(DialogTab::Map); }
    QObject* characterInfoDialogController() const { return tabs.pageOf(DialogTab::CharacterInfo); }
    QObject* housesDialogController() const { return tabs.pageOf(DialogTab::Houses); }

    DialogTab dialogTab() const { return tabs.current(); }
    QString bankGoldBalanceString() const;
    QString inventoryGoldBalanceString() const;
    qulonglong totalGoldBalance() const;
    // Several forms, of which a text shows the first that fits.
    QString totalGoldBalanceString() const;
    QString monsterBonusPointsString() const;
    bool backPossible() const { return !backlog.empty(); }

    void ensureItemCreated() override;
    void close() override;

public slots:
    void showDialog(velmo::gamewindow::TCyclopediaDialogController::DialogTab Tab);
    void captureNavigationBacklogContextIfNeedAndShowDialog(
        velmo::gamewindow::TCyclopediaDialogController::DialogTab NewTab);
    /// Keeps the way back.
    void closeDialog() { close(); }
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void requestClose();
    void requestTabSwitch(velmo::gamewindow::TCyclopediaDialogController::DialogTab NewTab);
    void requestOpenManageQuickLootDialog();
    void requestBack();
    void onSwitchToItemInfoDialogRequested(quint16 AppearanceTypeID);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void dialogTabChanged();
    void goldBalanceChanged();
    void monsterBonusPointsChanged();
    void navigationBacklogChanged();

private:
    void onGameSessionChanged() override;
    void openPage(const input::payload::TCyclopediaPage& page);
    void switchTab(DialogTab tab);
    void rememberCurrentTab();
    void forgetWayBack();

    TDialogTabs<DialogTab, ICyclopediaDialogTab> tabs;
    /// The oldest first.
    std::deque<TCyclopediaDialogContext> backlog;
};

}

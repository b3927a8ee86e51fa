#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"

#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/cyclopedia/characterinfodialogcontroller.h"
#include "gamewindow/cyclopedia/cyclopediamapdialogcontroller.h"
#include "gamewindow/cyclopedia/housesinfodialogcontroller.h"
#include "gamewindow/cyclopedia/iteminfodialogcontroller.h"
#include "gamewindow/cyclopedia/monsterbonuseffectsdialogcontroller.h"
#include "gamewindow/cyclopedia/monsterdialogcontroller.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/guardedcall.h"
#include "shared/numbers.h"
#include "shared/resource.h"

namespace velmo::gamewindow {

using namespace input;
using TController = TCyclopediaDialogController;
using DialogTab = TController::DialogTab;
using std::make_unique;

namespace {

constexpr size_t LongestWayBack = 100;

/// Of a context, in the order of its alternatives.
constexpr DialogTab TabsByContext[] = {DialogTab::ItemInfo, DialogTab::Monsters, DialogTab::BonusEffects,
                                       DialogTab::Map,      DialogTab::Houses,   DialogTab::CharacterInfo};
/// In the order of ECyclopediaPage.
constexpr DialogTab TabsByPage[] = {DialogTab::ItemInfo,     DialogTab::Monsters, DialogTab::CharacterInfo,
                                    DialogTab::BonusEffects, DialogTab::Map,      DialogTab::Houses};

}

TCyclopediaDialogController::TCyclopediaDialogController(const TCyclopediaServices& services)
    : TSessionDialog(services.qmlEngine, services.dialogParent)
{
    tabs.add(DialogTab::ItemInfo, make_unique<TItemInfoDialogController>(services));
    tabs.add(DialogTab::Monsters, make_unique<TMonsterDialogController>(services));
    tabs.add(DialogTab::BonusEffects, make_unique<TMonsterBonusEffectsDialogController>(services));
    tabs.add(DialogTab::Map, make_unique<TCyclopediaMapDialogController>(services.mouseMapper, services.qmlEngine,
                                                                         services.dialogParent));
    tabs.add(DialogTab::CharacterInfo, make_unique<TCharacterInfoDialogController>(
                                           services.clientOptions, services.qmlEngine, services.dialogParent));
    tabs.add(DialogTab::Houses, make_unique<THousesInfoDialogController>(services.qmlEngine, services.dialogParent));
    tabs.forEach([this](const ICyclopediaDialogTab& tab) {
        connect(&tab, &ICyclopediaDialogTab::publishGameAction, this, &TController::publishGameAction);
        connect(&tab, &ICyclopediaDialogTab::itemInfoDialogRequested, this,
                &TController::onSwitchToItemInfoDialogRequested);
    });
}

TCyclopediaDialogController::~TCyclopediaDialogController()
{
    destroyItems();
}

void TCyclopediaDialogController::onGameSessionChanged()
{
    forgetWayBack();
    tabs.forEach([&](ICyclopediaDialogTab& tab) { tab.setGameSession(gameSession); });
    if (!gameSession)
        return;
    follow(gameSession->getPlayerData(), &game::TPlayerData::playerDataChanged, this, &TController::goldBalanceChanged);
    follow(gameSession->getMonsterBonusEffectStorage(), &cyclopedia::TMonsterBonusEffectStorage::bonusPointsChanged,
           this, &TController::monsterBonusPointsChanged);
    follow(gameSession->getCyclopediaProtocolMessageHandler(),
           &cyclopedia::TCyclopediaProtocolMessageHandler::requestCloseCyclopediaDialog, this,
           &TController::closeDialog);
}

void TCyclopediaDialogController::connectTabsToPremiumTimeStorage(
    const std::shared_ptr<game::TPremiumTimeStorage>& storage)
{
    tabs.forEach([&](ICyclopediaDialogTab& tab) { tab.setPremiumTimeStorage(storage); });
}

// What the player owns

QString TCyclopediaDialogController::bankGoldBalanceString() const
{
    return gameSession ? shared::formatNumberWithSeparators(gameSession->getPlayerData()->bankGoldBalance())
                       : qtTrId("dummy_unknown");
}

QString TCyclopediaDialogController::inventoryGoldBalanceString() const
{
    return gameSession ? shared::formatNumberWithSeparators(gameSession->getPlayerData()->inventoryGoldBalance())
                       : qtTrId("dummy_unknown");
}

qulonglong TCyclopediaDialogController::totalGoldBalance() const
{
    return gameSession ? qulonglong(gameSession->getPlayerData()->totalGoldBalance()) : 0;
}

QString TCyclopediaDialogController::totalGoldBalanceString() const
{
    return gameSession ? shared::formatAbbreviatedNumberAlternatives(qint64(totalGoldBalance()))
                       : qtTrId("dummy_unknown");
}

QString TCyclopediaDialogController::monsterBonusPointsString() const
{
    return gameSession ? shared::formatAbbreviatedNumberAlternatives(
                             gameSession->getMonsterBonusEffectStorage()->getBonusPoints())
                       : QString();
}

// Opening and closing

void TCyclopediaDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/CyclopediaDialog.qml");
}

void TCyclopediaDialogController::showDialog(DialogTab tab)
{
    close();
    using namespace shared::EResource;
    for (const int resource : {CharmPoints, BankGold, InventoryGold})
        emit publishGameAction(makeGameAction<TGameActionRequestResourceBalance>(resource));
    ensureItemCreated();
    switchTab(tab);
    show();
}

void TCyclopediaDialogController::captureNavigationBacklogContextIfNeedAndShowDialog(DialogTab newTab)
{
    if (newTab != tabs.current())
        rememberCurrentTab();
    showDialog(newTab);
}

void TCyclopediaDialogController::close()
{
    switchTab(DialogTab::NoTabInitialState);
    if (gameSession) {
        gameSession->getMonsterRaceStorage()->clearMonsterRaces();
        gameSession->getMonsterBonusEffectStorage()->clear();
    }
    TDialogControllerBase::close();
}

void TCyclopediaDialogController::requestClose()
{
    forgetWayBack();
    close();
}

void TCyclopediaDialogController::requestOpenManageQuickLootDialog()
{
    requestClose();
    emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::OpenManageLootContainer));
}

void TCyclopediaDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, this, on(EGameActionType::OpenCyclopedia, &TCyclopediaDialogController::openPage),
        on(EGameActionType::CloseCyclopedia, &TCyclopediaDialogController::requestClose));
    tabs.forEach([&](ICyclopediaDialogTab& tab) { tab.handleGameAction(action); });
}

void TCyclopediaDialogController::openPage(const payload::TCyclopediaPage& page)
{
    const DialogTab tab = TabsByPage[int(page.page)];
    captureNavigationBacklogContextIfNeedAndShowDialog(tab);
    tabs.pageOf(tab)->showEntry(page);
}

// From tab to tab

void TCyclopediaDialogController::switchTab(DialogTab tab)
{
    tabs.show(tab);
    emit dialogTabChanged();
}

void TCyclopediaDialogController::requestTabSwitch(DialogTab newTab)
{
    if (newTab == tabs.current())
        return;
    rememberCurrentTab();
    switchTab(newTab);
}

void TCyclopediaDialogController::onSwitchToItemInfoDialogRequested(quint16 typeId)
{
    requestTabSwitch(DialogTab::ItemInfo);
    if (ICyclopediaDialogTab* const items = tabs.pageOf(DialogTab::ItemInfo))
        items->showEntry({.typeId = typeId});
}

void TCyclopediaDialogController::rememberCurrentTab()
{
    const ICyclopediaDialogTab* const tab = tabs.pageOf(tabs.current());
    if (!tab)
        return;
    const TCyclopediaDialogContext context = tab->captureContext();
    if (!backlog.empty() && backlog.back() == context)
        return;
    backlog.push_back(context);
    if (backlog.size() > LongestWayBack)
        backlog.pop_front();
    emit navigationBacklogChanged();
}

void TCyclopediaDialogController::forgetWayBack()
{
    backlog.clear();
    emit navigationBacklogChanged();
}

void TCyclopediaDialogController::requestBack()
{
    if (backlog.empty())
        return;
    const TCyclopediaDialogContext context = backlog.back();
    backlog.pop_back();
    const DialogTab tab = TabsByContext[context.index()];
    switchTab(tab);
    shared::callGuarded(this, [&] { tabs.pageOf(tab)->restoreContext(context); });
    emit navigationBacklogChanged();
}

}

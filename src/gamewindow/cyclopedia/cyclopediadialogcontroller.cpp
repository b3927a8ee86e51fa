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
#include "shared/guardedcall.h"
#include "shared/numbers.h"
#include "shared/resource.h"

namespace velmo::gamewindow {

using namespace input;
using TController = TCyclopediaDialogController;
using DialogTab = TController::DialogTab;

namespace {

constexpr size_t LongestWayBack = 100;

/// Of a context, in the order of its alternatives.
constexpr DialogTab TabsByContext[] = {DialogTab::ItemInfo, DialogTab::Monsters, DialogTab::BonusEffects,
                                       DialogTab::Map,      DialogTab::Houses,   DialogTab::CharacterInfo};
/// In the order of ECyclopediaPage.
constexpr DialogTab TabsByPage[] = {DialogTab::ItemInfo,     DialogTab::Monsters, DialogTab::CharacterInfo,
                                    DialogTab::BonusEffects, DialogTab::Map,      DialogTab::Houses};

}

TController::TTab TController::makeTab(DialogTab tab, const TCyclopediaServices& services)
{
    switch (tab) {
    case DialogTab::ItemInfo:
        return std::make_unique<TItemInfoDialogController>(services);
    case DialogTab::Monsters:
        return std::make_unique<TMonsterDialogController>(services);
    case DialogTab::BonusEffects:
        return std::make_unique<TMonsterBonusEffectsDialogController>(services);
    case DialogTab::CharacterInfo:
        return std::make_unique<TCharacterInfoDialogController>(services.clientOptions, services.qmlEngine,
                                                                services.dialogParent);
    case DialogTab::Map:
        return std::make_unique<TCyclopediaMapDialogController>(services.mouseMapper, services.qmlEngine,
                                                                services.dialogParent);
    case DialogTab::Houses:
        return std::make_unique<THousesInfoDialogController>(services.qmlEngine, services.dialogParent);
    default:
        return nullptr;
    }
}

TCyclopediaDialogController::TCyclopediaDialogController(const TCyclopediaServices& services)
    : TSessionDialog(services.qmlEngine, services.dialogParent)
{
    for (size_t index = 0; index < tabs.size(); ++index) {
        tabs[index] = makeTab(DialogTab(index), services);
        if (const ICyclopediaDialogTab* const tab = tabs[index].get()) {
            connect(tab, &ICyclopediaDialogTab::publishGameAction, this, &TController::publishGameAction);
            connect(tab, &ICyclopediaDialogTab::itemInfoDialogRequested, this,
                    &TController::onSwitchToItemInfoDialogRequested);
        }
    }
}

TCyclopediaDialogController::~TCyclopediaDialogController()
{
    destroyItems();
}

void TCyclopediaDialogController::onGameSessionChanged()
{
    forgetWayBack();
    for (const TTab& tab : tabs) {
        if (tab)
            tab->setGameSession(gameSession);
    }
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
    for (const TTab& tab : tabs) {
        if (tab)
            tab->setPremiumTimeStorage(storage);
    }
}

ICyclopediaDialogTab* TCyclopediaDialogController::tabAt(DialogTab tab) const
{
    const auto index = size_t(tab);
    return index < tabs.size() ? tabs[index].get() : nullptr;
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
    if (newTab != currentTab)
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
    if (!action)
        return;
    if (action->getType() == EGameActionType::OpenCyclopedia)
        openPage(dynamic_cast<const payload::TCyclopediaPage&>(*action));
    else if (action->getType() == EGameActionType::CloseCyclopedia)
        requestClose();
    for (const TTab& tab : tabs) {
        if (tab)
            tab->handleGameAction(action);
    }
}

void TCyclopediaDialogController::openPage(const payload::TCyclopediaPage& page)
{
    const DialogTab tab = TabsByPage[int(page.page)];
    captureNavigationBacklogContextIfNeedAndShowDialog(tab);
    tabAt(tab)->showEntry(page);
}

// From tab to tab

void TCyclopediaDialogController::switchTab(DialogTab tab)
{
    if (ICyclopediaDialogTab* const left = tabAt(currentTab))
        left->hideDialogTab();
    ICyclopediaDialogTab* const shown = tabAt(tab);
    currentTab = shown ? tab : DialogTab::NoTabInitialState;
    if (shown)
        shown->showDialogTab();
    emit dialogTabChanged();
}

void TCyclopediaDialogController::requestTabSwitch(DialogTab newTab)
{
    if (newTab == currentTab)
        return;
    rememberCurrentTab();
    switchTab(newTab);
}

void TCyclopediaDialogController::onSwitchToItemInfoDialogRequested(quint16 typeId)
{
    requestTabSwitch(DialogTab::ItemInfo);
    if (ICyclopediaDialogTab* const items = tabAt(DialogTab::ItemInfo))
        items->showEntry({.typeId = typeId});
}

void TCyclopediaDialogController::rememberCurrentTab()
{
    const ICyclopediaDialogTab* const tab = tabAt(currentTab);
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
    shared::callGuarded(this, [&] { tabAt(tab)->restoreContext(context); });
    emit navigationBacklogChanged();
}

}

#include "gamewindow/battlelist/battlelistcontrollerstorage.h"

#include "battlelist/battlelistrenderprovider.h"
#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "gamewindow/battlelist/battlelistcontroller.h"
#include "gamewindow/sidebar/sidebarmanager.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/text/textcolors.h"

namespace velmo::gamewindow {

using namespace input;
using config::TSidebarOptions;

namespace {

constexpr TBattleListID AnyNumber = 255;

/// Secondary lists have no button, and so no type of their own.
std::optional<EWidgetType> typeOf(const TBattleListController& list)
{
    if (list.isPrimary())
        return EWidgetType::BattleList;
    if (list.isPartyView())
        return EWidgetType::PartyList;
    return std::nullopt;
}

}

TBattleListControllerStorage::TBattleListControllerStorage(
    std::shared_ptr<TSidebarManager> sidebarManager, std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper,
    std::shared_ptr<const game::TPremiumTimeStorage> premiumTimeStorage, QQuickItem* gameWindowItem,
    QQuickItem* dialogParent)
    : sidebarManager(std::move(sidebarManager))
    , mouseMapper(std::move(mouseMapper))
    , premiumTimeStorage(std::move(premiumTimeStorage))
    , gameWindowItem(gameWindowItem)
    , dialogParent(dialogParent)
{
}

TBattleListControllerStorage::~TBattleListControllerStorage()
{
    // A list under the mouse publishes an action as it goes, which would come back to an owner who is half gone.
    blockSignals(true);
}

void TBattleListControllerStorage::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    sessionConnections.disconnectAll();
    closeAllBattleLists();
    battleListModel.updateDrawCommands({});
    gameSession = std::move(session);
    sidebarOptions = gameSession ? gameSession->getSidebarOptions() : nullptr;
    sessionConnections.follow(gameSession, &game::IGameSession::loginRampUpFinished, this,
                              &TBattleListControllerStorage::onLoginRampUpFinished);
}

void TBattleListControllerStorage::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    if (!gameSession)
        return;

    act(
        action, this,
        [this](const TGameActionToggleWidget& toggle) {
            if (canToggle(toggle.widgetType))
                toggleBattleList(toggle.widgetType, toggle.sidebar);
        },
        [this](const TGameActionOpenSecondaryBattleListInSpecificSidebar& open) {
            if (open.battleListId != TSidebarOptions::PrimaryBattleList)
                openBattleList(open.sidebar, open.battleListId, std::nullopt);
            else if (!findList(EWidgetType::BattleList))
                openBattleList(open.sidebar, AnyNumber, EWidgetType::BattleList);
        },
        [this](const TGameActionMakeBattleListPrimary& choice) { makeBattleListPrimary(choice.battleListId); });
}

void TBattleListControllerStorage::triggerUpdate()
{
    if (!gameSession)
        return;
    battleListModel.updateDrawCommands(gameSession->getBattleListRenderProvider()->getDrawCommands());
    for (const auto& [id, list] : battleLists)
        list->triggerUpdate();
}

std::vector<TSidebarWidgetGroup::TOpenWidget> TBattleListControllerStorage::openWidgets() const
{
    std::vector<TOpenWidget> open;
    for (const auto& [id, list] : battleLists)
        open.push_back({EWidgetType::BattleList, id, list.get()});
    return open;
}

TBattleListController* TBattleListControllerStorage::findList(EWidgetType type) const
{
    for (const auto& [id, list] : battleLists) {
        if (typeOf(*list) == type)
            return list.get();
    }
    return nullptr;
}

// Opening

void TBattleListControllerStorage::toggleBattleList(EWidgetType type, TSidebarID sidebar)
{
    if (TBattleListController* list = findList(type))
        list->onRequestClose();
    else
        openBattleList(sidebar, AnyNumber, type);
}

void TBattleListControllerStorage::openBattleList(TSidebarID sidebar, TBattleListID requestedID,
                                                  std::optional<EWidgetType> type)
{
    if (battleLists.size() == MostLists) {
        emit publishGameAction(makeGameAction<TGameActionSetStatusLine>(
            type == EWidgetType::PartyList ? qtTrId("battlelist_party_can_not_open_more")
                                           : qtTrId("battlelist_can_not_open_more")));
        return;
    }

    const TBattleListID id = chooseNumber(requestedID);
    if (id != requestedID)
        putSpecialRecordAside(id);
    if (type == EWidgetType::BattleList)
        sidebarOptions->setPrimaryBattleList(id);
    else if (type == EWidgetType::PartyList)
        sidebarOptions->setPartyBattleList(id);

    auto list = std::make_unique<TBattleListController>(id, battleListModel, mouseMapper, premiumTimeStorage,
                                                        gameWindowItem, sidebarManager->qmlEngine(), dialogParent);
    list->setGameSession(gameSession);
    if (list->isPrimary() || list->hasPremiumStatus())
        return addList(id, std::move(list), sidebar);

    list->removeThisBattleListOptionsIfNotSpecialBattleList();
    emit publishGameAction(
        makeGameAction<TGameActionSetStatusLine>(qtTrId("battlelist_need_premium"), QColor(shared::PremiumHintColor)));
}

TBattleListID TBattleListControllerStorage::chooseNumber(TBattleListID requestedID) const
{
    TBattleListID id = requestedID < MostLists && !battleLists.contains(requestedID) ? requestedID : 0;
    while (battleLists.contains(id))
        ++id;
    return id;
}

/// A primary or party list that the layout has left out, for a window too narrow, still has its record under its old
/// number. A new list with that number must neither take it over nor destroy it.
void TBattleListControllerStorage::putSpecialRecordAside(TBattleListID id)
{
    const TSidebarOptions::TBattleLists& records = sidebarOptions->getBattleListWidgetOptions();
    if (!records.contains(id))
        return;
    if (records.at(id).isPrimary)
        sidebarOptions->setPrimaryBattleList(TSidebarOptions::PrimaryBattleList);
    else if (records.at(id).isPartyView)
        sidebarOptions->setPartyBattleList(TSidebarOptions::PartyBattleList);
}

void TBattleListControllerStorage::addList(TBattleListID id, std::unique_ptr<TBattleListController> newList,
                                           TSidebarID sidebar)
{
    const QPointer<TBattleListController> list = (battleLists[id] = std::move(newList)).get();
    connect(list, &TBattleListController::publishGameAction, this, &TBattleListControllerStorage::publishGameAction);
    // By the time this arrives, another list may have the number.
    const auto forget = [this, id, list] {
        if (list)
            onBattleListClosed(id);
    };
    connect(list, &TBattleListController::widgetClosed, this, forget, Qt::QueuedConnection);

    if (gameSession->isLoginRampUpFinished())
        list->maximize();
    sidebarManager->addWidget(sidebar, list);
    if (const auto type = typeOf(*list))
        emit widgetVisible(*type);
}

// Closing

void TBattleListControllerStorage::onBattleListClosed(TBattleListID id)
{
    const auto type = typeOf(*battleLists.extract(id).mapped());
    if (type)
        emit widgetHidden(*type);
    emit widgetRemoved();
}

void TBattleListControllerStorage::closeAllBattleLists()
{
    for (const auto& [id, list] : std::exchange(battleLists, {})) {
        if (const auto type = typeOf(*list))
            emit widgetHidden(*type);
    }
}

// The records

void TBattleListControllerStorage::makeBattleListPrimary(TBattleListID id)
{
    if (!battleLists.contains(id) || typeOf(*battleLists.at(id)))
        return;

    TSidebarOptions::TBattleLists records = sidebarOptions->getBattleListWidgetOptions();
    for (auto& [number, record] : records)
        record.isPrimary = number == id;
    sidebarOptions->setAllBattleListWidgetOptions(records);
    emit widgetVisible(EWidgetType::BattleList);
}

void TBattleListControllerStorage::onLoginRampUpFinished()
{
    TSidebarOptions::TBattleLists records = sidebarOptions->getBattleListWidgetOptions();
    std::erase_if(records, [this](const auto& entry) {
        return !battleLists.contains(entry.first) && !entry.second.isPrimary && !entry.second.isPartyView;
    });
    sidebarOptions->setAllBattleListWidgetOptions(records);
}

}

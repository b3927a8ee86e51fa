#include "gamewindow/container/containerstoragecontroller.h"

#include "container/containerstorage.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "gamewindow/container/containercontroller.h"
#include "gamewindow/sidebar/sidebarmanager.h"
#include "input/gameactions.h"
#include "shared/awaitedanswers.h"

namespace velmo::gamewindow {

using container::TContainerID;
using container::TContainerStorage;

TContainerStorageController::TContainerStorageController(
    std::shared_ptr<TSidebarManager> sidebarManager, std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
    std::shared_ptr<config::TClientOptions> clientOptions, QQuickItem* gameWindowItem)
    : sidebarManager(std::move(sidebarManager))
    , mouseMapper(std::move(mouseMapper))
    , clientOptions(std::move(clientOptions))
    , gameWindowItem(gameWindowItem)
{
    displayTimer.setSingleShot(true);
    connect(&displayTimer, &QTimer::timeout, this, &TContainerStorageController::displayNextContainer);
}

TContainerStorageController::~TContainerStorageController() = default;

void TContainerStorageController::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    sessionConnections.disconnectAll();
    widgets.clear();
    displayQueue.clear();
    automaticPlacementEnabled = false;
    lastOpening.reset();
    gameSession = std::move(session);
    if (!gameSession)
        return;

    using T = TContainerStorageController;
    const auto storage = gameSession->getContainerStorage();
    sessionConnections.follow(gameSession, &game::IGameSession::loginRampUpFinished, this, &T::onLoginRampUpFinished);
    sessionConnections.follow(storage, &TContainerStorage::containerUpdated, this, &T::onContainerUpdated);
    sessionConnections.follow(storage, &TContainerStorage::containerRemoved, this, &T::onContainerRemoved);
    sessionConnections.follow(storage->getLeavingObjects(), &container::TLeavingObjects::changed, this, &T::refreshAll);
}

void TContainerStorageController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    if (!action || !gameSession)
        return;

    if (action->getType() == input::EGameActionType::OpenContainerInSpecificSidebar) {
        const auto& open = static_cast<const input::TGameActionOpenContainerInSpecificSidebar&>(*action);
        const TContainerID id = open.containerId;
        // The layout may be older than what is open now.
        if (!widgets.contains(id) && !gameSession->isLoginRampUpFinished())
            createWidget(id);
        if (widgets.contains(id))
            sidebarManager->addWidget(open.sidebar, widgets[id].get());
    } else if (action->getType() == input::EGameActionType::OpenInNewWindow) {
        lastOpening = action;
        placeOfLastOpening = playerPosition();
        endOfLastOpening.setRemainingTime(shared::LongestWaitForEcho);
    } else if (action->getType() == input::EGameActionType::SessiondumpStateRebuilt) {
        dropStaleWidgets();
    }
}

void TContainerStorageController::triggerUpdate()
{
    for (const auto& [id, widget] : widgets)
        widget->triggerUpdate();
}

std::vector<TSidebarWidgetGroup::TOpenWidget> TContainerStorageController::openWidgets() const
{
    std::vector<TOpenWidget> open;
    for (const auto& [id, widget] : widgets)
        open.push_back({EWidgetType::Container, id, widget.get()});
    return open;
}

void TContainerStorageController::beginRestore()
{
    automaticPlacementEnabled = false;
    for (const auto& [id, widget] : widgets)
        sidebarManager->removeWidget(widget.get());
}

TContainerController& TContainerStorageController::createWidget(TContainerID id)
{
    auto widget = std::make_unique<TContainerController>(id, mouseMapper, clientOptions, gameWindowItem,
                                                         sidebarManager->qmlEngine());
    connect(widget.get(), &TContainerController::publishGameAction, this, &TSidebarWidgetGroup::publishGameAction);
    widget->setGameSession(gameSession);
    widgets[id] = std::move(widget);
    refresh(id, true);
    return *widgets[id];
}

void TContainerStorageController::refresh(TContainerID id, bool isNewContainer)
{
    widgets.at(id)->update(
        gameSession->getContainerRenderProvider()->getContainerRenderInformation(id, isNewContainer));
}

void TContainerStorageController::refreshAll()
{
    for (const auto& [id, widget] : widgets)
        refresh(id, false);
}

void TContainerStorageController::onContainerUpdated(TContainerID id, bool isNewContainer)
{
    if (widgets.contains(id))
        refresh(id, isNewContainer);
    else
        createWidget(id);
    if (isNewContainer)
        lastOpening.reset();
    if (isNewContainer && automaticPlacementEnabled)
        enqueueContainerForDisplay(id);
}

void TContainerStorageController::onContainerRemoved(TContainerID id)
{
    if (!widgets.contains(id))
        return;
    const auto widget = std::move(widgets.extract(id).mapped());
    widget->removeThisContainersOptions();
    emit widgetRemoved();
    openAgainIfUnseen(*widget);
}

/// Who uses an open container closes it. If its window was out of sight, he meant to see it. But what closes after a
/// step may have been left behind.
void TContainerStorageController::openAgainIfUnseen(const TContainerController& closed)
{
    const auto opening = std::exchange(lastOpening, nullptr);
    if (opening && !endOfLastOpening.hasExpired() && playerPosition() == placeOfLastOpening && !closed.isInSight())
        emit publishGameAction(opening);
}

worldmap::TWorldMapCoordinate TContainerStorageController::playerPosition() const
{
    const auto player = gameSession->getPlayerCreature().lock();
    return player ? player->getPosition() : worldmap::TWorldMapCoordinate();
}

void TContainerStorageController::onLoginRampUpFinished()
{
    dropStaleWidgets();
    startPlacing();
}

void TContainerStorageController::dropStaleWidgets()
{
    for (const TOpenWidget& open : openWidgets()) {
        if (const auto id = TContainerID(open.instance); !gameSession->getContainerStorage()->getContainer(id))
            onContainerRemoved(id);
    }
}

void TContainerStorageController::startPlacing()
{
    automaticPlacementEnabled = true;
    for (const auto& [id, widget] : widgets)
        enqueueContainerForDisplay(id);
}

void TContainerStorageController::enqueueContainerForDisplay(TContainerID id)
{
    displayQueue.push_back(id);
    displayTimer.start();
}

void TContainerStorageController::displayNextContainer()
{
    if (displayQueue.empty())
        return;
    const auto found = widgets.find(displayQueue.front());
    displayQueue.pop_front();
    if (found != widgets.end() && found->second->parentSidebarId() == shared::NoSidebar)
        sidebarManager->addWidgetToDefaultSidebar(found->second.get());
    if (!displayQueue.empty())
        displayTimer.start();
}

}

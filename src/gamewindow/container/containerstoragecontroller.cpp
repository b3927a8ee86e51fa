#include "gamewindow/container/containerstoragecontroller.h"

#include "container/containerstorage.h"
#include "game/igamesession.h"
#include "gamewindow/container/containercontroller.h"
#include "gamewindow/sidebar/sidebarmanager.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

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
    gameSession = std::move(session);
    if (!gameSession)
        return;

    using T = TContainerStorageController;
    const auto storage = gameSession->getContainerStorage();
    sessionConnections.follow(gameSession, &game::IGameSession::loginRampUpFinished, this, &T::onLoginRampUpFinished);
    sessionConnections.follow(storage, &TContainerStorage::containerUpdated, this, &T::onContainerUpdated);
    sessionConnections.follow(storage, &TContainerStorage::containerRemoved, this, &T::onContainerRemoved);
}

void TContainerStorageController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    using namespace input;
    if (!gameSession)
        return;

    act(
        action, this,
        [this](const TGameActionOpenContainerInSpecificSidebar& open) {
            const TContainerID id = open.containerId;
            sidebarManager->addWidget(open.sidebar, widgets.contains(id) ? widgets[id].get() : &createWidget(id));
        },
        on(EGameActionType::SessiondumpStateRebuilt, &TContainerStorageController::dropStaleWidgets));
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

void TContainerStorageController::onContainerUpdated(TContainerID id, bool isNewContainer)
{
    if (widgets.contains(id))
        refresh(id, isNewContainer);
    else
        createWidget(id);
    if (isNewContainer && automaticPlacementEnabled)
        enqueueContainerForDisplay(id);
}

void TContainerStorageController::onContainerRemoved(TContainerID id)
{
    if (!widgets.contains(id))
        return;
    widgets.extract(id).mapped()->removeThisContainersOptions();
    emit widgetRemoved();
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

#include "gamewindow/inventory/playerinventoryandstatuscontroller.h"

#include "config/sidebaroptions.h"
#include "container/containerstorage.h"
#include "game/blessingsprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "gameactions/containergameactionprovider.h"
#include "gamewindow/container/containerslotqmlinformation.h"
#include "gamewindow/contextmenuentries.h"
#include "input/gameactioncontext.h"
#include "shared/qmlsupport/imageurls.h"

namespace velmo::gamewindow {

using namespace input;
using namespace EGameActionType;
using container::EInventorySlot::StoreInbox;

TPlayerInventoryAndStatusController::TPlayerInventoryAndStatusController(
    std::shared_ptr<config::TClientOptions> clientOptions, std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper)
    : tactics(clientOptions)
    , slotInput(*this, contextmenus::ObjectOutsideWindows, std::move(mouseMapper), clientOptions)
{
    // There is no slot 0, but it keeps the others at their numbers.
    for (int slot = 0; slot <= StoreInbox; ++slot)
        inventorySlotInfos.append(new TContainerSlotQmlInformation(shared::inventorySlotImagePath(slot), this));

    using T = TPlayerInventoryAndStatusController;
    connect(&tactics, &TTacticsController::publishGameAction, this, &T::publishGameAction);
    connect(&slotInput, &TObjectSlotInput::publishGameAction, this, &T::publishGameAction);
}

TPlayerInventoryAndStatusController::~TPlayerInventoryAndStatusController()
{
    // The document reads the members.
    TPlayerInventoryAndStatusController::releasePanelQuickItem();
}

void TPlayerInventoryAndStatusController::setPanelQuickItem(QQuickItem* item)
{
    TSidebarPanelControllerBase::setPanelQuickItem(item);
    slotInput.listenTo(item);
}

void TPlayerInventoryAndStatusController::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    sessionConnections.disconnectAll();
    gameSession = std::move(session);
    status.setGameSession(gameSession);
    tactics.setGameSession(gameSession);
    if (gameSession) {
        using T = TPlayerInventoryAndStatusController;
        sessionConnections.follow(gameSession->getContainerStorage()->getInventoryContainer(),
                                  &container::TInventoryContainer::inventoryChanged, this, &T::onInventoryChanged);
        sessionConnections.follow(gameSession->getSidebarOptions(),
                                  &config::TSidebarOptions::sidebarPanelsOptionsChanged, this,
                                  &T::inventoryMinimizedChanged);
        emit inventoryMinimizedChanged();
    }
    onInventoryChanged();
}

void TPlayerInventoryAndStatusController::onInventoryChanged()
{
    if (gameSession) {
        for (const auto& [slot, data] : gameSession->getContainerRenderProvider()->buildInventorySlotInformation())
            static_cast<TContainerSlotQmlInformation*>(inventorySlotInfos[slot])->setSlotData(data);
    }
    slotInput.onObjectsChanged();
}

bool TPlayerInventoryAndStatusController::inventoryMinimized() const
{
    return gameSession && gameSession->getSidebarOptions()->sidebarPanelsOptions().inventoryMinimized;
}

void TPlayerInventoryAndStatusController::setInventoryMinimized(bool minimized)
{
    if (!gameSession)
        return;
    const auto options = gameSession->getSidebarOptions();
    config::TSidebarPanelsOptions panels = options->sidebarPanelsOptions();
    panels.inventoryMinimized = minimized;
    options->setSidebarPanelsOptions(panels);
}

container::TObjectPointer TPlayerInventoryAndStatusController::objectIn(int slot) const
{
    return gameSession ? gameSession->getContainerStorage()->getInventoryContainer()->getObject(slot) : nullptr;
}

TGameActionList TPlayerInventoryAndStatusController::actionsFor(int slot) const
{
    return gameSession ? gameSession->getContainerGameActionProvider()->getGameActionsForInventorySlot(slot)
                       : TGameActionList();
}

std::shared_ptr<IGameActionContext> TPlayerInventoryAndStatusController::dropTargetFor(int slot) const
{
    return gameSession ? std::make_shared<TLocationInventoryGameActionContext>(slot) : nullptr;
}

void TPlayerInventoryAndStatusController::onStopButtonClicked()
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(StopPlayer));
}

void TPlayerInventoryAndStatusController::onBlessingsButtonClicked()
{
    if (const auto handler = gameSession ? gameSession->getBlessingsProtocolMessageHandler() : nullptr)
        handler->sendBlessingsDialogRequest();
}

void TPlayerInventoryAndStatusController::onStoreInboxButtonClicked()
{
    if (const auto open = findGameActionOfType(actionsFor(StoreInbox), OpenInNewWindow))
        emit publishGameAction(open);
}

}

#include "gamewindow/container/containercontroller.h"

#include "config/sidebaroptions.h"
#include "container/containerprotocolmessagehandler.h"
#include "container/containerstorage.h"
#include "game/igamesession.h"
#include "gameactions/containergameactionprovider.h"
#include "gamewindow/contextmenuentries.h"
#include "input/gameactioncontext.h"

namespace velmo::gamewindow {

using namespace input;

namespace {

/// What the document reports for a drop on no slot.
constexpr int BesideTheSlots = -1;

}

TContainerController::TContainerController(container::TContainerID id,
                                           std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper,
                                           std::shared_ptr<config::TClientOptions> clientOptions,
                                           QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TSidebarWidgetControllerBase(gameWindowItem, engine)
    , containerId(id)
    , slotModel(clientOptions, 0)
    , slotInput(*this, contextmenus::Object, std::move(mouseMapper), clientOptions)
{
    connect(&slotInput, &TObjectSlotInput::publishGameAction, this, &TContainerController::publishGameAction);
    createWidgetItem("qrc:/qml/container.qml");
    slotInput.listenTo(widgetQuickItem());
}

TContainerController::~TContainerController()
{
    destroyWidgetItem();
}

void TContainerController::update(const container::TContainerRenderInformation& information)
{
    const bool isFirstContent = shown.numberOfSlots == 0 && information.numberOfSlots != 0;
    shown = information;
    icon.setSlotData({.object = shown.icon});
    emit containerPropertyChanged();
    if (isFirstContent)
        takeFirstHeight();

    slotModel.setEntries(shown.objects);
    slotModel.setMinimumRowCount(int(shown.numberOfSlots));
    slotInput.setAcceptsDrops(shown.isUpdatable);
    slotInput.onObjectsChanged();

    if (shown.resetScroll) {
        callDocument("resetScrollView");
        // The close button may have hidden the window before another container came into it.
        show();
    }
}

void TContainerController::takeFirstHeight()
{
    callDocument("fitToContent");
    if (sidebarOptions)
        onWidgetOptionsChanged();
    saveWidgetOptions();
}

void TContainerController::callDocument(const char* function) const
{
    if (widgetQuickItem())
        QMetaObject::invokeMethod(widgetQuickItem(), function);
}

void TContainerController::onGameSessionChanged()
{
    slotModel.setDataSources(gameSession ? gameSession->getItemPriceStorage() : nullptr);
    follow(sidebarOptions, &config::TSidebarOptions::optionsForAllContainersChanged, this,
           &TContainerController::onWidgetOptionsChanged);
}

void TContainerController::onWidgetOptionsChanged()
{
    const auto& all = sidebarOptions->getOptionsForAllContainers();
    // The signal also comes for the other containers.
    if (const auto own = all.find(containerId); own != all.end() && own->second != sizeOptions())
        applySizeOptions(own->second);
}

void TContainerController::saveWidgetOptions()
{
    if (!sidebarOptions)
        return;
    auto all = sidebarOptions->getOptionsForAllContainers();
    all[containerId] = sizeOptions();
    sidebarOptions->setOptionsForAllContainers(all);
}

void TContainerController::removeThisContainersOptions()
{
    if (!sidebarOptions)
        return;
    auto all = sidebarOptions->getOptionsForAllContainers();
    all.erase(containerId);
    sidebarOptions->setOptionsForAllContainers(all);
}

container::TObjectPointer TContainerController::objectIn(int slot) const
{
    const auto container = gameSession ? gameSession->getContainerStorage()->getContainer(containerId) : nullptr;
    return container ? container->getObjectAt(quint32(slot)) : nullptr;
}

TGameActionList TContainerController::actionsFor(int slot) const
{
    if (!gameSession)
        return {};
    return gameSession->getContainerGameActionProvider()->getGameActionsForContainerSlot(containerId, quint32(slot));
}

std::shared_ptr<IGameActionContext> TContainerController::dropTargetFor(int slot) const
{
    if (!gameSession)
        return nullptr;
    const int index = slot == BesideTheSlots
                          ? content::TContainerSlot::NoSlot
                          : int(gameSession->getContainerStorage()->toSlotIndex(containerId, quint32(slot)));
    return std::make_shared<TLocationContainerWithSlotGameActionContext>(containerId, index);
}

void TContainerController::askServer(void (THandler::*request)(container::TContainerID)) const
{
    if (gameSession)
        (*gameSession->getContainerProtocolMessageHandler().*request)(containerId);
}

void TContainerController::onRequestClose()
{
    removeThisContainersOptions();
    askServer(&THandler::requestCloseContainer);
    hide();
    emit widgetClosed();
}

void TContainerController::onLevelUpClicked()
{
    askServer(&THandler::requestUpContainer);
}

void TContainerController::onNextPageClicked()
{
    askServer(&THandler::requestNextPageForContainer);
}

void TContainerController::onPreviousPageClicked()
{
    askServer(&THandler::requestPreviousPageForContainer);
}

void TContainerController::onSearchButtonClicked()
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::OpenDepotSearch));
}

}

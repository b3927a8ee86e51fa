#include "gamewindow/container/containercontroller.h"

#include "config/sidebaroptions.h"
#include "container/containerprotocolmessagehandler.h"
#include "container/containerstorage.h"
#include "container/seenobjects.h"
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
    if (isFirstContent) {
        takeFirstHeight();
    } else if (shown.resetScroll && shown.levelUpButtonVisible) {
        // Who goes back to the outermost container finds it as high as he left it.
        callDocument("growToContent");
        saveWidgetOptions();
    }

    slotModel.setEntries(shown.objects);
    slotModel.setMinimumRowCount(int(shown.numberOfSlots));
    slotInput.setAcceptsDrops(shown.isUpdatable);
    slotInput.onObjectsChanged();

    if (shown.resetScroll) {
        callDocument("resetScrollView");
        // The server may answer a wish to close with another container.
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

quint32 TContainerController::rowOf(int slot) const
{
    return gameSession ? gameSession->getContainerStorage()->toSlotIndex(containerId, quint32(slot)) : 0;
}

container::TObjectPointer TContainerController::objectIn(int slot) const
{
    const quint32 row = rowOf(slot);
    return row < shown.objects.size() ? shown.objects[row] : nullptr;
}

int TContainerController::slotOfServer(int slot) const
{
    const auto container = gameSession->getContainerStorage()->getContainer(containerId);
    const container::TObjectPointer object = objectIn(slot);
    const quint32 row = rowOf(slot);
    if (!container || container->getObjectAt(row) == object)
        return int(row);
    // A free slot may still hold something there.
    const auto place = object ? container::findPlaceOf(object, container->getObjects(), row) : std::nullopt;
    return int(place.value_or(content::TContainerSlot::NoSlot));
}

TGameActionList TContainerController::actionsFor(int slot) const
{
    if (!gameSession || !objectIn(slot))
        return {};
    return gameSession->getContainerGameActionProvider()->getGameActionsForContainerSlot(containerId,
                                                                                         quint32(slotOfServer(slot)));
}

std::shared_ptr<IGameActionContext> TContainerController::dropTargetFor(int slot) const
{
    // What is dropped into a window that is about to show another container would land in that one.
    if (!gameSession || !gameSession->getContainerStorage()->takesObjects(containerId))
        return nullptr;
    return std::make_shared<TLocationContainerWithSlotGameActionContext>(
        containerId, slot == BesideTheSlots ? content::TContainerSlot::NoSlot : slotOfServer(slot));
}

std::optional<int> TContainerController::findSlotOf(const container::TObjectPointer& object, int lastSlot) const
{
    // Another container may hold the like.
    return shown.resetScroll ? std::nullopt : container::findPlaceOf(object, shown.objects, rowOf(lastSlot));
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

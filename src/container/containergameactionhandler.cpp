#include "container/containergameactionhandler.h"

#include "appearances/appearancesmanager.h"
#include "config/clientoptions.h"
#include "container/containerstorage.h"
#include "input/gameactioncontext.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/clientcontainers.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmap.h"

namespace velmo::container {

using namespace input;
using namespace protobuf::protocol;

namespace {

bool isSlot(const IGameActionContext& location)
{
    const int type = location.getLocationType();
    return type == IGameActionContext::Inventory || type == IGameActionContext::ContainerWithSlot;
}

bool canStowFrom(const IGameActionContext& location)
{
    const int type = location.getLocationType();
    return isSlot(location) || type == IGameActionContext::DepotSearchDepotItem ||
           type == IGameActionContext::DepotSearchInboxItem;
}

}

TContainerGameActionHandler::TContainerGameActionHandler(
    std::shared_ptr<config::TClientOptions> clientOptions, std::shared_ptr<TContainerStorage> containerStorage,
    std::shared_ptr<TObjectAppearanceInstanceInfoStorage> objectInfos,
    std::shared_ptr<const appearances::TAppearancesManager> appearancesManager)
    : clientOptions(std::move(clientOptions))
    , containerStorage(std::move(containerStorage))
    , objectInfos(std::move(objectInfos))
    , appearancesManager(std::move(appearancesManager))
{
}

void TContainerGameActionHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TContainerGameActionHandler;
    send(this, queue, &T::sendMoveObject, &T::sendEquipObject, &T::sendStashAction, &T::sendOpenDepotSearch,
         &T::sendCloseDepotSearch, &T::sendDepotSearchType, &T::sendOpenParentContainer, &T::sendDepotSearchRetrieve);
}

void TContainerGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    using T = TContainerGameActionHandler;
    // clang-format off
    act(action, this
        , &T::handleTryToEquip
        , &T::handleOpenParentContainer
        , on(EGameActionType::OpenDepotSearch, [this] { emit sendOpenDepotSearch({}); })
        , on(EGameActionType::DepotSearchClosed, [this] { emit sendCloseDepotSearch({}); })
        , &T::handleRequestSearchTypeInDepot
        , &T::handleMoveObject
        , &T::handleAddGUITutorialMarker
        , on(EGameActionType::RemoveAllTutorialMarkers, [this] { containerStorage->removeAllTutorialMarkers(); })
        , &T::handleStashStowType
        , &T::handleStashStowContainerContent
        , &T::handleStashStowStack
        , &T::handleStashRetrieve
        , &T::handleDepotSearchRetrieve
    );
    // clang-format on
}

void TContainerGameActionHandler::handleMoveObject(const std::shared_ptr<TGameActionMoveObject>& move)
{
    const auto& target = move->targetLocationContext;
    if (!target || !isSlot(*target))
        return;
    if (!move->confirmed && asksBeforeStowing() && emptiesContainerIntoStash(*move)) {
        emit publishGameAction(makeGameAction<TGameActionShowConfirmMoveObjectToStashDialog>(move));
        return;
    }
    if (move->locationContext->equals(*target))
        return;

    GameclientMessageMoveObject message;
    contextHelper.fillObjectPosition(*move->locationContext, message.mutable_source());
    contextHelper.fillObjectIdentifier(*move->objectContext, message.mutable_object());
    contextHelper.fillObjectPosition(*target, message.mutable_destination());
    message.set_count(move->count);
    emit sendMoveObject(message);
}

bool TContainerGameActionHandler::asksBeforeStowing() const
{
    return clientOptions->getBoolOption(config::StashAskBeforeStowContainerContent);
}

bool TContainerGameActionHandler::emptiesContainerIntoStash(const TGameActionMoveObject& move) const
{
    const auto* place = dynamic_cast<const content::TContainerSlot*>(move.targetLocationContext.get());
    const auto* moved = dynamic_cast<const TObjectApperanceTypeGameActionContext*>(move.objectContext.get());
    if (!place || !moved || place->slot == place->ParentContainer || place->slot == place->NoSlot)
        return false;

    const auto container = containerStorage->getContainer(place->containerId);
    const TObjectPointer target = container ? container->getObjectAt(quint32(place->slot)) : nullptr;
    const auto* movedType = appearancesManager->findObjectType(moved->getTypeId());
    return target && target->getAppearanceType().id == appearances::specialMeaningAppearanceIds.supplyStash &&
           movedType && movedType->container;
}

void TContainerGameActionHandler::handleTryToEquip(const TGameActionTryToEquip& action)
{
    TObjectKey key{action.typeId};
    if (action.liquidType)
        key = {action.typeId, TObjectKey::EKind::Liquid, appearances::ELiquidType(*action.liquidType)};
    if (action.equipSmartMode)
        key = chooseStateToEquip(key);
    if (objectInfos->getInventoryCount(key) == 0)
        return;

    GameclientMessageEquipObject message;
    message.mutable_object()->set_type_id(key.typeId);
    message.mutable_object()->set_data(quint8(key.liquidType));
    emit sendEquipObject(message);
}

TObjectKey TContainerGameActionHandler::chooseStateToEquip(const TObjectKey& key) const
{
    const auto* type = appearancesManager->findObjectType(key.typeId);
    const auto* otherType =
        type && type->expireCounterpartId ? appearancesManager->findObjectType(*type->expireCounterpartId) : nullptr;
    const auto inventory = containerStorage->getInventoryContainer();
    if (!otherType || inventory->containsObjectOfType(*type))
        return key;

    const bool takesOther = inventory->containsObjectOfType(*otherType) || objectInfos->getInventoryCount(key) == 0;
    return takesOther ? makeObjectKey(*otherType, quint8(key.liquidType)) : key;
}

void TContainerGameActionHandler::handleAddGUITutorialMarker(const TGameActionAddGUITutorialMarker& action)
{
    const IGameActionContext* location = action.locationContext.get();
    if (const auto* worn = dynamic_cast<const content::TInventorySlot*>(location))
        containerStorage->setInventoryTutorialMarker(action.markerId, worn->inventorySlot);
    else if (const auto* place = dynamic_cast<const content::TContainerSlot*>(location))
        containerStorage->setContainerTutorialMarker(action.markerId, place->containerId, quint32(place->slot));
}

void TContainerGameActionHandler::handleStashStowType(const TGameActionStashStowType& action)
{
    stow(EStashAction::StowType, *action.locationContext, *action.objectContext);
}

void TContainerGameActionHandler::handleStashStowStack(const TGameActionStashStowStack& action)
{
    stow(EStashAction::StowStack, *action.locationContext, *action.objectContext, action.count);
}

void TContainerGameActionHandler::handleStashStowContainerContent(
    const std::shared_ptr<TGameActionStashStowContainerContent>& action)
{
    if (!action->confirmed && asksBeforeStowing() && canStowFrom(*action->locationContext))
        emit publishGameAction(makeGameAction<TGameActionShowConfirmMoveObjectToStashDialog>(action));
    else
        stow(EStashAction::StowContainerContent, *action->locationContext, *action->objectContext);
}

void TContainerGameActionHandler::stow(EStashAction kind, const IGameActionContext& location,
                                       const IGameActionContext& object, std::optional<quint8> count)
{
    if (!canStowFrom(location))
        return;

    GameclientMessageStashAction message;
    message.set_action(int(kind));
    contextHelper.fillObjectPosition(location, message.mutable_position());
    contextHelper.fillObjectIdentifier(object, message.mutable_object());
    if (count)
        message.set_count(*count);
    emit sendStashAction(message);
}

void TContainerGameActionHandler::handleStashRetrieve(const TGameActionStashRetrieve& action)
{
    if (action.source != action.FromStashDialog && action.source != action.FromDepotSearch) {
        throw std::runtime_error(
            QStringLiteral("EStashRetrieveSource %1 couldn't be converted").arg(action.source).toStdString());
    }

    GameclientMessageStashAction message;
    message.set_action(int(EStashAction::Retrieve));
    message.mutable_object()->set_type_id(action.typeId);
    message.set_count(action.count);
    message.set_target(action.source);
    emit sendStashAction(message);
}

void TContainerGameActionHandler::handleRequestSearchTypeInDepot(const TGameActionRequestSearchTypeInDepot& action)
{
    GameclientMessageDepotSearchType message;
    message.set_type_id(action.typeId);
    emit sendDepotSearchType(message);
}

void TContainerGameActionHandler::handleOpenParentContainer(const TGameActionOpenParentContainer& action)
{
    GameclientMessageOpenParentContainer message;
    contextHelper.fillObjectPosition(*action.locationContext, message.mutable_position());
    emit sendOpenParentContainer(message);
}

void TContainerGameActionHandler::handleDepotSearchRetrieve(const TGameActionDepotSearchRetrieve& action)
{
    GameclientMessageDepotSearchRetrieve message;
    message.mutable_object()->set_type_id(action.typeId);
    message.set_source(protocol::TEnumTranslationMap(action.FromDepot, action.FromInbox).toProtocol(action.source));
    emit sendDepotSearchRetrieve(message);
}

}

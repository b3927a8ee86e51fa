#include "container/containerprotocolmessagehandler.h"

#include "appearances/appearanceinstancefactory.h"
#include "container/containerstorage.h"
#include "container/depotsearchdetailliststorage.h"
#include "network/messageconnections.h"
#include "protocol/enumconversions.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/clientcontainers.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/servercontainers.pb.h"

namespace velmo::container {

using namespace protobuf::protocol;

namespace {

constexpr int StashMessageDialog = 30;

TObjectCounts countsOf(const google::protobuf::RepeatedPtrField<InventoryTypeInfo>& entries)
{
    TObjectCounts counts;
    for (const InventoryTypeInfo& entry : entries)
        counts[quint16(entry.type_id())] = entry.count();
    return counts;
}

}

TContainerProtocolMessageHandler::TContainerProtocolMessageHandler(
    std::shared_ptr<TContainerStorage> containerStorage, std::shared_ptr<TStashStorage> stashStorage,
    std::shared_ptr<TObjectCountStorage> depotSearchResult,
    std::shared_ptr<TDepotSearchDetailListStorage> depotSearchDetailList,
    std::shared_ptr<TObjectAppearanceInstanceInfoStorage> objectInfos,
    std::shared_ptr<appearances::TAppearanceInstanceFactory> factory, std::shared_ptr<shared::IClockService> clock)
    : containerStorage(std::move(containerStorage))
    , stashStorage(std::move(stashStorage))
    , depotSearchResult(std::move(depotSearchResult))
    , depotSearchDetailList(std::move(depotSearchDetailList))
    , objectInfos(std::move(objectInfos))
    , factory(std::move(factory))
    , clock(std::move(clock))
{
}

void TContainerProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TContainerProtocolMessageHandler;
    receive(queue, this, &T::handleSetInventoryMessage, &T::handleDeleteInventoryMessage,
            &T::handlePlayerInventoryMessage, &T::handleObjectInfoMessage, &T::handleContainerMessage,
            &T::handleCloseContainerMessage, &T::handleChangeInContainerMessage, &T::handleDeleteInContainerMessage,
            &T::handleCreateInContainerMessage, &T::handleStashMessage, &T::handleShowMessageDialogMessage,
            &T::handleSpecialContainersAvailableMessage, &T::handleDepotSearchResultMessage,
            &T::handleDepotSearchDetailListMessage, &T::handleCloseDepotSearchMessage);
}

void TContainerProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TContainerProtocolMessageHandler;
    send(this, queue, &T::sendCloseContainerMessage, &T::sendUpContainerMessage, &T::sendSeekInContainerMessage,
         &T::sendGetObjectInfoMessage);
}

TObjectPointer TContainerProtocolMessageHandler::createObject(const AppearanceInstance& object,
                                                              qint64 animationStart) const
{
    return factory->createFromProtocolObject(object, {0, 0, 0}, animationStart);
}

template <typename Message>
TObjectPointer TContainerProtocolMessageHandler::objectOf(const Message& message, qint64 animationStart) const
{
    return message.has_object() ? createObject(message.object(), animationStart) : nullptr;
}

template <typename List>
TObjects TContainerProtocolMessageHandler::createObjects(const List& list) const
{
    TObjects objects;
    for (const AppearanceInstance& object : list)
        objects.push_back(createObject(object));
    return objects;
}

TObjectKey TContainerProtocolMessageHandler::keyOf(const ObjectIdentifier& identifier) const
{
    const auto typeId = quint16(identifier.type_id());
    TObjectKey key = makeObjectKey(factory->getAppearanceType(appearances::EAppearanceCategory::Objects, typeId),
                                   quint8(identifier.data()));
    // The stand-in for an unknown type has no id.
    key.typeId = typeId;
    return key;
}

void TContainerProtocolMessageHandler::handleSetInventoryMessage(const GameserverMessageSetInventory& message)
{
    const int slot = protocol::convertProtobufInventoryType(message.inventory_slot());
    containerStorage->getInventoryContainer()->setObject(slot, objectOf(message, clock->nowMilliseconds()));
}

void TContainerProtocolMessageHandler::handleDeleteInventoryMessage(const GameserverMessageDeleteInventory& message)
{
    const int slot = protocol::convertProtobufInventoryType(message.inventory_slot());
    containerStorage->getInventoryContainer()->setObject(slot, nullptr);
}

void TContainerProtocolMessageHandler::handlePlayerInventoryMessage(const GameserverMessagePlayerInventory& message)
{
    objectInfos->resetInventoryCounts();
    for (const InventoryItemInfo& item : message.items())
        objectInfos->setInventoryCount(keyOf(item.identifier()), quint16(item.count()));
}

void TContainerProtocolMessageHandler::handleObjectInfoMessage(const GameserverMessageObjectInfo& message)
{
    for (const ObjectInfo& info : message.infos())
        objectInfos->setName(keyOf(info.identifier()), QString::fromStdString(info.name()));
}

void TContainerProtocolMessageHandler::handleContainerMessage(const GameserverMessageContainer& message)
{
    auto container = std::make_shared<TContainer>(TContainerDescription{
        .id = TContainerID(message.container_id()),
        .object = createObject(message.container_object(), clock->nowMilliseconds()),
        .name = QString::fromStdString(message.name()),
        .capacity = message.capacity(),
        .hasParent = message.has_parent(),
        .showsSearchButton = message.option_1(),
        .isUpdatable = message.option_2(),
        .isPaginated = message.option_3(),
        .totalObjectCount = message.total_objects(),
        .firstIndex = message.first_index(),
    });
    for (const AppearanceInstance& object : message.objects())
        container->appendObject(createObject(object));
    containerStorage->setContainer(std::move(container));
}

void TContainerProtocolMessageHandler::handleCloseContainerMessage(const GameserverMessageCloseContainer& message)
{
    containerStorage->removeContainer(TContainerID(message.container_id()));
}

void TContainerProtocolMessageHandler::handleChangeInContainerMessage(const GameserverMessageChangeInContainer& message)
{
    containerStorage->setObjectInContainer(TContainerID(message.container_id()), message.slot(), objectOf(message));
}

void TContainerProtocolMessageHandler::handleDeleteInContainerMessage(const GameserverMessageDeleteInContainer& message)
{
    containerStorage->deleteObjectFromContainer(TContainerID(message.container_id()), message.slot(),
                                                objectOf(message));
}

void TContainerProtocolMessageHandler::handleCreateInContainerMessage(const GameserverMessageCreateInContainer& message)
{
    containerStorage->insertObjectIntoContainer(TContainerID(message.container_id()), message.slot(),
                                                objectOf(message));
}

void TContainerProtocolMessageHandler::handleStashMessage(const GameserverMessageStash& message)
{
    stashStorage->setObjectCounts(countsOf(message.entries()));
    stashStorage->setRemainingDepotStashSlots(qint16(message.remaining_slots()));
    emit requestShowOrRefreshStashDialog();
}

void TContainerProtocolMessageHandler::handleShowMessageDialogMessage(const GameserverMessageShowMessageDialog& message)
{
    if (message.message_type() == StashMessageDialog)
        emit requestShowStashMessageDialog(QString::fromStdString(message.text()));
}

void TContainerProtocolMessageHandler::handleSpecialContainersAvailableMessage(
    const GameserverMessageSpecialContainersAvailable& message)
{
    const bool isStashAvailable = message.first_available();
    if (!isStashAvailable) {
        stashStorage->clearObjectCounts();
        emit requestCloseStashDialog();
    }
    containerStorage->setSupplyStashAvailable(isStashAvailable);
    containerStorage->setMarketAvailable(message.second_available());
}

void TContainerProtocolMessageHandler::handleDepotSearchResultMessage(const GameserverMessageDepotSearchResult& message)
{
    depotSearchResult->setObjectCounts(countsOf(message.entries()));
    depotSearchDetailList->clearDetailList();
    emit requestOpenDepotSearchWidget();
}

void TContainerProtocolMessageHandler::handleDepotSearchDetailListMessage(
    const GameserverMessageDepotSearchDetailList& message)
{
    depotSearchDetailList->setDetailList(quint16(message.type_id()), createObjects(message.depot_objects()),
                                         message.depot_count(), createObjects(message.inbox_objects()),
                                         message.inbox_count(), countsOf(message.type_counts()));
    emit requestOpenDepotSearchWidget();
}

void TContainerProtocolMessageHandler::handleCloseDepotSearchMessage(const GameserverMessageCloseDepotSearch&)
{
    emit requestCloseDepotSearchWidget();
}

void TContainerProtocolMessageHandler::requestCloseContainer(TContainerID id)
{
    GameclientMessageCloseContainer message;
    message.set_container_id(id);
    emit sendCloseContainerMessage(message);
}

void TContainerProtocolMessageHandler::requestUpContainer(TContainerID id)
{
    GameclientMessageUpContainer message;
    message.set_container_id(id);
    emit sendUpContainerMessage(message);
}

void TContainerProtocolMessageHandler::requestNextPageForContainer(TContainerID id)
{
    seek(id, containerStorage->getNextPageFirstIndex(id));
}

void TContainerProtocolMessageHandler::requestPreviousPageForContainer(TContainerID id)
{
    seek(id, containerStorage->getPreviousPageFirstIndex(id));
}

void TContainerProtocolMessageHandler::seek(TContainerID id, quint32 firstIndex)
{
    GameclientMessageSeekInContainer message;
    message.set_container_id(id);
    message.set_index(firstIndex);
    emit sendSeekInContainerMessage(message);
}

void TContainerProtocolMessageHandler::requestGetObjectsInfo(const TObjectKeys& keys)
{
    GameclientMessageGetObjectInfo message;
    for (const TObjectKey& key : keys) {
        ObjectIdentifier* identifier = message.add_objects();
        identifier->set_type_id(key.typeId);
        identifier->set_data(quint8(key.liquidType));
    }
    emit sendGetObjectInfoMessage(message);
}

}

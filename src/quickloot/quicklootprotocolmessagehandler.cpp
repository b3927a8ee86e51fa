#include "quickloot/quicklootprotocolmessagehandler.h"

#include "config/characterconfigurationmanager.h"
#include "input/gameactioncontext.h"
#include "network/messageconnections.h"
#include "protocol/enumconversions.h"
#include "protocol/gameactioncontexthelper.h"
#include "quickloot/quicklootstorage.h"
#include "velmoprotobuf/protocol/clientcontainers.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/servercontainers.pb.h"

namespace velmo::quickloot {

using appearances::EObjectCategory;
using config::TCharacterConfigurationManager;
using input::IGameActionContext;
using namespace protobuf::protocol;

namespace {

enum ELootContainerAction { Assign, Clear, Open, SetFallback };

GameclientMessageLootContainer lootContainerMessage(ELootContainerAction action, EObjectCategory category)
{
    GameclientMessageLootContainer message;
    message.set_action(action);
    message.set_category(protocol::convertProtobufObjectCategory(int(category)));
    return message;
}

void nameObject(auto& message, const IGameActionContext& location, const IGameActionContext& object)
{
    const protocol::TGameActionContextHelper helper;
    helper.fillObjectPosition(location, message.mutable_position());
    helper.fillObjectIdentifier(object, message.mutable_object());
}

}

TQuickLootProtocolMessageHandler::TQuickLootProtocolMessageHandler(
    std::shared_ptr<TQuickLootStorage> storage, std::shared_ptr<const TQuickLootBlackWhitelistStorage> list,
    std::shared_ptr<const TCharacterConfigurationManager> manager)
    : storage(std::move(storage)), lootList(std::move(list)), configurationManager(std::move(manager))
{
    connect(configurationManager.get(), &TCharacterConfigurationManager::configurationLoadedForCharacter, this,
            &TQuickLootProtocolMessageHandler::onQuickLootBlackWhitelistConfigurationChanged);
    connect(lootList.get(), &TQuickLootBlackWhitelistStorage::configurationChangedFromUserInput, this,
            &TQuickLootProtocolMessageHandler::onQuickLootBlackWhitelistConfigurationChanged);
}

void TQuickLootProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TQuickLootProtocolMessageHandler::handleUpdateLootContainersMessage);
}

void TQuickLootProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using THandler = TQuickLootProtocolMessageHandler;
    send(this, queue, &THandler::sendQuickLoot, &THandler::sendLootContainer, &THandler::sendQuickLootBlackWhitelist);
}

void TQuickLootProtocolMessageHandler::requestQuickLoot(const IGameActionContext& location,
                                                        const IGameActionContext& object, bool allCorpsesOnField)
{
    GameclientMessageQuickLoot message;
    nameObject(message, location, object);
    message.set_option(allCorpsesOnField && input::coordinateOf(location));
    emit sendQuickLoot(message);
}

void TQuickLootProtocolMessageHandler::requestSelectLootContainer(EObjectCategory category,
                                                                  const IGameActionContext& location,
                                                                  const IGameActionContext& object)
{
    auto message = lootContainerMessage(Assign, category);
    nameObject(message, location, object);
    emit sendLootContainer(message);
}

void TQuickLootProtocolMessageHandler::requestClearLootContainer(EObjectCategory category)
{
    emit sendLootContainer(lootContainerMessage(Clear, category));
}

void TQuickLootProtocolMessageHandler::requestOpenLootContainer(EObjectCategory category)
{
    emit sendLootContainer(lootContainerMessage(Open, category));
}

void TQuickLootProtocolMessageHandler::requestSetLootContainerFallback(bool useMainBackpack)
{
    GameclientMessageLootContainer message;
    message.set_action(SetFallback);
    message.set_flag(useMainBackpack);
    emit sendLootContainer(message);
}

void TQuickLootProtocolMessageHandler::requestSetQuickLootBlackWhitelist(
    TQuickLootBlackWhitelistStorage::EListType listType, const TQuickLootBlackWhitelistStorage::TObjectTypes& typeIds)
{
    GameclientMessageQuickLootBlackWhitelist message;
    message.set_list_kind(protocol::QuickLootListKinds.toProtocol(int(listType)));
    for (const quint16 typeId : typeIds)
        message.add_type_ids(typeId);
    emit sendQuickLootBlackWhitelist(message);
}

void TQuickLootProtocolMessageHandler::handleUpdateLootContainersMessage(
    const GameserverMessageUpdateLootContainers& message)
{
    TQuickLootStorage::TLootContainers containers;
    for (const LootContainerInfo& info : message.loot_containers()) {
        const auto category = EObjectCategory(protocol::convertProtobufObjectCategory(info.category()));
        containers[category] = quint16(info.container_type_id());
    }
    storage->setLootContainers(containers);
    storage->setUseMainBackpackAsFallback(message.use_main_backpack_as_fallback());
}

void TQuickLootProtocolMessageHandler::onQuickLootBlackWhitelistConfigurationChanged()
{
    if (configurationManager->isConfigurationLoaded())
        requestSetQuickLootBlackWhitelist(lootList->getListType(), lootList->getActiveList());
}

}

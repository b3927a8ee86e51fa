#pragma once

#include "appearances/objectcategory.h"
#include "network/messagequeuefwd.h"
#include "quickloot/quicklootblackwhiteliststorage.h"

#include <memory>

namespace velmo::config {
class TCharacterConfigurationManager;
}
namespace velmo::input {
class IGameActionContext;
}

namespace velmo::quickloot {

class TQuickLootStorage;

/// The messages of quick loot, in both directions. The server keeps the loot containers, the client the two loot lists:
/// the active one is sent whole once the character's files are read, and again after every change.
class TQuickLootProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TQuickLootProtocolMessageHandler(
        std::shared_ptr<TQuickLootStorage> storage, std::shared_ptr<const TQuickLootBlackWhitelistStorage> lootList,
        std::shared_ptr<const config::TCharacterConfigurationManager> configurationManager);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    /// Other corpses are looted along only on a field of the map.
    void requestQuickLoot(const input::IGameActionContext& location, const input::IGameActionContext& object,
                          bool allCorpsesOnField);
    // These three throw std::runtime_error for a category that the server doesn't know.
    void requestSelectLootContainer(appearances::EObjectCategory category, const input::IGameActionContext& location,
                                    const input::IGameActionContext& object);
    void requestClearLootContainer(appearances::EObjectCategory category);
    void requestOpenLootContainer(appearances::EObjectCategory category);
    void requestSetLootContainerFallback(bool useMainBackpack);
    void requestSetQuickLootBlackWhitelist(TQuickLootBlackWhitelistStorage::EListType listType,
                                           const TQuickLootBlackWhitelistStorage::TObjectTypes& typeIds);

public slots:
    /// Throws std::runtime_error for an unknown category, and leaves the storage as it was.
    void
    handleUpdateLootContainersMessage(const velmo::protobuf::protocol::GameserverMessageUpdateLootContainers& message);
    void onQuickLootBlackWhitelistConfigurationChanged();

signals:
    void sendQuickLoot(const velmo::protobuf::protocol::GameclientMessageQuickLoot& message);
    void sendLootContainer(const velmo::protobuf::protocol::GameclientMessageLootContainer& message);
    void
    sendQuickLootBlackWhitelist(const velmo::protobuf::protocol::GameclientMessageQuickLootBlackWhitelist& message);

private:
    const std::shared_ptr<TQuickLootStorage> storage;
    const std::shared_ptr<const TQuickLootBlackWhitelistStorage> lootList;
    const std::shared_ptr<const config::TCharacterConfigurationManager> configurationManager;
};

}

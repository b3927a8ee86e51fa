#pragma once

#include "container/objectappearanceinstanceinfostorage.h"
#include "input/gameactions.h"
#include "network/messagequeuefwd.h"
#include "protocol/gameactioncontexthelper.h"

#include <QObject>

namespace velmo::appearances {
class TAppearancesManager;
}
namespace velmo::config {
class TClientOptions;
}

namespace velmo::container {

class TContainerStorage;

/// Turns equipping, moves into inventory and containers, and the use of stash and depot search into messages. What
/// these hold changes with the server's answer; moves to the map belong to the map's handler.
class TContainerGameActionHandler : public QObject {
    Q_OBJECT

public:
    TContainerGameActionHandler(std::shared_ptr<config::TClientOptions> clientOptions,
                                std::shared_ptr<TContainerStorage> containerStorage,
                                std::shared_ptr<TObjectAppearanceInstanceInfoStorage> objectInfos,
                                std::shared_ptr<const appearances::TAppearancesManager> appearancesManager);

    void sendTo(const network::TProtocolMessageQueue& queue) const;
    /// Throws std::runtime_error for a retrieval from an unknown source.
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

    void sendMoveObject(const velmo::protobuf::protocol::GameclientMessageMoveObject& message);
    void sendEquipObject(const velmo::protobuf::protocol::GameclientMessageEquipObject& message);
    void sendStashAction(const velmo::protobuf::protocol::GameclientMessageStashAction& message);
    void sendOpenDepotSearch(const velmo::protobuf::protocol::GameclientMessageOpenDepotSearch& message);
    void sendCloseDepotSearch(const velmo::protobuf::protocol::GameclientMessageCloseDepotSearch& message);
    void sendDepotSearchType(const velmo::protobuf::protocol::GameclientMessageDepotSearchType& message);
    void sendOpenParentContainer(const velmo::protobuf::protocol::GameclientMessageOpenParentContainer& message);
    void sendDepotSearchRetrieve(const velmo::protobuf::protocol::GameclientMessageDepotSearchRetrieve& message);

private:
    enum class EStashAction { StowStack, StowContainerContent, StowType, Retrieve };

    void handleMoveObject(const std::shared_ptr<input::TGameActionMoveObject>& move);
    void handleTryToEquip(const input::TGameActionTryToEquip& action);
    void handleAddGUITutorialMarker(const input::TGameActionAddGUITutorialMarker& action);
    void handleStashStowType(const input::TGameActionStashStowType& action);
    void handleStashStowStack(const input::TGameActionStashStowStack& action);
    void handleStashStowContainerContent(const std::shared_ptr<input::TGameActionStashStowContainerContent>& action);
    void handleStashRetrieve(const input::TGameActionStashRetrieve& action);
    void handleRequestSearchTypeInDepot(const input::TGameActionRequestSearchTypeInDepot& action);
    void handleOpenParentContainer(const input::TGameActionOpenParentContainer& action);
    void handleDepotSearchRetrieve(const input::TGameActionDepotSearchRetrieve& action);

    bool asksBeforeStowing() const;
    bool emptiesContainerIntoStash(const input::TGameActionMoveObject& move) const;
    /// Of an object that has two states, such as a ring that glows while it is worn, the one that is at hand.
    TObjectKey chooseStateToEquip(const TObjectKey& key) const;
    void stow(EStashAction kind, const input::IGameActionContext& location, const input::IGameActionContext& object,
              std::optional<quint8> count = std::nullopt);

    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<TContainerStorage> containerStorage;
    std::shared_ptr<TObjectAppearanceInstanceInfoStorage> objectInfos;
    std::shared_ptr<const appearances::TAppearancesManager> appearancesManager;
    protocol::TGameActionContextHelper contextHelper;
};

}

#pragma once

#include "container/containertypes.h"
#include "container/objectappearanceinstanceinfostorage.h"
#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::appearances {
class TAppearanceInstanceFactory;
}
namespace velmo::protobuf::protocol {
class AppearanceInstance;
class ObjectIdentifier;
}

namespace velmo::container {

class TContainerStorage;
class TDepotSearchDetailListStorage;
class TObjectCountStorage;
class TStashStorage;

/// Keeps the storages of the player's belongings as the server describes them: inventory, containers, stash and depot
/// search. Also closes containers, leafs through them and asks for names.
class TContainerProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TContainerProtocolMessageHandler(std::shared_ptr<TContainerStorage> containerStorage,
                                     std::shared_ptr<TStashStorage> stashStorage,
                                     std::shared_ptr<TObjectCountStorage> depotSearchResult,
                                     std::shared_ptr<TDepotSearchDetailListStorage> depotSearchDetailList,
                                     std::shared_ptr<TObjectAppearanceInstanceInfoStorage> objectInfos,
                                     std::shared_ptr<appearances::TAppearanceInstanceFactory> factory,
                                     std::shared_ptr<shared::IClockService> clock);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    // These two throw std::runtime_error for a slot that the protocol doesn't have.
    void handleSetInventoryMessage(const protobuf::protocol::GameserverMessageSetInventory& message);
    void handleDeleteInventoryMessage(const protobuf::protocol::GameserverMessageDeleteInventory& message);
    void handlePlayerInventoryMessage(const protobuf::protocol::GameserverMessagePlayerInventory& message);
    void handleObjectInfoMessage(const protobuf::protocol::GameserverMessageObjectInfo& message);

    void handleContainerMessage(const protobuf::protocol::GameserverMessageContainer& message);
    void handleCloseContainerMessage(const protobuf::protocol::GameserverMessageCloseContainer& message);
    void handleChangeInContainerMessage(const protobuf::protocol::GameserverMessageChangeInContainer& message);
    void handleDeleteInContainerMessage(const protobuf::protocol::GameserverMessageDeleteInContainer& message);
    void handleCreateInContainerMessage(const protobuf::protocol::GameserverMessageCreateInContainer& message);

    void handleStashMessage(const protobuf::protocol::GameserverMessageStash& message);
    void handleShowMessageDialogMessage(const protobuf::protocol::GameserverMessageShowMessageDialog& message);
    void handleSpecialContainersAvailableMessage(
        const protobuf::protocol::GameserverMessageSpecialContainersAvailable& message);
    void handleDepotSearchResultMessage(const protobuf::protocol::GameserverMessageDepotSearchResult& message);
    void handleDepotSearchDetailListMessage(const protobuf::protocol::GameserverMessageDepotSearchDetailList& message);
    void handleCloseDepotSearchMessage(const protobuf::protocol::GameserverMessageCloseDepotSearch& message);

    void requestCloseContainer(TContainerID id);
    /// Shows the container that holds this one in its place.
    void requestUpContainer(TContainerID id);
    void requestNextPageForContainer(TContainerID id);
    void requestPreviousPageForContainer(TContainerID id);
    /// The names arrive in TObjectAppearanceInstanceInfoStorage.
    void requestGetObjectsInfo(const TObjectKeys& keys);
    void requestGetObjectInfo(const TObjectKey& key) { requestGetObjectsInfo({key}); }

signals:
    void sendCloseContainerMessage(const velmo::protobuf::protocol::GameclientMessageCloseContainer& message);
    void sendUpContainerMessage(const velmo::protobuf::protocol::GameclientMessageUpContainer& message);
    void sendSeekInContainerMessage(const velmo::protobuf::protocol::GameclientMessageSeekInContainer& message);
    void sendGetObjectInfoMessage(const velmo::protobuf::protocol::GameclientMessageGetObjectInfo& message);

    void requestShowStashMessageDialog(const QString& text);
    void requestShowOrRefreshStashDialog();
    void requestCloseStashDialog();
    void requestOpenDepotSearchWidget();
    void requestCloseDepotSearchWidget();

private:
    TObjectPointer createObject(const protobuf::protocol::AppearanceInstance& object, qint64 animationStart = 0) const;
    template <typename Message>
    TObjectPointer objectOf(const Message& message, qint64 animationStart = 0) const;
    template <typename List>
    TObjects createObjects(const List& list) const;
    TObjectKey keyOf(const protobuf::protocol::ObjectIdentifier& identifier) const;
    void seek(TContainerID id, quint32 firstIndex);

    std::shared_ptr<TContainerStorage> containerStorage;
    std::shared_ptr<TStashStorage> stashStorage;
    std::shared_ptr<TObjectCountStorage> depotSearchResult;
    std::shared_ptr<TDepotSearchDetailListStorage> depotSearchDetailList;
    std::shared_ptr<TObjectAppearanceInstanceInfoStorage> objectInfos;
    std::shared_ptr<appearances::TAppearanceInstanceFactory> factory;
    std::shared_ptr<shared::IClockService> clock;
};

}

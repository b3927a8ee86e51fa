#pragma once

#include "exivaoptions/exivaoptionsstorage.h"
#include "input/gameaction.h"
#include "input/gameactionpayloads.h"
#include "network/messagequeuefwd.h"

namespace velmo::exivaoptions {

struct TWhitelistChanges {
    TNames additions = {};
    TNames removals = {};
};

/// All flags, but only what changes in the lists.
struct TExivaOptionsUpdate {
    bool allowEveryone = false;
    TAllowedGroups groups = {};
    TWhitelistChanges characters = {};
    TWhitelistChanges guilds = {};
};

/// Carries the search options between the server and their storage.
class TExivaOptionsProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TExivaOptionsProtocolMessageHandler(std::shared_ptr<TExivaOptionsStorage> storage)
        : storage(std::move(storage))
    {
    }

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    /// Asks the server for it; the storage stays as it is.
    void setExivaOptions(const TExivaOptionsUpdate& update);

    void handleUpdateExivaOptionsMessage(const protobuf::protocol::GameserverMessageUpdateExivaOptions& message);
    void handleExivaSuppressedMessage(const protobuf::protocol::GameserverMessageExivaSuppressed& message);

signals:
    void sendSetExivaOptions(const velmo::protobuf::protocol::GameclientMessageUpdateExivaOptions& message);
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    const std::shared_ptr<TExivaOptionsStorage> storage;
};

/// Makes updates for the server out of what the player does in the dialog, in the VIP list or by hotkey.
class TExivaOptionsGameActionHandler : public QObject {
    Q_OBJECT

public:
    TExivaOptionsGameActionHandler(std::shared_ptr<TExivaOptionsProtocolMessageHandler> messageHandler,
                                   std::shared_ptr<TExivaOptionsStorage> storage)
        : messageHandler(std::move(messageHandler)), storage(std::move(storage))
    {
    }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void toggleAllowEveryone();
    void changeOptions(const input::payload::TExivaOptions& wanted);
    void changeCharacterWhitelist(const TWhitelistChanges& changes);

    const std::shared_ptr<TExivaOptionsProtocolMessageHandler> messageHandler;
    const std::shared_ptr<TExivaOptionsStorage> storage;
};

}

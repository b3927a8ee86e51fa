#pragma once

#include "network/messagequeuefwd.h"

#include <memory>
#include <QObject>

namespace velmo::config {
struct TTactics;
}
namespace velmo::creatures {
class TCreatureStorage;
}
namespace velmo::input {
class IGameAction;
}
namespace velmo::input::payload {
struct THirelingName;
struct THirelingOutfit;
struct TOutfitRequest;
struct TPlayerOutfit;
}

namespace velmo::game {

class TPlayerData;

/// Carries out what the player wants for the own character and for hirelings: mounts, outfits, names, tactics, and
/// whether everybody may inspect it.
class TPlayerGameActionHandler : public QObject {
    Q_OBJECT

public:
    TPlayerGameActionHandler(std::shared_ptr<const creatures::TCreatureStorage> creatures,
                             std::shared_ptr<TPlayerData> playerData);

    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);
    void sendMount(const velmo::protobuf::protocol::GameclientMessageMount& message);
    void sendGetOutfit(const velmo::protobuf::protocol::GameclientMessageGetOutfit& message);
    void sendSetOutfit(const velmo::protobuf::protocol::GameclientMessageSetOutfit& message);
    void sendSetHirelingName(const velmo::protobuf::protocol::GameclientMessageSetHirelingName& message);
    void sendSetTactics(const velmo::protobuf::protocol::GameclientMessageSetTactics& message);
    void sendInspectPlayer(const velmo::protobuf::protocol::GameclientMessageInspectPlayer& message);

private:
    void setMounted(bool mounted);
    void toggleMounted();
    void requestOutfits(const input::payload::TOutfitRequest& request);
    void setPlayerOutfit(const input::payload::TPlayerOutfit& outfit);
    void setHirelingOutfit(const input::payload::THirelingOutfit& outfit);
    void setHirelingName(const input::payload::THirelingName& name);
    void setTactics(const config::TTactics& tactics);
    void allowAllInspections(bool allow);

    const std::shared_ptr<const creatures::TCreatureStorage> creatures;
    const std::shared_ptr<TPlayerData> playerData;
};

}

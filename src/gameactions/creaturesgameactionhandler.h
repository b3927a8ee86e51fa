#pragma once

#include "input/gameaction.h"
#include "input/gameactionpayloads.h"
#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
enum class EInspectPlayerRequest;
}
namespace velmo::input {
class TGameActionAddGUITutorialMarker;
}
namespace velmo::shared {
class TVelmoClipboardHelper;
}
namespace velmo::worldmap {
class TWorldMapRenderProvider;
}

namespace velmo::creatures {

class TCreatureStorage;

/// Carries out what the player does to a creature: attacking, following, looking, inspecting, talking, inviting to a
/// party and the like. A target is shown at once; the server takes it back if it disagrees.
class TCreaturesGameActionHandler : public QObject {
    Q_OBJECT

public:
    TCreaturesGameActionHandler(std::shared_ptr<TCreatureStorage> creatures,
                                std::shared_ptr<shared::TVelmoClipboardHelper> clipboard,
                                std::shared_ptr<worldmap::TWorldMapRenderProvider> renderProvider,
                                std::shared_ptr<const config::TClientOptions> options);

    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);

    void sendAttack(const velmo::protobuf::protocol::GameclientMessageAttack& message);
    void sendFollow(const velmo::protobuf::protocol::GameclientMessageFollow& message);
    void sendLookAtCreature(const velmo::protobuf::protocol::GameclientMessageLookAtCreature& message);
    void sendInspectPlayer(const velmo::protobuf::protocol::GameclientMessageInspectPlayer& message);
    void sendInviteToParty(const velmo::protobuf::protocol::GameclientMessageInviteToParty& message);
    void sendJoinParty(const velmo::protobuf::protocol::GameclientMessageJoinParty& message);
    void sendRevokeInvitation(const velmo::protobuf::protocol::GameclientMessageRevokeInvitation& message);
    void sendPassLeadership(const velmo::protobuf::protocol::GameclientMessagePassLeadership& message);
    void sendLeaveParty(const velmo::protobuf::protocol::GameclientMessageLeaveParty& message);
    void sendShareExperience(const velmo::protobuf::protocol::GameclientMessageShareExperience& message);
    void sendGreet(const velmo::protobuf::protocol::GameclientMessageGreet& message);
    void sendJoinAggression(const velmo::protobuf::protocol::GameclientMessageJoinAggression& message);

private:
    void handleActionOnCreature(int type, quint32 id);
    /// 0 for nobody.
    void attackCreature(quint32 id);
    void followCreature(quint32 id);
    void stopAttacking();
    void stopFollowing();
    void hoverCreature(quint32 id);
    void copyCreatureName(quint32 id);
    void inspectPlayer(quint32 id, game::EInspectPlayerRequest request);
    void startTalkingToNpc(quint32 id);
    void useOnTarget(const input::payload::TObject& use);
    void useOnYourself(const input::payload::TObject& use);
    void setSharedExperience(const input::payload::TEnabled& sharing);
    void placeTutorialMarkerOnCreature(const input::TGameActionAddGUITutorialMarker& marker);

    const std::shared_ptr<TCreatureStorage> creatures;
    const std::shared_ptr<shared::TVelmoClipboardHelper> clipboard;
    const std::shared_ptr<worldmap::TWorldMapRenderProvider> renderProvider;
    const std::shared_ptr<const config::TClientOptions> options;
};

}

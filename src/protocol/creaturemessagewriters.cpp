#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

// What the player does with another creature, the party included.
namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

template <typename TMessage>
void writeCreatureId(TProtobufClientMessageTranslator& out, const TMessage& message)
{
    out.writeUInt32(message.creature_id());
}

void writeShareExperience(TProtobufClientMessageTranslator& out, const GameclientMessageShareExperience& message)
{
    out.writeBool(message.active());
}

const TClientMessageWriter writers[] = {
    writes<writeCreatureId<GameclientMessageLookAtCreature>>,
    writes<writeCreatureId<GameclientMessageJoinAggression>>,
    writes<writeCreatureId<GameclientMessageGreet>>,
    writes<writeCreatureId<GameclientMessageInviteToParty>>,
    writes<writeCreatureId<GameclientMessageJoinParty>>,
    writes<writeCreatureId<GameclientMessageRevokeInvitation>>,
    writes<writeCreatureId<GameclientMessagePassLeadership>>,
    isTypeOnly<GameclientMessageLeaveParty>,
    writes<writeShareExperience>,
};

}

TClientMessageWriters creatureMessageWriters()
{
    return writers;
}

}

#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

// Most of these messages are about the party.
namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

template <typename TMessage>
void writeCreatureId(TProtobufClientMessageTranslator& out, const TMessage& message)
{
    out.writeUInt32(message.creature_id());
}

constexpr auto writeLookAtCreature = writeCreatureId<GameclientMessageLookAtCreature>;
constexpr auto writeJoinAggression = writeCreatureId<GameclientMessageJoinAggression>;
constexpr auto writeGreet = writeCreatureId<GameclientMessageGreet>;
constexpr auto writeInviteToParty = writeCreatureId<GameclientMessageInviteToParty>;
constexpr auto writeJoinParty = writeCreatureId<GameclientMessageJoinParty>;
constexpr auto writeRevokeInvitation = writeCreatureId<GameclientMessageRevokeInvitation>;
constexpr auto writePassLeadership = writeCreatureId<GameclientMessagePassLeadership>;

void writeShareExperience(TProtobufClientMessageTranslator& out, const GameclientMessageShareExperience& message)
{
    out.writeBool(message.active());
}

const TClientMessageWriter writers[] = {
    writes<writeLookAtCreature>,  writes<writeJoinAggression>,
    writes<writeGreet>,           writes<writeInviteToParty>,
    writes<writeJoinParty>,       writes<writeRevokeInvitation>,
    writes<writePassLeadership>,  isTypeOnly<GameclientMessageLeaveParty>,
    writes<writeShareExperience>,
};

}

TClientMessageWriters creatureMessageWriters()
{
    return writers;
}

}

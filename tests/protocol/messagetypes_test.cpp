#include "velmoprotobuf/protocol/all.pb.h"
#include "velmoprotobuf/protocol/messagetypes.h"

// The lists and the schema must tell the same types. That shows while this file compiles.
namespace velmo::protobuf::protocol {

#define SAME_TYPE(name, type) static_assert(GameserverMessage##name::kExtensionFieldNumber == type);
VELMO_GAMESERVER_MESSAGES(SAME_TYPE)
#undef SAME_TYPE

#define SAME_TYPE(name, type) static_assert(GameclientMessage##name::kExtensionFieldNumber == type);
VELMO_GAMECLIENT_MESSAGES(SAME_TYPE)
#undef SAME_TYPE

}

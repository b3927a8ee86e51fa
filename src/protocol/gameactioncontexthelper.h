#pragma once

namespace velmo::input {
class IGameActionContext;
}

namespace velmo::protobuf::protocol {
class ObjectIdentifier;
class ObjectPosition;
}

namespace velmo::protocol {

/// Turns the contexts of a game action into the records that name an object to the server. A context of another
/// kind leaves the record as it is.
class TGameActionContextHelper {
public:
    void fillObjectPosition(const input::IGameActionContext& location,
                            protobuf::protocol::ObjectPosition* position) const;
    void fillObjectIdentifier(const input::IGameActionContext& object,
                              protobuf::protocol::ObjectIdentifier* identifier) const;
};

}

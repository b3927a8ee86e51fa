#pragma once

#include "container/containertypes.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

#include <optional>

namespace velmo::container {

class TContainerStorage;

// A message names an object by its slot, which changes when others come or go. So who sends it later looks at the
// object first, and then follows it.

/// The place of the object among these, after others have come or gone. A stack whose amount has changed is another
/// object, and any of its kind is as good.
std::optional<quint32> findPlaceOf(const TObjectPointer& object, const TObjects& objects, quint32 lastPlace);

/// Null where the position names no slot of a window, or an empty one.
TObjectPointer objectAt(const TContainerStorage& containers, const protobuf::protocol::ObjectPosition& position);
/// False if it isn't there any more.
bool followObject(const TContainerStorage& containers, const TObjectPointer& object,
                  protobuf::protocol::ObjectPosition& position);
/// What something was dropped onto. If that has gone, it goes beside the slots.
void followReceiver(const TContainerStorage& containers, const TObjectPointer& receiver,
                    protobuf::protocol::ObjectPosition& target);

}

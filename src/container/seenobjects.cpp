#include "container/seenobjects.h"

#include "container/containerstorage.h"

namespace velmo::container {

using protobuf::protocol::ObjectPosition;

namespace {

std::shared_ptr<TContainer> containerWith(const TContainerStorage& containers, const ObjectPosition& position)
{
    return position.container().has_slot() ? containers.getContainer(TContainerID(position.container().container_id()))
                                           : nullptr;
}

}

TObjectPointer objectAt(const TContainerStorage& containers, const ObjectPosition& position)
{
    const auto container = containerWith(containers, position);
    return container ? container->getObjectAt(position.container().slot()) : nullptr;
}

bool followObject(const TContainerStorage& containers, const TObjectPointer& object, ObjectPosition& position)
{
    if (!position.container().has_slot() || objectAt(containers, position) == object)
        return true;
    const auto container = containerWith(containers, position);
    const auto slot = container && object ? container->findSlotOf(object, position.container().slot()) : std::nullopt;
    if (slot)
        position.mutable_container()->set_slot(*slot);
    return slot.has_value();
}

void followReceiver(const TContainerStorage& containers, const TObjectPointer& receiver, ObjectPosition& target)
{
    if (!followObject(containers, receiver, target))
        target.mutable_container()->set_second_special(true);
}

}

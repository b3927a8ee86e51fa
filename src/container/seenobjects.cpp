#include "container/seenobjects.h"

#include "appearances/objectappearanceinstance.h"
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

std::optional<quint32> findPlaceOf(const TObjectPointer& object, const TObjects& objects, quint32 lastPlace)
{
    auto found = std::ranges::find(objects, object);
    if (const appearances::TAppearanceType& type = object->getAppearanceType();
        found == objects.end() && type.cumulative) {
        const auto isAsGood = [&type](const TObjectPointer& other) {
            return other && &other->getAppearanceType() == &type;
        };
        if (lastPlace < objects.size() && isAsGood(objects[lastPlace]))
            return lastPlace;
        found = std::ranges::find_if(objects, isAsGood);
    }
    return found == objects.end() ? std::nullopt : std::optional(quint32(found - objects.begin()));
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
    const auto slot =
        container && object ? findPlaceOf(object, container->getObjects(), position.container().slot()) : std::nullopt;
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

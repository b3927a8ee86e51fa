#include "container/objectmover.h"

#include "appearances/objectappearanceinstance.h"
#include "container/containerstorage.h"
#include "network/messageconnections.h"

namespace velmo::container {

using namespace protobuf::protocol;

namespace {

TContainerID windowOf(const ObjectPosition& position)
{
    return TContainerID(position.container().container_id());
}

bool isIn(const ObjectPosition& position, TContainerID window)
{
    return position.has_container() && windowOf(position) == window;
}

}

TObjectMover::TObjectMover(std::shared_ptr<TContainerStorage> containers)
    : containers(std::move(containers))
    // An answer may be several changes, and the next move comes after all of them.
    , answers([this] { QMetaObject::invokeMethod(this, &TObjectMover::sendNext, Qt::QueuedConnection); },
              shared::LongestWaitForEcho)
{
    const TContainerStorage* storage = this->containers.get();
    connect(storage, &TContainerStorage::containerUpdated, this, &TObjectMover::onContainerUpdated);
    connect(storage, &TContainerStorage::waitingEnded, this, [this] { answers.forget(); });
}

void TObjectMover::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TObjectMover::sendMoveObject);
}

void TObjectMover::move(const GameclientMessageMoveObject& message)
{
    if (!message.source().has_container() && !message.destination().has_container()) {
        emit sendMoveObject(message);
        return;
    }
    waiting.push_back({message, objectAt(message.source()), objectAt(message.destination())});
    sendNext();
}

void TObjectMover::sendNext()
{
    while (!waiting.empty() && !answers.areOnTheWay()) {
        sent = std::move(waiting.front());
        waiting.pop_front();
        if (!nameSlotsAnew(sent))
            continue;
        if (changesWindows(sent))
            answers.ask();
        emit sendMoveObject(sent.message);
    }
}

void TObjectMover::onContainerUpdated(TContainerID id, bool isNewContainer)
{
    const auto isAboutIt = [id](const TMove& move) {
        return isIn(move.message.source(), id) || isIn(move.message.destination(), id);
    };
    if (isNewContainer)
        std::erase_if(waiting, isAboutIt);
    if (isAboutIt(sent) && hasLeft(sent))
        answers.receive();
}

bool TObjectMover::hasLeft(const TMove& move) const
{
    const auto container = containers->getContainer(windowOf(move.message.source()));
    return !move.object || !container || std::ranges::count(container->getObjects(), move.object) == 0;
}

TObjectPointer TObjectMover::objectAt(const ObjectPosition& position) const
{
    const auto container = position.container().has_slot() ? containers->getContainer(windowOf(position)) : nullptr;
    return container ? container->getObjectAt(position.container().slot()) : nullptr;
}

bool TObjectMover::takesObjects(const ObjectPosition& position) const
{
    return !position.has_container() || containers->takesObjects(windowOf(position));
}

bool TObjectMover::followObject(const TObjectPointer& object, ObjectPosition& position) const
{
    if (objectAt(position) == object)
        return true;
    const auto container = containers->getContainer(windowOf(position));
    const auto slot = container && object ? container->findSlotOf(object, position.container().slot()) : std::nullopt;
    if (slot)
        position.mutable_container()->set_slot(*slot);
    return slot.has_value();
}

bool TObjectMover::nameSlotsAnew(TMove& move) const
{
    ObjectPosition& target = *move.message.mutable_destination();
    if (!takesObjects(move.message.source()) || !takesObjects(target) ||
        !followObject(move.object, *move.message.mutable_source()))
        return false;
    if (!followObject(move.receiver, target))
        target.mutable_container()->set_second_special(true);
    return true;
}

bool TObjectMover::changesWindows(const TMove& move)
{
    const ObjectPosition& source = move.message.source();
    const ObjectPosition& target = move.message.destination();
    // What lands in a bag is out of sight.
    if (move.receiver && move.receiver->getAppearanceType().container)
        return source.has_container();

    // What lies in front of its window already stays there.
    const auto* stack = dynamic_cast<const appearances::TCumulativeObjectAppearanceInstance*>(move.object.get());
    const bool isWhole = !stack || move.message.count() >= stack->getCount();
    const bool mayJoin = stack && move.receiver && &move.receiver->getAppearanceType() == &stack->getAppearanceType();
    const bool staysInFront = source.has_container() && isIn(target, windowOf(source)) &&
                              !target.container().first_special() && source.container().slot() == 0;
    return !staysInFront || !isWhole || mayJoin;
}

}

#include "container/objectmover.h"

#include "appearances/objectappearanceinstance.h"
#include "container/containerstorage.h"
#include "container/seenobjects.h"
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
    connect(storage, &TContainerStorage::containerRemoved, this, &TObjectMover::onContainerRemoved);
    connect(storage, &TContainerStorage::waitingEnded, this, [this] { answers.forget(); });
}

void TObjectMover::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TObjectMover;
    network::send(this, queue, &T::sendMoveObject, &T::sendUseObject, &T::sendCloseContainer, &T::sendUpContainer,
                  &T::sendSeekInContainer);
}

void TObjectMover::move(const GameclientMessageMoveObject& message)
{
    const ObjectPosition& target = message.destination();
    const TObjectPointer receiver = target.has_inventory()
                                        ? containers->getInventoryContainer()->getObject(target.inventory().slot())
                                        : objectAt(*containers, target);
    const TMove move{message, objectAt(*containers, message.source()), receiver, {}};
    if (!message.source().has_container() && !target.has_container() && !isReceiverOpen(move)) {
        emit sendMoveObject(message);
        return;
    }
    waiting.push_back(move);
    sendNext();
}

void TObjectMover::use(const GameclientMessageUseObject& message)
{
    if (!message.has_container_index()) {
        emit sendUseObject(message);
        return;
    }
    const TObjectPointer object = objectAt(*containers, message.position());
    const auto useWhereItLies = [this, object, renamed = message]() mutable {
        if (followObject(*containers, object, *renamed.mutable_position()))
            emit sendUseObject(renamed);
    };
    GameclientMessageMoveObject place;
    *place.mutable_source() = message.position();
    waiting.push_back({place, object, nullptr, useWhereItLies});
    sendNext();
}

void TObjectMover::close(const GameclientMessageCloseContainer& message)
{
    afterMoves(TContainerID(message.container_id()), [=, this] { emit sendCloseContainer(message); });
}

void TObjectMover::goUp(const GameclientMessageUpContainer& message)
{
    afterMoves(TContainerID(message.container_id()), [=, this] { emit sendUpContainer(message); });
}

void TObjectMover::turnPage(const GameclientMessageSeekInContainer& message)
{
    afterMoves(TContainerID(message.container_id()), [=, this] { emit sendSeekInContainer(message); });
}

void TObjectMover::afterMoves(TContainerID window, std::function<void()> successor)
{
    const auto comesFirst = [&](const TMove& move) { return move.successor || isAbout(move, window); };
    if (std::ranges::any_of(waiting, comesFirst))
        waiting.push_back({{}, nullptr, nullptr, std::move(successor)});
    else
        successor();
}

bool TObjectMover::mustWait(const TMove& move) const
{
    if (!answers.areOnTheWay())
        return false;
    if (!move.successor)
        return true;
    const TContainerID window = windowOf(move.message.source());
    return move.object && (isAbout(sent, window) || mayShowReceiver(sent, window));
}

void TObjectMover::sendNext()
{
    while (!waiting.empty() && !mustWait(waiting.front())) {
        const TMove next = std::move(waiting.front());
        waiting.pop_front();
        if (next.successor)
            next.successor();
        else
            send(next);
    }
}

void TObjectMover::send(TMove move)
{
    if (!followObject(*containers, move.object, *move.message.mutable_source()))
        return;
    followReceiver(*containers, move.receiver, *move.message.mutable_destination());
    sent = std::move(move);
    if (changesWindows(sent))
        answers.ask();
    emit sendMoveObject(sent.message);
}

void TObjectMover::onContainerUpdated(TContainerID id, bool isNewContainer)
{
    if (isNewContainer)
        std::erase_if(waiting, [&](const TMove& move) { return !move.successor && isAbout(move, id); });
    if ((isAbout(sent, id) || mayShowReceiver(sent, id)) && hasLeft(sent))
        answers.receive();
}

void TObjectMover::onContainerRemoved(TContainerID id)
{
    if (isAbout(sent, id))
        answers.forget();
}

bool TObjectMover::isAbout(const TMove& move, TContainerID window) const
{
    return isIn(move.message.source(), window) || isIn(move.message.destination(), window);
}

bool TObjectMover::hasLeft(const TMove& move) const
{
    const auto container = containers->getContainer(windowOf(move.message.source()));
    return !move.object || !container || std::ranges::count(container->getObjects(), move.object) == 0;
}

bool TObjectMover::mayShowReceiver(const TMove& move, TContainerID window) const
{
    const auto container = containers->getContainer(window);
    return container && container->getObject() && move.receiver &&
           &container->getObject()->getAppearanceType() == &move.receiver->getAppearanceType() &&
           container->hasParent() == move.message.destination().has_container();
}

bool TObjectMover::isReceiverOpen(const TMove& move) const
{
    for (int window = 0; window <= TContainerStorage::HighestContainerID; ++window) {
        if (mayShowReceiver(move, TContainerID(window)))
            return true;
    }
    return false;
}

bool TObjectMover::changesWindows(const TMove& move) const
{
    const ObjectPosition& source = move.message.source();
    const ObjectPosition& target = move.message.destination();
    // What lands in a bag is out of sight, unless that is open, too.
    if (move.receiver && move.receiver->getAppearanceType().container)
        return source.has_container() || isReceiverOpen(move);

    // What lies in front of its window already stays there.
    const auto* stack = dynamic_cast<const appearances::TCumulativeObjectAppearanceInstance*>(move.object.get());
    const bool isWhole = !stack || move.message.count() >= stack->getCount();
    const bool mayJoin = stack && move.receiver && &move.receiver->getAppearanceType() == &stack->getAppearanceType();
    const bool staysInFront = source.has_container() && isIn(target, windowOf(source)) &&
                              !target.container().first_special() && source.container().slot() == 0;
    return !staysInFront || !isWhole || mayJoin;
}

}

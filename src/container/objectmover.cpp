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

bool TObjectMover::TMove::isAbout(TContainerID window) const
{
    return isIn(message.source(), window) || isIn(message.destination(), window);
}

bool TObjectMover::TMove::takesAll() const
{
    const auto* const stack = dynamic_cast<const appearances::TCumulativeObjectAppearanceInstance*>(object.get());
    return !stack || message.count() >= stack->getCount();
}

bool TObjectMover::TMove::goesIntoBag() const
{
    return receiver && receiver->getAppearanceType().container;
}

bool TObjectMover::TMove::staysInWindow() const
{
    const ObjectPosition& target = message.destination();
    return message.source().has_container() && isIn(target, windowOf(message.source())) &&
           !target.container().first_special();
}

bool TObjectMover::TMove::leavesWindow() const
{
    return object && !successor && takesAll() && (!staysInWindow() || goesIntoBag());
}

TObjectMover::TObjectMover(std::shared_ptr<TContainerStorage> containers)
    : containers(std::move(containers)), answers([this] { onAnswersChanged(); }, shared::LongestWaitForEcho)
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
    GameclientMessageMoveObject places;
    *places.mutable_source() = message.position();
    places.mutable_destination()->mutable_container()->set_container_id(message.container_index());
    afterMoves({places, object, nullptr, useWhereItLies});
}

void TObjectMover::close(const GameclientMessageCloseContainer& message)
{
    afterMoves(message.container_id(), [=, this] { emit sendCloseContainer(message); });
}

void TObjectMover::goUp(const GameclientMessageUpContainer& message)
{
    afterMoves(message.container_id(), [=, this] { emit sendUpContainer(message); });
}

void TObjectMover::turnPage(const GameclientMessageSeekInContainer& message)
{
    afterMoves(message.container_id(), [=, this] { emit sendSeekInContainer(message); });
}

void TObjectMover::afterMoves(quint32 window, std::function<void()> successor)
{
    GameclientMessageMoveObject place;
    place.mutable_source()->mutable_container()->set_container_id(window);
    afterMoves({place, nullptr, nullptr, std::move(successor)});
}

void TObjectMover::afterMoves(const TMove& successor)
{
    const auto comesFirst = [&](const TMove& move) {
        return mayChange(move, successor.message.source()) || mayChange(move, successor.message.destination());
    };
    if (mustWait(successor) || std::ranges::any_of(waiting, comesFirst))
        waiting.push_back(successor);
    else
        successor.successor();
}

bool TObjectMover::mustWait(const TMove& move) const
{
    const bool namesChangingSlot = move.object && mayChange(sent, move.message.source());
    return answers.areOnTheWay() && (!move.successor || namesChangingSlot);
}

void TObjectMover::onAnswersChanged()
{
    if (answers.haveNotCome())
        std::erase_if(waiting, [](const TMove& move) { return !move.successor || move.object; });
    // An answer may be several changes, and the next move comes after all of them.
    QMetaObject::invokeMethod(this, &TObjectMover::sendNext, Qt::QueuedConnection);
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
    updateLeavingObjects();
}

void TObjectMover::send(TMove move)
{
    if (!followObject(*containers, move.object, *move.message.mutable_source()))
        return;
    followReceiver(*containers, move.receiver, *move.message.mutable_destination());
    sent = std::move(move);
    containers->expectRefusal();
    if (changesWindows(sent))
        answers.ask();
    emit sendMoveObject(sent.message);
}

void TObjectMover::updateLeavingObjects() const
{
    TObjects leaving;
    for (const TMove& move : waiting) {
        if (move.leavesWindow())
            leaving.push_back(move.object);
    }
    if (answers.areOnTheWay() && sent.leavesWindow())
        leaving.push_back(sent.object);
    containers->getLeavingObjects()->set(leaving);
}

void TObjectMover::onContainerUpdated(TContainerID id, bool isNewContainer)
{
    if (isNewContainer)
        std::erase_if(waiting, [&](const TMove& move) { return !move.successor && move.isAbout(id); });
    if ((sent.isAbout(id) || mayShowReceiver(sent, id)) && hasLeft(sent))
        answers.receive();
}

void TObjectMover::onContainerRemoved(TContainerID id)
{
    if (sent.isAbout(id))
        answers.forget();
}

bool TObjectMover::mayChange(const TMove& move, const ObjectPosition& place) const
{
    return place.has_container() && (move.isAbout(windowOf(place)) || mayShowReceiver(move, windowOf(place)));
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
    // What lands in a bag is out of sight, unless that is open, too.
    if (move.goesIntoBag())
        return source.has_container() || isReceiverOpen(move);

    // What lies in front of its window already stays there.
    const bool mayJoin = move.object && move.object->getAppearanceType().cumulative && move.receiver &&
                         &move.receiver->getAppearanceType() == &move.object->getAppearanceType();
    const bool staysInFront = move.staysInWindow() && source.container().slot() == 0;
    return !staysInFront || !move.takesAll() || mayJoin;
}

}

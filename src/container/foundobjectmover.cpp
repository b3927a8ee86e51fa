#include "container/foundobjectmover.h"

#include "appearances/objectappearanceinstance.h"
#include "container/containerstorage.h"
#include "container/depotsearchdetailliststorage.h"
#include "container/seenobjects.h"

namespace velmo::container {

using namespace protobuf::protocol;

namespace {

bool isFound(const ObjectPosition& position)
{
    return position.has_depot_search_depot() || position.has_depot_search_inbox();
}

quint32 indexOf(const ObjectPosition& position)
{
    return position.has_depot_search_depot() ? position.depot_search_depot().depot_id()
                                             : position.depot_search_inbox().index();
}

void setIndex(ObjectPosition& position, quint32 index)
{
    if (position.has_depot_search_depot())
        position.mutable_depot_search_depot()->set_depot_id(index);
    else
        position.mutable_depot_search_inbox()->set_index(index);
}

}

TFoundObjectMover::TFoundObjectMover(std::shared_ptr<TContainerStorage> containers,
                                     std::shared_ptr<const TDepotSearchDetailListStorage> found)
    : containers(std::move(containers))
    , found(std::move(found))
    , answers([this] { onAnswersChanged(); }, shared::LongestWaitForEcho)
{
    connect(this->found.get(), &TDepotSearchDetailListStorage::detailListChanged, this,
            &TFoundObjectMover::onListChanged);
    connect(this->containers.get(), &TContainerStorage::waitingEnded, this, [this] { answers.forget(); });
}

void TFoundObjectMover::move(const GameclientMessageMoveObject& message)
{
    if (!isFound(message.source())) {
        emit sendMoveObject(message);
        return;
    }
    waiting.push_back({message, objectAt(*containers, message.destination())});
    sendNext();
}

void TFoundObjectMover::onAnswersChanged()
{
    if (answers.haveNotCome())
        waiting.clear();
    QMetaObject::invokeMethod(this, &TFoundObjectMover::sendNext, Qt::QueuedConnection);
}

void TFoundObjectMover::sendNext()
{
    if (!waiting.empty() && !answers.areOnTheWay()) {
        followReceiver(*containers, waiting.front().receiver, *waiting.front().message.mutable_destination());
        sent = std::move(waiting.front().message);
        waiting.pop_front();
        searchedType = found->getTypeID();
        leavesList = takesWholeObject(sent);
        containers->expectRefusal();
        answers.ask();
        emit sendMoveObject(sent);
    }
    updateLeavingObjects();
}

void TFoundObjectMover::updateLeavingObjects() const
{
    TObjects leaving;
    for (const TDrag& drag : waiting) {
        if (takesWholeObject(drag.message))
            leaving.push_back(objectOf(drag.message));
    }
    if (answers.areOnTheWay() && leavesList)
        leaving.push_back(objectOf(sent));
    found->getLeavingObjects()->set(leaving);
}

TObjectPointer TFoundObjectMover::objectOf(const GameclientMessageMoveObject& move) const
{
    const TObjects& list = move.source().has_depot_search_depot() ? found->getDepotObjects() : found->getInboxObjects();
    const quint32 index = indexOf(move.source());
    return index < list.size() ? list[index] : nullptr;
}

bool TFoundObjectMover::takesWholeObject(const GameclientMessageMoveObject& move) const
{
    const TObjectPointer object = objectOf(move);
    const auto* const stack = dynamic_cast<const appearances::TCumulativeObjectAppearanceInstance*>(object.get());
    return !stack || move.count() >= stack->getCount();
}

void TFoundObjectMover::onListChanged()
{
    if (found->getTypeID() != searchedType)
        waiting.clear();
    if (answers.areOnTheWay()) {
        if (std::exchange(leavesList, false))
            moveUpBehindSent();
        answers.receive();
    }
    updateLeavingObjects();
}

void TFoundObjectMover::moveUpBehindSent()
{
    const quint32 gone = indexOf(sent.source());
    const auto isInSameList = [this](const TDrag& drag) {
        return drag.message.source().place_case() == sent.source().place_case();
    };
    std::erase_if(waiting,
                  [&](const TDrag& drag) { return isInSameList(drag) && indexOf(drag.message.source()) == gone; });
    for (TDrag& drag : waiting) {
        if (const quint32 index = indexOf(drag.message.source()); isInSameList(drag) && index > gone)
            setIndex(*drag.message.mutable_source(), index - 1);
    }
}

}

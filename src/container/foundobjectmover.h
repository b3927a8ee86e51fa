#pragma once

#include "container/containertypes.h"
#include "shared/awaitedanswers.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

#include <deque>
#include <QObject>

namespace velmo::container {

class TContainerStorage;
class TDepotSearchDetailListStorage;

/// Takes out of the depot what its search has found, one after the other: a message names an object by its place in the
/// list, which the server tells anew after each move. If it doesn't, the others stay. All other moves pass at once.
class TFoundObjectMover : public QObject {
    Q_OBJECT

public:
    TFoundObjectMover(std::shared_ptr<TContainerStorage> containers,
                      std::shared_ptr<const TDepotSearchDetailListStorage> found);

public slots:
    void move(const velmo::protobuf::protocol::GameclientMessageMoveObject& message);

signals:
    /// To TObjectMover.
    void sendMoveObject(const velmo::protobuf::protocol::GameclientMessageMoveObject& message);

private:
    struct TDrag {
        protobuf::protocol::GameclientMessageMoveObject message;
        TObjectPointer receiver;
    };

    void onAnswersChanged();
    void sendNext();
    void onListChanged();
    void moveUpBehindSent();
    void updateLeavingObjects() const;
    TObjectPointer objectOf(const protobuf::protocol::GameclientMessageMoveObject& move) const;
    bool takesWholeObject(const protobuf::protocol::GameclientMessageMoveObject& move) const;

    const std::shared_ptr<TContainerStorage> containers;
    const std::shared_ptr<const TDepotSearchDetailListStorage> found;
    std::deque<TDrag> waiting;
    /// The last one.
    protobuf::protocol::GameclientMessageMoveObject sent;
    quint16 searchedType = 0;
    bool leavesList = false;
    shared::TAwaitedAnswers<> answers;
};

}

#pragma once

#include "container/containertypes.h"
#include "network/messagequeuefwd.h"
#include "shared/awaitedanswers.h"
#include "velmoprotobuf/protocol/clientcontainers.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

#include <deque>

namespace velmo::container {

class TContainerStorage;

/// Sends the moves of objects, and sees to it that the server moves what the player has dragged. A message names an
/// object by its slot in a window, and each move changes the slots of others. So on a slow line, a move waits here
/// until the windows show what the one before has changed, and names the slots as they are then. Meanwhile the player
/// no longer sees it in its old place: the storage's TLeavingObjects tell the windows. What has gone is not moved
/// again. Whatever closes a window, or shows something else in it, comes after the moves into it and out of it. When
/// the server is silent, nobody knows the slots as it will see them, and what waits to be moved stays where it is.
class TObjectMover : public QObject {
    Q_OBJECT

public:
    explicit TObjectMover(std::shared_ptr<TContainerStorage> containers);

    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    /// Its slots are those that the player sees.
    void move(const velmo::protobuf::protocol::GameclientMessageMoveObject& message);
    /// What opens no window is sent at once.
    void use(const velmo::protobuf::protocol::GameclientMessageUseObject& message);
    void close(const velmo::protobuf::protocol::GameclientMessageCloseContainer& message);
    void goUp(const velmo::protobuf::protocol::GameclientMessageUpContainer& message);
    void turnPage(const velmo::protobuf::protocol::GameclientMessageSeekInContainer& message);

signals:
    void sendMoveObject(const velmo::protobuf::protocol::GameclientMessageMoveObject& message);
    void sendUseObject(const velmo::protobuf::protocol::GameclientMessageUseObject& message);
    void sendCloseContainer(const velmo::protobuf::protocol::GameclientMessageCloseContainer& message);
    void sendUpContainer(const velmo::protobuf::protocol::GameclientMessageUpContainer& message);
    void sendSeekInContainer(const velmo::protobuf::protocol::GameclientMessageSeekInContainer& message);

private:
    struct TMove {
        protobuf::protocol::GameclientMessageMoveObject message;
        // What the player has seen in the places that the message names.
        TObjectPointer object;
        TObjectPointer receiver;
        /// In place of a move: what comes after those before it. The message then names the windows that it is about.
        std::function<void()> successor;

        bool isAbout(TContainerID window) const;
        bool takesAll() const;
        bool goesIntoBag() const;
        bool staysInWindow() const;
        /// What lies behind it moves up.
        bool leavesWindow() const;
    };

    void afterMoves(quint32 window, std::function<void()> successor);
    void afterMoves(const TMove& successor);
    void onContainerUpdated(TContainerID id, bool isNewContainer);
    void onContainerRemoved(TContainerID id);
    void onAnswersChanged();
    void sendNext();
    /// The answer on the way may change a slot that it names.
    bool mustWait(const TMove& move) const;
    void send(TMove move);
    void updateLeavingObjects() const;
    bool mayChange(const TMove& move, const protobuf::protocol::ObjectPosition& place) const;
    /// Until then, the server has changed the window for another reason.
    bool hasLeft(const TMove& move) const;
    /// Whether the window may show the bag that the object is dropped onto. Nothing tells which of several equal bags
    /// it shows.
    bool mayShowReceiver(const TMove& move, TContainerID window) const;
    bool isReceiverOpen(const TMove& move) const;
    bool changesWindows(const TMove& move) const;

    const std::shared_ptr<TContainerStorage> containers;
    std::deque<TMove> waiting;
    /// The last of all.
    TMove sent;
    shared::TAwaitedAnswers<> answers;
};

}

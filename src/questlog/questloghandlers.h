#pragma once

#include "input/gameaction.h"
#include "network/messagequeuefwd.h"
#include "questlog/questlogstorage.h"

#include <memory>

namespace velmo::shared {
class IClockService;
}

namespace velmo::questlog {

/// Asks the server for quests, and brings what it tells into their storage.
class TQuestLogProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TQuestLogProtocolMessageHandler(std::shared_ptr<TQuestLogStorage> storage,
                                    std::shared_ptr<shared::IClockService> clock);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    void requestQuestLog();
    void requestQuestLine(int questLineId);

    void handleQuestLogMessage(const protobuf::protocol::GameserverMessageQuestLog& message);
    void handleQuestLineMessage(const protobuf::protocol::GameserverMessageQuestLine& message);
    void handleTrackedQuestflagsMessage(const protobuf::protocol::GameserverMessageTrackQuestflags& message);

signals:
    void sendGetQuestLog(const velmo::protobuf::protocol::GameclientMessageGetQuestLog& message);
    void sendGetQuestLine(const velmo::protobuf::protocol::GameclientMessageGetQuestLine& message);

private:
    const std::shared_ptr<TQuestLogStorage> storage;
    const std::shared_ptr<shared::IClockService> clock;
};

/// Tells the server which steps to track: the whole set after login, and again whenever the player changes it. They are
/// tracked once the server says so.
class TQuestLogGameActionHandler : public QObject {
    Q_OBJECT

public:
    explicit TQuestLogGameActionHandler(std::shared_ptr<TQuestLogStorage> storage) : storage(std::move(storage)) {}

    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

signals:
    void sendTrackQuestflags(const velmo::protobuf::protocol::GameclientMessageTrackQuestflags& message);

private:
    const std::shared_ptr<TQuestLogStorage> storage;
};

}

#include "questlog/questloghandlers.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/quests.pb.h"

namespace velmo::questlog {

using namespace protobuf::protocol;

TQuestLogProtocolMessageHandler::TQuestLogProtocolMessageHandler(std::shared_ptr<TQuestLogStorage> storage,
                                                                 std::shared_ptr<shared::IClockService> clock)
    : storage(std::move(storage)), clock(std::move(clock))
{
}

void TQuestLogProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TQuestLogProtocolMessageHandler;
    receive(queue, this, &T::handleQuestLogMessage, &T::handleQuestLineMessage, &T::handleTrackedQuestflagsMessage);
}

void TQuestLogProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TQuestLogProtocolMessageHandler::sendGetQuestLog,
         &TQuestLogProtocolMessageHandler::sendGetQuestLine);
}

void TQuestLogProtocolMessageHandler::requestQuestLog()
{
    emit sendGetQuestLog({});
}

void TQuestLogProtocolMessageHandler::requestQuestLine(int questLineId)
{
    GameclientMessageGetQuestLine message;
    message.set_quest_id(quint32(questLineId));
    emit sendGetQuestLine(message);
}

void TQuestLogProtocolMessageHandler::handleQuestLogMessage(const GameserverMessageQuestLog& message)
{
    std::vector<TQuestLineData> lines;
    for (const QuestLine& line : message.quest_lines())
        lines.push_back({int(line.quest_line_id()), QString::fromStdString(line.quest_line_name()), line.completed()});
    storage->setQuestLines(std::move(lines));
}

void TQuestLogProtocolMessageHandler::handleQuestLineMessage(const GameserverMessageQuestLine& message)
{
    std::vector<TQuestLinePartData> parts;
    for (const QuestFlag& part : message.quest_flags())
        parts.push_back({quint16(part.questflag_id()), QString::fromStdString(part.name()),
                         QString::fromStdString(part.description())});
    storage->setQuestLineParts(int(message.quest_line_id()), std::move(parts));
}

void TQuestLogProtocolMessageHandler::handleTrackedQuestflagsMessage(const GameserverMessageTrackQuestflags& message)
{
    const qint64 now = clock->nowMilliseconds();
    std::vector<TTrackedQuestflagData> questflags;
    for (const QuestflagInfo& info : message.questflags())
        questflags.push_back({.questflagId = quint16(info.questflag_id()),
                              .questLineName = QString::fromStdString(info.quest_line_name()),
                              .questLinePart = QString::fromStdString(info.quest_line_part()),
                              .description = QString::fromStdString(info.description()),
                              .lastUpdate = message.is_full_list() ? 0 : now});
    if (message.is_full_list()) {
        storage->setCanTrackAdditionalQuestflags(message.value_2() != 0);
        storage->setTrackedQuestflags(std::move(questflags));
    } else {
        for (const TTrackedQuestflagData& questflag : questflags)
            storage->addOrUpdateTrackedQuestflag(questflag);
    }
}

void TQuestLogGameActionHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TQuestLogGameActionHandler::sendTrackQuestflags);
}

void TQuestLogGameActionHandler::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    input::act(action, this, [this](const input::TGameActionChangeTrackedQuestflags& change) {
        std::set<quint16> questflagIds = storage->getSentQuestflags();
        for (const quint16 id : change.questflagIds) {
            if (change.remove)
                questflagIds.erase(id);
            else
                questflagIds.insert(id);
        }
        storage->setSentQuestflags(questflagIds);
        GameclientMessageTrackQuestflags message;
        for (const quint16 id : questflagIds)
            message.add_quest_ids(id);
        emit sendTrackQuestflags(message);
    });
}

}

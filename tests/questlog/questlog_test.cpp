#include "input/gameactions.h"
#include "manualclock.h"
#include "questlog/questloghandlers.h"
#include "velmoprotobuf/protocol/quests.pb.h"

#include <gmock/gmock.h>

using namespace velmo::questlog;
using namespace velmo::protobuf::protocol;
using testing::ElementsAre;
using velmo::input::TGameActionChangeTrackedQuestflags;

namespace {

QuestflagInfo step(int id, const char* description, const char* quest = "")
{
    QuestflagInfo info;
    info.set_questflag_id(quint32(id));
    info.set_quest_line_name(quest);
    info.set_description(description);
    return info;
}

GameserverMessageTrackQuestflags tracked(const std::vector<QuestflagInfo>& steps, bool isFullList = true)
{
    GameserverMessageTrackQuestflags message;
    message.set_is_full_list(isFullList);
    message.set_value_2(1);
    for (const QuestflagInfo& info : steps)
        *message.add_questflags() = info;
    return message;
}

class QuestLog : public testing::Test {
protected:
    std::shared_ptr<TQuestLogStorage> storage = std::make_shared<TQuestLogStorage>();
    TQuestLogProtocolMessageHandler handler{storage, std::make_shared<TManualClock>()};
};

}

TEST_F(QuestLog, NewsOfATrackedStepReachTrackerAndLog)
{
    GameserverMessageQuestLog log;
    log.add_quest_lines()->set_quest_line_id(2);
    handler.handleQuestLogMessage(log);
    GameserverMessageQuestLine line;
    line.set_quest_line_id(2);
    line.add_quest_flags()->set_questflag_id(202);
    handler.handleQuestLineMessage(line);
    line.set_quest_line_id(77);
    handler.handleQuestLineMessage(line);

    handler.handleTrackedQuestflagsMessage(tracked({step(202, "0 of 5", "Rats")}));
    EXPECT_TRUE(storage->canTrackAdditionalQuestflags());
    EXPECT_EQ(storage->getTrackedQuestflags()[0].lastUpdate, 0);

    int changedLines = 0;
    QObject::connect(storage.get(), &TQuestLogStorage::questLinePartsChanged, [&] { ++changedLines; });
    handler.handleTrackedQuestflagsMessage(tracked({step(202, "1 of 5"), step(401, "Ask the smith.")}, false));
    const auto& steps = storage->getTrackedQuestflags();
    ASSERT_EQ(steps.size(), 2);
    EXPECT_EQ(steps[0].questLineName, "Rats") << "a single update doesn't name the quest";
    EXPECT_EQ(steps[0].description, "1 of 5");
    EXPECT_GT(steps[0].lastUpdate, 0);
    EXPECT_EQ(storage->getQuestLines()[0].parts[0].description, "1 of 5");
    EXPECT_EQ(changedLines, 1);
}

TEST_F(QuestLog, TheServerHearsTheWholeNewSet)
{
    handler.handleTrackedQuestflagsMessage(tracked({step(202, ""), step(401, "")}));
    TQuestLogGameActionHandler actions(storage);
    std::vector<std::vector<quint32>> sent;
    QObject::connect(&actions, &TQuestLogGameActionHandler::sendTrackQuestflags, [&](const auto& message) {
        sent.emplace_back(message.quest_ids().begin(), message.quest_ids().end());
    });

    constexpr bool Remove = true;
    actions.handleGameAction(
        velmo::input::makeGameAction<TGameActionChangeTrackedQuestflags>(std::vector<quint16>{301, 202}, !Remove));
    actions.handleGameAction(
        velmo::input::makeGameAction<TGameActionChangeTrackedQuestflags>(std::vector<quint16>{202}, Remove));
    EXPECT_THAT(sent, ElementsAre(ElementsAre(202, 301, 401), ElementsAre(301, 401)));
    EXPECT_EQ(storage->getTrackedQuestflags().size(), 2) << "until the server has answered";

    handler.handleTrackedQuestflagsMessage(tracked({step(202, "1 of 5")}, false));
    actions.handleGameAction(
        velmo::input::makeGameAction<TGameActionChangeTrackedQuestflags>(std::vector<quint16>{401}, Remove));
    EXPECT_THAT(sent.back(), ElementsAre(301)) << "news of a step answer nothing";

    handler.handleTrackedQuestflagsMessage(tracked({step(202, "")}));
    actions.handleGameAction(
        velmo::input::makeGameAction<TGameActionChangeTrackedQuestflags>(std::vector<quint16>{401}, !Remove));
    EXPECT_THAT(sent.back(), ElementsAre(202, 401)) << "the server's own word counts";
}

TEST_F(QuestLog, TrackedStepsAreRemembered)
{
    handler.handleTrackedQuestflagsMessage(tracked({step(202, "5 rats"), step(65535, "")}));
    TQuestLogStorage later;
    later.fromJson(storage->toJson());
    ASSERT_EQ(later.getTrackedQuestflags().size(), 2);
    EXPECT_EQ(later.getTrackedQuestflags()[1].questflagId, 65535);
    later.fromJson({{"trackedQuests", "nonsense"}});
    EXPECT_TRUE(later.getTrackedQuestflags().empty());
}

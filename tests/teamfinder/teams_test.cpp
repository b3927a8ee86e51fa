#include "chat/whiteblacklist.h"
#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "gamewindow/teamfinder/teamslistmodel.h"
#include "minimap/minimapmarkerstorage.h"
#include "teamfinder/teamactivitynames.h"
#include "teamfinder/teamfinderprotocolmessagehandler.h"
#include "teamfinder/teamfinderstorage.h"
#include "teamfinder/teamsettings.h"
#include "velmoprotobuf/protocol/teamfinder.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo;
using namespace velmo::teamfinder;
using namespace velmo::protobuf::protocol;

namespace {

TTeamData team(quint16 id, const QString& leader, TTeamParameters parameters,
               ETeamFinderStatus status = TeamFinderStatusNotInTeam)
{
    if (parameters.teamSize == TTeamParameters::NotGiven)
        parameters.teamSize = parameters.freeSlots = 4;
    parameters.startTime = TTeamParameters::StartsAtOnce;
    return {id, leader, parameters, status};
}

class TeamList : public testing::Test {
protected:
    TeamList()
    {
        list.setTeams({team(1, "Edda", {.minLevel = 30, .maxLevel = 60, .activity = TQuestActivity()}),
                       team(2, "Tova", {.vocationMask = Knights | Druids, .activity = TBossActivity()}),
                       team(3, "Sable", {.minLevel = 80, .activity = TOtherActivity()}, TeamFinderStatusAccepted)},
                      names);
    }

    std::vector<int> shown() const
    {
        std::vector<int> ids;
        for (int row = 0; row < list.rowCount(); ++row)
            ids.push_back(list.index(row, 0).data(Qt::UserRole + 1).toInt());
        return ids;
    }

    TTeamfinderActivityNameResolver names{nullptr};
    gamewindow::TTeamsListSortProxyModel list;
};

class Teams : public testing::Test {
protected:
    Teams()
    {
        QObject::connect(&handler, &TTeamFinderProtocolMessageHandler::sendTeamFinderAssembleTeam,
                         [this](const GameclientMessageTeamFinderAssembleTeam& message) { sent.push_back(message); });
    }

    std::shared_ptr<TTeamFinderStorage> storage = std::make_shared<TTeamFinderStorage>();
    TTeamFinderProtocolMessageHandler handler{storage};
    std::vector<GameclientMessageTeamFinderAssembleTeam> sent;
};

}

TEST_F(TeamList, BeginsWithThePlayersOwnAndFiltersTheRest)
{
    EXPECT_EQ(shown().front(), 3);
    EXPECT_EQ(shown().size(), 3u);
    list.setFilterLevel("70");
    EXPECT_EQ(shown(), std::vector{2});
    list.setFilterLevel("");
    list.setPaladinWanted(true);
    EXPECT_EQ(shown(), (std::vector{3, 1}));
    list.setNameFilter("edd");
    EXPECT_EQ(shown(), std::vector{1});
    list.resetFilter();
    list.setShowQuests(false);
    EXPECT_EQ(shown(), (std::vector{3, 2}));
    EXPECT_EQ(list.numberOfTeams(), 3);
}

TEST_F(TeamList, FindsTeamsThatStartInTime)
{
    constexpr quint32 Wanted = 1'700'000'000;
    std::vector<TTeamData> teams;
    for (const int minutes : {-1, 0, 30, 31})
        teams.push_back({quint16(minutes + 2), "Edda", {.startTime = quint32(Wanted + 60 * minutes)}, {}});
    list.setTeams(teams, names);
    static_cast<TTeamStartTimeManager*>(list.startTimeManager())->setStartTime(Wanted);
    EXPECT_EQ(shown(), std::vector{2});
    list.setJitterTime(30);
    EXPECT_EQ(shown(), (std::vector{2, 32}));
}

TEST(TeamActivities, AreNamedAsFarAsTheyAreKnown)
{
    const TTeamfinderActivityNameResolver names{
        std::make_shared<const velmo::cyclopedia::TCyclopediaMapStaticDataStorage>(
            std::make_shared<velmo::minimap::TMinimapMarkerStorage>())};
    for (const TTeamActivity& open : {TTeamActivity(TBossActivity()), TTeamActivity(THuntActivity{0, 7}),
                                      TTeamActivity(TQuestActivity()), TTeamActivity(TOtherActivity())})
        EXPECT_EQ(names.activityName(open), qtTrId("teamfinder_unspecified_activity"));
    for (const TTeamActivity& unknown :
         {TTeamActivity(TNoActivity()), TTeamActivity(TBossActivity{9}), TTeamActivity(THuntActivity{9, 9})})
        EXPECT_EQ(names.activityName(unknown), QString());
}

TEST_F(Teams, RejectWhomThePlayerIgnores)
{
    const auto ignored = std::make_shared<velmo::chat::TWhiteBlacklist>(nullptr);
    ignored->addBlacklistEntry("Ivo", false);
    handler.setWhiteBlacklist(ignored);
    GameserverMessageTeamFinderTeamLeader message;
    for (const char* name : {"Ivo", "Edda"}) {
        TeamFinderMember& member = *message.add_members();
        member.set_character_id(quint32(message.members_size()));
        member.set_name(name);
        member.set_member_status(TeamFinderStatusRequest);
    }
    handler.handleTeamFinderTeamLeaderMessage(message);
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].character_id(), 1u);
    EXPECT_EQ(storage->getMembers().at(0).status, TeamFinderStatusRejected);
    EXPECT_EQ(storage->getMembers().at(1).status, TeamFinderStatusRequest);
}

TEST_F(Teams, GetTheMissingOneOfSizeAndFreePlaces)
{
    handler.publishTeamSettings({.teamSize = 5});
    handler.publishTeamSettings({.freeSlots = 2});
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0].settings().free_slots(), 4u);
    EXPECT_EQ(sent[1].settings().team_size(), 3u);
    handler.unlistTeam();
    EXPECT_EQ(storage->getTeamParameters(), TTeamParameters());
}

TEST_F(Teams, StandAsTheServerTells)
{
    GameserverMessageTeamFinderTeamLeader message;
    message.mutable_settings()->set_team_size(3);
    TeamFinderMember& member = *message.add_members();
    member.set_character_id(7);
    member.set_name("Ivo");
    member.set_member_status(TeamFinderStatusRequest);
    handler.handleTeamFinderTeamLeaderMessage(message);
    ASSERT_EQ(storage->getMembers().size(), 1u);
    EXPECT_EQ(storage->getMembers()[0].status, TeamFinderStatusRequest);

    handler.sendMemberStatus(7, TeamFinderStatusAccepted);
    EXPECT_EQ(storage->getMembers()[0].status, TeamFinderStatusAccepted);
    EXPECT_EQ(sent.back().answer(), quint32(TeamFinderStatusAccepted));

    QSignalSpy news(&handler, &TTeamFinderProtocolMessageHandler::ownTeamUpdateAvailable);
    message.set_result(1);
    handler.handleTeamFinderTeamLeaderMessage(message);
    EXPECT_EQ(news.count(), 1);
    EXPECT_EQ(storage->getMembers().size(), 1u);
}

TEST_F(Teams, AreJoinedByTheirWholeNumber)
{
    constexpr quint32 Team = 0x20007;
    GameserverMessageTeamFinderTeamMember message;
    for (const quint32 id : {0x10007u, Team})
        message.add_teams()->set_leader_id(id);
    handler.handleTeamFinderTeamMemberMessage(message);

    quint32 joined = 0;
    QObject::connect(&handler, &TTeamFinderProtocolMessageHandler::sendTeamFinderJoinTeam,
                     [&](const auto& join) { joined = join.leader_id(); });
    handler.joinTeam(storage->getTeams().at(1).teamId);
    EXPECT_EQ(joined, Team);
    EXPECT_EQ(storage->getTeams()[0].status, TeamFinderStatusNotInTeam);
    EXPECT_EQ(storage->getTeams()[1].status, TeamFinderStatusRequest);
}

TEST(TeamSettings, MustFitTogether)
{
    TTeamSettings settings;
    EXPECT_TRUE(settings.validate(0).isEmpty());
    settings.setMinLevel("50");
    settings.setMaxLevel("40");
    settings.setTeamSize("3");
    settings.setFreeSlots("3");
    EXPECT_EQ(settings.validate(0).size(), 2);
    settings.setMaxLevel("60");
    settings.setFreeSlots("1");
    EXPECT_TRUE(settings.validate(2).isEmpty());
    EXPECT_EQ(settings.validate(4).size(), 2);
}

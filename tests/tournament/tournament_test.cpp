#include "eventually.h"
#include "gamewindow/tournament/tournamentleaderboardpagecontroller.h"
#include "testsession.h"
#include "tournament/tournamentmessages.h"
#include "tournament/tournamentprotocolmessagehandler.h"
#include "velmoprotobuf/protocol/tournaments.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::protobuf::protocol;
using namespace velmo::tournament;

namespace {

GameserverMessageTournamentLeaderboard board(std::initializer_list<int> ranks)
{
    GameserverMessageTournamentLeaderboard message;
    message.set_info_text(R"({"reward_set":[
        {"level_range_start":1,"level_range_end":3,"velmo_coins":250,"tournament_coins":200,"voucher":3,"trophy":7},
        {"level_range_start":2,"level_range_end":10,"velmo_coins":50}]})");
    for (const int rank : ranks)
        message.add_entries()->set_rank(quint32(rank));
    return message;
}

class Tournament : public testing::Test {
protected:
    const std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    const std::shared_ptr<TTournamentInformationStorage> information =
        std::make_shared<TTournamentInformationStorage>(clock);
    const std::shared_ptr<TTournamentLeaderboardStorage> leaderboard =
        std::make_shared<TTournamentLeaderboardStorage>();
    const std::shared_ptr<TTournamentLeaderboardWidgetStorage> widget =
        std::make_shared<TTournamentLeaderboardWidgetStorage>();
    TTournamentProtocolMessageHandler handler{information, leaderboard, widget};
};

/// The page of the dialog while it is shown.
class LeaderboardPage : public Tournament {
protected:
    LeaderboardPage()
    {
        session->tournamentLeaderboardStorage = leaderboard;
        session->tournamentProtocolMessageHandler =
            std::make_shared<TTournamentProtocolMessageHandler>(information, leaderboard, widget);
        page.setGameSession(session);
        page.showDialogTab();
    }

    const std::shared_ptr<TTestSession> session = std::make_shared<TTestSession>();
    velmo::gamewindow::TTournamentLeaderboardPageController page{nullptr, nullptr};
};

}

TEST_F(Tournament, GivesEachRankTheFirstRewardThatCoversIt)
{
    struct {
        int rank, coins, vouchers, trophy;
    } const cases[] = {{1, 250, 3, 7}, {3, 250, 3, 7}, {4, 50, 0, 0}, {10, 50, 0, 0}, {11, 0, 0, 0}};
    const auto entries = convertLeaderboardEntries(board({1, 3, 4, 10, 11}));
    for (size_t i = 0; i < std::size(cases); ++i) {
        EXPECT_EQ(entries[i].reward.velmoCoins, cases[i].coins) << cases[i].rank;
        EXPECT_EQ(entries[i].reward.vouchers, cases[i].vouchers) << cases[i].rank;
        EXPECT_EQ(entries[i].reward.trophyID, cases[i].trophy) << cases[i].rank;
    }
    EXPECT_TRUE(readRewards("{ damaged").empty());
}

TEST_F(Tournament, KeepsThePageWhenOnlyItsRowsCome)
{
    auto message = board({21, 22});
    message.add_worlds()->set_world_name("Silverfen");
    message.set_selected_world("Silverfen");
    message.set_selected_page(2);
    message.set_page_count(3);
    handler.handleTournamentLeaderboardMessage(message);
    handler.handleTournamentLeaderboardMessage(board({23}));
    EXPECT_EQ(leaderboard->getPage().selectedWorld, "Silverfen");
    EXPECT_EQ(leaderboard->getPage().currentPage, 2);
    EXPECT_EQ(leaderboard->getPage().entries.size(), 1u);

    QSignalSpy updated(leaderboard.get(), &TTournamentLeaderboardStorage::tournamentLeaderboardUpdated);
    message.set_error(2);
    handler.handleTournamentLeaderboardMessage(message);
    EXPECT_EQ(leaderboard->getError(), ELeaderboardError::NoSearchResult);
    EXPECT_EQ(updated.count(), 0);
    EXPECT_EQ(leaderboard->getPage().entries.size(), 1u);
}

TEST_F(Tournament, CountsThePhaseDownToZero)
{
    GameserverMessageTournamentInformation message;
    message.mutable_phase_data()->set_remaining_phase_seconds(5);
    qint64 whenTold = -1;
    QObject::connect(information.get(), &TTournamentInformationStorage::phaseDataChanged,
                     [&] { whenTold = information->remainingPhaseSeconds(); });
    clock->milliseconds += 60'000;
    handler.handleTournamentInformationMessage(message);
    EXPECT_EQ(whenTold, 5);
    clock->milliseconds += 3000;
    EXPECT_EQ(information->remainingPhaseSeconds(), 2);
    clock->milliseconds += 10'000;
    EXPECT_EQ(information->remainingPhaseSeconds(), 0);
}

TEST_F(LeaderboardPage, ShowsRanksAlsoAfterAWorldWithoutAny)
{
    leaderboard->setError(ELeaderboardError::NoData);
    EXPECT_FALSE(page.property("dataAvailable").toBool());
    leaderboard->setPage({.entries = {{.character = "Anna"}}});
    EXPECT_TRUE(page.property("dataAvailable").toBool());
}

TEST_F(LeaderboardPage, IsAskedForAgainOnceWhenItsTimeIsOver)
{
    int requests = 0;
    QObject::connect(session->tournamentProtocolMessageHandler.get(),
                     &TTournamentProtocolMessageHandler::sendTournamentLeaderboard, [&] { ++requests; });
    const auto answer = [&](int ownRow) {
        leaderboard->setPage(
            {.refreshSeconds = 1, .entries = {{.character = "Anna"}, {.character = "Bert"}}, .selectedIndex = ownRow});
    };
    answer(0);
    EXPECT_EQ(page.property("remainingSeconds"), 1);
    EXPECT_TRUE(eventually([&] { return requests == 1; }));
    EXPECT_FALSE(page.property("showLoadingComponent").toBool()) << "the old ranks are shown meanwhile";
    QTest::qWait(1300);
    EXPECT_EQ(requests, 1);
    answer(1);
    EXPECT_EQ(page.getSelectedIndex(), 1) << "the server's choice";
}

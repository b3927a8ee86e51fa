#include "game/playerdata.h"
#include "input/gameaction.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace std::chrono_literals;
using namespace velmo::game;

TEST(PlayerData, AnnouncesTheChangesOfATurnOnce)
{
    TPlayerData player;
    QSignalSpy changed(&player, &TPlayerData::playerDataChanged);
    QSignalSpy gained(&player, &TPlayerData::experienceGainedOrLost);
    player.setMana(30);
    player.setExperience(1000);
    player.setExperience(900);
    EXPECT_EQ(changed.count(), 0);
    ASSERT_EQ(gained.count(), 1);
    EXPECT_EQ(gained[0][0], -100);
    ASSERT_TRUE(changed.wait(60'000));

    player.setMana(30);
    player.setSkill(ESkillType::Fishing, {});
    QCoreApplication::processEvents();
    EXPECT_EQ(changed.count(), 1);
    EXPECT_THROW(player.skill(ESkillType::Food), std::out_of_range);
}

TEST(PlayerData, AsksForOneScreenshotOfANarrowEscape)
{
    TPlayerData player;
    int screenshots = 0;
    QObject::connect(&player, &TPlayerData::publishGameAction, [&] { ++screenshots; });
    QSignalSpy changed(&player, &TPlayerData::playerDataChanged);
    player.setMaxHitPoints(200);

    const std::pair<quint16, int> steps[] = {{300, 0}, {8, 0}, {6, 1}, {7, 1}, {100, 1}, {0, 1}, {100, 1}, {1, 2}};
    for (const auto& [hitPoints, expected] : steps) {
        // Twice in a turn, as a busy server may tell them.
        player.setHitPoints(hitPoints);
        player.setHitPoints(hitPoints);
        ASSERT_TRUE(changed.wait(60'000));
        player.setSpeed(player.speed().value + 1);
        ASSERT_TRUE(changed.wait(60'000));
        EXPECT_EQ(screenshots, expected) << hitPoints;
        EXPECT_EQ(player.hitPointsPercent(), std::min(hitPoints / 2, 100));
    }
}

TEST(PlayerData, CountsTheTournamentsTimeDown)
{
    using enum ETournamentPlaytimeType;
    for (const auto& [type, entire] : {std::pair(DailyOnly, 10s), {EntireOnly, 7s}, {DailyAndEntire, 9s}}) {
        TPlayerData player;
        player.setTournamentPlaytime(type, 2s, 10s);
        for (int beat = 0; beat < 3; ++beat)
            player.onAutomaticRemainingTournamentPlaytimeReductionTimerBeat();
        EXPECT_EQ(player.dailyRemainingTournamentPlaytime(), 0s);
        EXPECT_EQ(player.entireRemainingTournamentPlaytime(), entire);
    }
}

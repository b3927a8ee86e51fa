#include "analysers/damageinputstorage.h"
#include "analysers/huntingsessionstorage.h"
#include "analysers/impactstorage.h"
#include "analysers/partyhuntstorage.h"
#include "analysers/progressstorage.h"
#include "input/gameactions.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::cyclopedia;

namespace {

constexpr qint64 Start = 1'800'000'000'000;
constexpr qint64 Minute = 60'000;
constexpr int Fire = 1;

}

TEST(ImpactStorage, TellsTheSessionFromTheLastHour)
{
    TImpactStorage impact;
    impact.onTimeTick(Start);
    EXPECT_FALSE(impact.isActive());

    impact.addDamage(500, Fire, Start);
    EXPECT_DOUBLE_EQ(impact.sessionDamagePerSecond(), 500) << "a session lasts a second at least";
    EXPECT_DOUBLE_EQ(impact.recentDamagePerSecond(), 62.5);
    impact.onTimeTick(Start + 10'000);
    EXPECT_DOUBLE_EQ(impact.sessionDamagePerSecond(), 50);
    EXPECT_DOUBLE_EQ(impact.sessionMaxDamagePerSecond(), 500);

    const QSignalSpy told(&impact, &TImpactStorage::damageDataChanged);
    impact.onTimeTick(Start + 61 * Minute);
    EXPECT_EQ(told.count(), 1) << "nothing has been hit, and still less is shown";
    EXPECT_EQ(impact.recentDamageSum(), 0u);
    EXPECT_EQ(impact.recentDamageByType()[Fire], 0u);
    EXPECT_EQ(impact.sessionDamageSum(), 500u);
    EXPECT_EQ(impact.sessionDamageByType()[Fire], 500u);

    impact.reset();
    impact.addHealing(7, Start + 61 * Minute);
    EXPECT_EQ(impact.sessionDamageSum(), 0u);
    EXPECT_EQ(impact.recentHealingSum(), 7u);
    EXPECT_EQ(impact.damageAllTimeMax(), 500u);
}

TEST(ImpactStorage, SurvivesAClockThatJumps)
{
    TImpactStorage impact;
    impact.addDamage(100, Fire, Start);
    // The time of a frame is ahead of that of the next blow.
    impact.onTimeTick(Start + 1'005);
    impact.addDamage(100, Fire, Start + 995);
    EXPECT_EQ(impact.recentDamageSum(), 200u);

    impact.onTimeTick(Start + 10'000);
    impact.addDamage(100, Fire, Start - 60 * Minute);
    EXPECT_EQ(impact.sessionDamageSum(), 300u);
    EXPECT_EQ(impact.recentDamageSum(), 100u);
    EXPECT_EQ(impact.sessionLength(), 10'000);
}

TEST(ImpactStorage, TakesAScreenshotOfANewBestHit)
{
    TImpactStorage impact;
    std::vector<int> events;
    QObject::connect(&impact, &TImpactStorage::publishGameAction, [&](const auto& action) {
        events.push_back(dynamic_cast<const velmo::input::TGameActionTakeAutomaticScreenshot&>(*action).event);
    });
    impact.fromJson({{"maxDamageImpact", 99}, {"maxHealingImpact", -5}, {"dpsGaugeTargetValue", "x"}});
    EXPECT_EQ(impact.getOptions().dpsGaugeTargetValue, 100);
    impact.addDamage(99, Fire, Start);
    impact.addDamage(100, Fire, Start);
    impact.addDamage(100, Fire, Start);
    impact.addHealing(1, Start);
    EXPECT_EQ(events, (std::vector{50, 51}));
    EXPECT_EQ(impact.toJson()["maxDamageImpact"], 100);
}

TEST(ImpactStorage, TellsOfBothKindsWhenOtherFiguresAreShown)
{
    TImpactStorage impact;
    QSignalSpy damageChanged(&impact, &TImpactStorage::damageDataChanged);
    QSignalSpy healingChanged(&impact, &TImpactStorage::healingDataChanged);
    impact.setShowSessionValues(true);
    EXPECT_EQ(damageChanged.count(), 1);
    EXPECT_EQ(healingChanged.count(), 1);
}

TEST(Analysers, KeepTheTargetsThatThePlayerHasSetOrNot)
{
    for (const double target : {0.0, 1.0, 1500.0}) {
        TImpactStorage impact;
        impact.setOption(&TImpactOptions::hpsGaugeTargetValue, target);
        TProgressStorage progress;
        progress.setExperienceGaugeTargetValue(target / 3600);
        const QJsonObject impactFile = impact.toJson();
        const QJsonObject progressFile = progress.toJson();
        impact.fromJson(impactFile);
        progress.fromJson(progressFile);
        EXPECT_EQ(impact.getOptions().dpsGaugeTargetValue, 0);
        EXPECT_EQ(impact.getOptions().hpsGaugeTargetValue, target);
        EXPECT_DOUBLE_EQ(progress.experienceGaugeTargetValue(), target / 3600);
    }
}

TEST(DamageInputStorage, KeepsTheStrongestAttackersAndFiveMinutes)
{
    TDamageInputStorage damage;
    for (const auto& [name, amount] : {std::pair("Wolf", 30), {"Bat", 10}, {"Bear", 60}})
        damage.addDamageInput(amount, 0, name, Start);
    damage.onTimeTick(Start);
    EXPECT_EQ(damage.highestDamagePerSecond(), 100u);
    EXPECT_EQ(damage.shownFigures().topSources.front().name, "Wolf") << "few stay in their order";

    for (const auto& [name, amount] : {std::pair("Imp", 5), {"Ant", 20}, {"", 20}, {"Wolf", 1}})
        damage.addDamageInput(amount, Fire, name, Start + 5 * Minute);
    const auto names = [&] {
        QStringList list;
        for (const auto& source : damage.shownFigures().topSources)
            list << source.name;
        return list;
    };
    damage.onTimeTick(Start + 5 * Minute);
    EXPECT_EQ(names(), (QStringList{"Bear", "Wolf", "", "Ant", "Bat"}));
    EXPECT_EQ(damage.shownFigures().total, 146u);

    damage.onTimeTick(Start + 5 * Minute + 402);
    EXPECT_EQ(names(), (QStringList{"Imp", "Ant", "", "Wolf"}));
    EXPECT_EQ(damage.shownFigures().total, 46u);
    damage.setShowSessionValues(true);
    EXPECT_EQ(damage.shownFigures().total, 146u);
    EXPECT_EQ(damage.shownFigures().topSources[1].byType, (TDamageByType{{0, 30}, {Fire, 1}}));
}

TEST(ProgressStorage, CountsCompletedSecondsOnly)
{
    TProgressStorage progress;
    progress.onExperienceGained(900, Start);
    EXPECT_EQ(progress.getExperiencePerSecond(), 0);
    progress.advanceTo(Start + 1000);
    EXPECT_NEAR(progress.getExperiencePerSecond(), 1.998, 0.001);
    double maximum = 1;
    const TGraphValues graph = progress.getExperienceGraph(maximum);
    EXPECT_DOUBLE_EQ(graph.back(), progress.getExperiencePerHour());
    EXPECT_EQ(graph[58], 0);
    EXPECT_GE(maximum, graph.back());

    progress.onExperienceGained(-1000, Start + 1000);
    EXPECT_EQ(progress.getAccumulatedExperience(), -100);
    // Eight hours later only the sum is left.
    progress.advanceTo(Start + 8 * 60 * Minute);
    EXPECT_EQ(progress.getExperiencePerSecond(), 0);
    EXPECT_EQ(progress.getAccumulatedExperience(), -100);
}

TEST(HuntingSessionStorage, CountsKillsAndTheTime)
{
    const auto progress = std::make_shared<TProgressStorage>();
    THuntingSessionStorage hunt(progress);
    QSignalSpy lengthChanged(&hunt, &THuntingSessionStorage::sessionLengthChanged);
    hunt.onTimeTick(Start);
    hunt.onTimeTick(Start + 1000);
    EXPECT_EQ(lengthChanged.count(), 1);
    hunt.onTimeTick(Start + 1001);
    EXPECT_EQ(lengthChanged.count(), 2);

    hunt.onTimeTick(Start + 10 * Minute);
    hunt.onTimeTick(Start - 90 * Minute);
    hunt.onTimeTick(Start - 80 * Minute);
    EXPECT_EQ(hunt.sessionLength() / Minute, 20) << "also over a clock that was set back";

    hunt.addKill("Wolf");
    hunt.addKill("Wolf");
    EXPECT_EQ(hunt.getKilledMonsters(), (std::map<QString, int>{{"Wolf", 2}}));
    progress->onExperienceGained(5, Start);
    hunt.reset();
    EXPECT_TRUE(hunt.getKilledMonsters().empty());
    EXPECT_EQ(hunt.sessionLength(), 0);
    EXPECT_EQ(progress->getAccumulatedExperience(), 0);
}

TEST(PartyHuntStorage, FillsInNamesAndAnnouncesRealChanges)
{
    TPartyHuntStorage party;
    QSignalSpy changed(&party, &TPartyHuntStorage::partyHuntDataChanged);
    party.setPartyHuntData({}, {});
    EXPECT_EQ(changed.count(), 0);

    const std::vector<TPartyMemberData> members = {{.characterID = 1, .gain = 10, .waste = 30}, {.characterID = 2}};
    party.setPartyHuntData(members, {{1, "Aldric"}});
    party.setPartyHuntData(members, {});
    EXPECT_EQ(changed.count(), 1);
    EXPECT_EQ(party.getMembers()[0].name, "Aldric");
    EXPECT_FALSE(party.getMembers()[1].name.isEmpty());
    EXPECT_EQ(party.getMembers()[0].balance, -20);
    EXPECT_EQ(party.totalBalance(), -20);
}

TEST(PartyHuntStorage, ItsClockStopsForWhoLeaves)
{
    TPartyHuntStorage party;
    party.setPlayerInParty(true, 1000);
    EXPECT_EQ(party.sessionEnd(4000), 4000);
    party.setPlayerInParty(false, 5000);
    // Invited by another one.
    party.setPlayerInParty(false, 6000);
    EXPECT_EQ(party.sessionEnd(9000), 5000);
}

#include "game/playerdata.h"
#include "game/skills/skillentryvalues.h"
#include "game/skills/skillswidgetentryupdater.h"

#include <gtest/gtest.h>

using namespace std::chrono_literals;
using namespace velmo::game;
using enum ESkillType;
using TEntry = TSkillsWidgetEntryData;

namespace {

class SkillRows : public testing::Test {
protected:
    SkillRows() { updater.playerData = player; }

    const TEntry& row(ESkillType type, TEntry::ESeparatorType kind = TEntry::NONE)
    {
        updater.updateEntry(entry.emplace(type, kind));
        return *entry;
    }
    std::string value(ESkillType type) { return row(type).getValueString().toStdString(); }
    std::string tooltip(ESkillType type) { return row(type).getTooltip().toStdString(); }

    const std::shared_ptr<TPlayerData> player = std::make_shared<TPlayerData>();
    TSkillsWidgetEntryUpdater updater;
    std::optional<TEntry> entry;
};

}

TEST_F(SkillRows, TellHowFarTheNextLevelIs)
{
    EXPECT_EQ(remainingExperienceToLevel(2, 0), 100);
    EXPECT_EQ(remainingExperienceToLevel(6, 1499), 1);
    EXPECT_EQ(remainingExperienceToLevel(6, 1501), 0);

    player->setLevel(10);
    player->setExperience(9400);
    EXPECT_EQ(value(Experience), "9,400");
    EXPECT_EQ(tooltip(Experience), "3,600 experience to the next level");

    struct TSlow : velmo::cyclopedia::IExperiencePerHourProvider {
        double getExperiencePerHour() const override { return 45.9; }
        double getExperiencePerMinute() const override { return 0.765; }
    };
    updater.experiencePerHourProvider = std::make_shared<TSlow>();
    EXPECT_TRUE(row(Experience).getTooltip().contains(QRegExp("45 an hour.* 80 .* 0 "))) << tooltip(Experience);
}

TEST_F(SkillRows, ExplainBonusesButColourOnlyThoseBeyondLoyalty)
{
    const struct {
        TSkillValue skill;
        const char* tooltip;
        TEntry::EValueColorType color;
    } cases[] = {
        {{60, 60, 60, 37.5}, "62.50% to the next level", TEntry::DEFAULT},
        {{62, 60, 62, 100}, "62 = 60 +2 for loyalty\n0.00% to the next level", TEntry::DEFAULT},
        {{65, 60, 62, 0}, "65 = 60 +3 +2 for loyalty\n100.00% to the next level", TEntry::MODIFIER_POSITIVE},
        {{55, 60, 60, 0}, "55 = 60 -5\n100.00% to the next level", TEntry::MODIFIER_NEGATIVE},
        {{0, 60, 60, 0}, "0 = 60 -60\n100.00% to the next level", TEntry::MODIFIER_ZERO},
    };
    for (const auto& c : cases) {
        player->setSkill(Shielding, c.skill);
        EXPECT_EQ(tooltip(Shielding), c.tooltip);
        EXPECT_EQ(row(Shielding).getValueStringColor(), c.color) << c.tooltip;
    }
    EXPECT_EQ(row(Shielding).getIconSource(), "image://skills-icons/7");
    EXPECT_EQ(row(FistFighting).getIconSource(), "image://skills-icons/0");
}

TEST_F(SkillRows, AddUpTheGainRateAndLightUpOnceWhenItChanges)
{
    const struct {
        TExperienceGainFactors factors;
        const char* rate;
        TEntry::EValueColorType color;
        bool lightsUp;
    } steps[] = {
        {{}, "100%", TEntry::DEFAULT, false},
        {{.storeBoost = 0.5, .huntingFactor = 1.5}, "225%", TEntry::MODIFIER_POSITIVE, true},
        {{.lowLevelBonus = 1.25}, "225%", TEntry::MODIFIER_POSITIVE, false},
        {{.huntingFactor = 0.5}, "50%", TEntry::MODIFIER_NEGATIVE, true},
        {{.tournamentBonus = -1.5}, "0%", TEntry::MODIFIER_ZERO, true},
    };
    TEntry gain(ExperienceGain);
    for (const auto& step : steps) {
        player->setExperienceGainFactors(step.factors);
        updater.updateEntry(gain);
        EXPECT_EQ(gain.getValueString().toStdString(), step.rate);
        EXPECT_EQ(gain.getValueStringColor(), step.color) << step.rate;
        EXPECT_EQ(gain.hasChangeHighlight(), step.lightsUp) << step.rate;
    }

    player->setExperienceGainFactors({.storeBoost = 0.5, .huntingFactor = 0.5});
    player->setStoreXpBoostRemaining(61s);
    EXPECT_EQ(tooltip(ExperienceGain), "You gain 75% of the usual experience.\nThis world: 100%\n"
                                       "XP boost: +50% for another 00:02\nTired: all of it times 0.5");
}

TEST_F(SkillRows, ShowTimesAsClockFaces)
{
    for (const auto& [minutes, text, color] : {std::tuple{2341min, "39:01", QColor(Qt::green)},
                                               {2340min, "39:00", QColor(192, 96, 0)},
                                               {840min, "14:00", QColor(Qt::red)}}) {
        player->setStamina(minutes);
        EXPECT_EQ(value(Stamina), text);
        EXPECT_EQ(row(Stamina).getProgressBarColor(), color) << text;
    }
    player->setTournamentPlaytime(ETournamentPlaytimeType::DailyAndEntire, 89s, 90s);
    EXPECT_EQ(value(DailyRemainingTournamentPlaytime), "00:01");
    EXPECT_EQ(value(EntireRemainingTournamentPlaytime), "00:02");
}

TEST_F(SkillRows, WarnOfAFullLoadWhateverTheBoost)
{
    player->setBaseCapacity(100000);
    player->setCapacity(120000);
    EXPECT_EQ(row(Capacity).getValueStringColor(), TEntry::MODIFIER_ZERO);
    player->setFreeCapacity(550);
    EXPECT_EQ(row(Capacity).getValueStringColor(), TEntry::MODIFIER_POSITIVE);
    EXPECT_EQ(tooltip(Capacity), "1,200 = 1,000 +200\nCapacity: 5 of 1,200");
}

TEST_F(SkillRows, GiveAHeadingTheTooltipOfItsGroup)
{
    player->setSkill(LifeLeechChance, {10});
    player->setSkill(LifeLeechAmount, {25});
    const TEntry& heading = row(LifeLeechChance, TEntry::CAPTION);
    EXPECT_EQ(heading.getCaption(), "Life Leech");
    EXPECT_EQ(heading.getValueString(), "");
    EXPECT_EQ(heading.getTooltip(), "10% of your hits give you 25% of their damage as hit points.");
    EXPECT_EQ(value(LifeLeechAmount), "25%");
}

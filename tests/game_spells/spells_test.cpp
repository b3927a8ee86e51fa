#include "game/spells/cooldownstorage.h"
#include "game/spells/runetable.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::game;
using velmo::creatures::EVocation;

namespace {
constexpr qint64 Now = 10000;
constexpr ESpell MendWounds{1}, ConjureHealingRune{4};
constexpr quint16 HealingRune = 3152;
}

TEST(SpellTable, HasSoundRows)
{
    std::set<int> icons;
    for (const auto& [id, spell] : getSpellTable()) {
        SCOPED_TRACE(spell.formulaRaw.toStdString());
        EXPECT_TRUE(icons.insert(spell.iconIndex).second);
        EXPECT_LE(spell.iconIndex, 146);
        EXPECT_EQ(spell.cooldownSecondaryGroup != 0, spell.groupSecondary != ESpellGroup::None);
        EXPECT_EQ(findSpellByWords(getSpellWords(id, "x")).spell, id);
        quint16 rune = 0;
        EXPECT_EQ(findRuneTypeForSpell(id, rune), spell.type == RuneSpell);
        EXPECT_EQ(isRuneType(rune), spell.type == RuneSpell);
    }
    EXPECT_EQ(icons.size(), 144u);
    EXPECT_EQ(getRuneTable().size(), 36u);
    EXPECT_EQ(findSpell(ESpell(2))->name, "spell_name_exura_gran") << "no translation is loaded";
    EXPECT_EQ(professionsFromMask(19), std::set({EVocation::Knight, EVocation::Druid}));
}

TEST(SpellTable, TellsSpellsFromOtherTexts)
{
    const struct {
        const char* text;
        int spell;
        const char* parameters;
    } cases[] = {
        {" EXURA GRAN ", 2, ""},
        {"exura gran san", 36, ""},
        {"utevo res ina Wolf", 38, "Wolf"},
        {"exivaBrokk", 20, "Brokk"},
        {" exura vita now", 0, "exura vita now"},
        {"", 0, ""},
    };
    for (const auto& c : cases) {
        const TSpellWordsMatch match = findSpellByWords(c.text);
        EXPECT_EQ(int(match.spell), c.spell) << c.text;
        EXPECT_EQ(match.parameters, c.parameters) << c.text;
    }
    EXPECT_EQ(getSpellWords(ESpell(20), " Brokk "), "exiva Brokk");
    EXPECT_EQ(getSpellWords(MendWounds, "Brokk"), "exura");
    EXPECT_EQ(getSpellWords(ESpell(34), "Brokk"), "");
}

TEST(CooldownStorage, MergesASpellWithItsGroup)
{
    // The spell's own cooldown runs from -600 to 400.
    const struct {
        qint64 groupStart, groupEnd, remaining, total;
    } cases[] = {
        {-100, 900, 900, 1500}, {-900, 100, 400, 1300}, {-100, 200, 400, 1000},
        {-700, 500, 500, 1200}, {500, 900, 900, 400},   {-900, 0, 400, 1000},
    };
    for (const auto& c : cases) {
        TCooldownStorage cooldowns;
        cooldowns.setSpellCooldown(MendWounds, Now + 400);
        cooldowns.setSpellGroupCooldown(ESpellGroup::Healing, Now + c.groupStart, Now + c.groupEnd);
        EXPECT_EQ(cooldowns.getEffectiveSpellCooldown(MendWounds, Now),
                  TCooldownInfo({c.remaining, c.total, Now + c.remaining}))
            << c.groupStart << " to " << c.groupEnd;
    }
}

TEST(CooldownStorage, HoldsRunesBackByTheirOwnTimes)
{
    TCooldownStorage cooldowns;
    EXPECT_EQ(cooldowns.getEffectiveRuneCooldown(HealingRune, Now), TCooldownInfo({0, 1, 0}));
    cooldowns.setSpellCooldown(ConjureHealingRune, Now + 1000);
    cooldowns.setSpellGroupCooldown(ESpellGroup::Support, Now, Now + 5000);
    cooldowns.setMultiUseCooldown(Now - 200, Now + 300);
    EXPECT_EQ(cooldowns.getEffectiveRuneCooldown(HealingRune, Now), TCooldownInfo({1000, 1200, Now + 1000}));
    EXPECT_EQ(cooldowns.getEffectiveRuneCooldown(100, Now), TCooldownInfo({300, 500, Now + 300}));
}

TEST(CooldownStorage, ListsWhatRunsAndForgetsWhatHasPassed)
{
    TCooldownStorage cooldowns;
    cooldowns.setSpellCooldown(MendWounds, Now + 400);
    cooldowns.setSpellCooldown(MendWounds, Now + 100);
    cooldowns.setSpellCooldown(ESpell(180), Now + 400);
    cooldowns.setSpellGroupCooldown(ESpellGroup::Healing, Now - 100, Now + 400);
    cooldowns.setSpellGroupCooldown(ESpellGroup::Conjure, Now, Now + 400);
    cooldowns.setMultiUseCooldown(Now, Now + 400);
    using TList = std::vector<TCooldownListEntry>;
    EXPECT_EQ(cooldowns.getSpellCooldowns(Now), TList({{1, 400, 1000}}));
    EXPECT_EQ(cooldowns.getSpellGroupCooldowns(Now),
              TList({{1, 0, 1}, {2, 400, 500}, {3, 0, 1}, {4, 0, 1}, {6, 0, 1}, {7, 0, 1}, {8, 0, 1}}));
    EXPECT_EQ(cooldowns.getSpellCooldowns(Now + 400), TList());

    QSignalSpy spells(&cooldowns, &TCooldownStorage::spellOrSpellGroupCooldownChanged);
    QSignalSpy multiUse(&cooldowns, &TCooldownStorage::multiUseCooldownChanged);
    for (const auto& [after, signalCount] : {std::pair(400, 0), {401, 1}, {402, 1}}) {
        cooldowns.removeExpiredCooldowns(Now + after);
        EXPECT_EQ(spells.count(), signalCount) << after;
        EXPECT_EQ(multiUse.count(), signalCount) << after;
    }
}

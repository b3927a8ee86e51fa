#include "shared/text/gametexts.h"

#include <gtest/gtest.h>

using namespace velmo::shared;

// Without a translation the texts are their keys.
TEST(GameTexts, HaveAnAnswerBeyondTheirTables)
{
    const std::pair<QString, QString> cases[] = {
        {vocationText(0, true), "none"},
        {vocationText(1, false), "knight"},
        {vocationText(4, true), "druid_promoted"},
        {vocationText(5, false), "none"},
        {spellCooldownGroupText(0), ""},
        {spellCooldownGroupText(8), "spellcooldown_spell_ultimate_strikes"},
        {spellCooldownGroupText(9), ""},
        {worldPvpTypeText(0), "world_pvp_open"},
        {damageTypeText(10), "damagetype_manadrain"},
        {damageTypeText(11), "damagetype_physical"},
        {worldPvpTypeText(5), "dummy_unknown"},
        {newsCategoryText(4), "SUPPORT"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(text, expected);
    EXPECT_THROW(newsCategoryText(5), std::invalid_argument);
}

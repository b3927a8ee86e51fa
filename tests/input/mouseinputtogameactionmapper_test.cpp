#include "input/gameaction.h"
#include "input/mousecontrolschemes.h"
#include "input/mouseinputtogameactionmapper.h"

#include <gtest/gtest.h>

using namespace velmo::input;

namespace {
using TTypes = std::vector<int>;

constexpr auto Shift = Qt::ShiftModifier;
constexpr auto Alt = Qt::AltModifier;

class MouseInputToGameActionMapper : public testing::Test {
protected:
    MouseInputToGameActionMapper()
    {
        for (const auto& [number, mappings] : mouseControlSchemes())
            mapper.registerControlScheme(number, mappings);
    }

    TTypes left(EInputContext context, Qt::KeyboardModifiers modifiers = {}) const
    {
        return mapper.gameActionTypesFor(context, Qt::LeftButton, modifiers);
    }
    TTypes right(EInputContext context, Qt::KeyboardModifiers modifiers = {}) const
    {
        return mapper.gameActionTypesFor(context, Qt::RightButton, modifiers);
    }

    TMouseInputToGameActionMapper mapper;
};
}

TEST_F(MouseInputToGameActionMapper, PrefersTheClickedViewToGeneralRows)
{
    EXPECT_EQ(left(EInputContext::BattleList), TTypes({32, 33}));
    EXPECT_EQ(left(EInputContext::VipList), TTypes({40})) << "as on the map";
    EXPECT_EQ(left(EInputContext::GameMap, Shift | Alt), TTypes());

    mapper.selectControlScheme(2);
    EXPECT_EQ(right(EInputContext::GameMap), TTypes({2, 152}));
    EXPECT_EQ(right(EInputContext::GameMap, Alt), TTypes({152}));
    EXPECT_EQ(right(EInputContext::GameMap, Shift | Qt::KeypadModifier), TTypes({152})) << "only whole combinations";

    mapper.selectControlScheme(3);
    EXPECT_EQ(left(EInputContext::GameMap), TTypes({192, 40, 152}));
}

TEST_F(MouseInputToGameActionMapper, PutsQuickLootOnTheClickOfTheLootScheme)
{
    const TTypes classicRight = right(EInputContext::GameMap);
    mapper.applyLootScheme(0);
    EXPECT_EQ(right(EInputContext::GameMap), TTypes({32, 33, 3, 12, 5, 4, 25, 26, 152}));
    EXPECT_EQ(right(EInputContext::GameMap, Shift), TTypes({3, 5, 4, 25, 26, 152}));
    EXPECT_EQ(right(EInputContext::ObjectSlot), TTypes({32, 33, 3, 5, 4, 25, 26, 152}));

    mapper.applyLootScheme(2);
    EXPECT_EQ(left(EInputContext::GameMap), TTypes({12, 40}));
    EXPECT_EQ(right(EInputContext::GameMap, Shift), TTypes());

    mapper.applyLootScheme(1);
    EXPECT_EQ(left(EInputContext::GameMap), TTypes({40}));
    EXPECT_EQ(right(EInputContext::GameMap), classicRight);
    EXPECT_EQ(right(EInputContext::GameMap, Shift), TTypes({12}));

    mapper.selectControlScheme(2);
    mapper.applyLootScheme(2);
    EXPECT_EQ(left(EInputContext::GameMap), TTypes({40, 152})) << "other schemes have no loot scheme";
    EXPECT_EQ(lootSchemeOf(2), 1);
    EXPECT_EQ(lootSchemeOf(3), std::nullopt);
}

TEST_F(MouseInputToGameActionMapper, StartsTheFirstActionThatTheViewOffers)
{
    const auto action = [](int type) { return std::make_shared<TGameActionSimple>(type); };
    const auto start = [&](const std::vector<std::shared_ptr<IGameAction>>& actions) {
        const auto chosen = mapper.defaultGameActionFor(EInputContext::GameMap, Qt::RightButton, {}, actions);
        return chosen ? chosen->getType() : 0;
    };
    EXPECT_EQ(start({action(4), action(3), action(9)}), 3);
    EXPECT_EQ(start({action(9), nullptr, action(4)}), 4);
    EXPECT_EQ(start({action(9)}), 0);
}

#include "input/gameactionlists.h"
#include "input/gameactions.h"

#include <gtest/gtest.h>

using namespace velmo::input;

namespace {
using TTypes = std::vector<int>;

TGameActionList actionsOf(const TTypes& types)
{
    TGameActionList actions = {nullptr};
    for (const int type : types)
        actions.push_back(std::make_shared<TGameActionSimple>(type));
    return actions;
}

TTypes typesOf(const TGameActionList& actions)
{
    TTypes types;
    for (const auto& action : actions)
        types.push_back(action->getType());
    return types;
}
}

TEST(GameActionLists, TakeTheFirstOfEachTypeInOrder)
{
    const auto actions = actionsOf({9, 3, 3, 25});
    EXPECT_EQ(findGameActionOfType(actions, 3), actions.at(2));
    EXPECT_EQ(findGameActionOfType(actions, 4), nullptr);
    EXPECT_EQ(typesOf(collectGameActionsByTypes(actions, TTypes({3, 4, 9}))), TTypes({3, 9}));
}

TEST(GameActionLists, KnowTheClassesOfTheirActions)
{
    TGameActionList actions;
    const auto look = addGameAction<TGameActionLook>(actions, nullptr, nullptr);
    addGameAction<TGameActionCreature>(actions, EGameActionType::LookAtCreature, 5);
    EXPECT_EQ(typesOf(actions), TTypes({9, 10}));
    EXPECT_EQ(findGameActionOfType<TGameActionLook>(actions), look);
    EXPECT_EQ(findGameActionOfType<TGameActionUse>(actions), nullptr);
}

TEST(GameActionLists, SeparateOnlyWhatIsThere)
{
    const struct {
        TTypes layout, entries;
    } cases[] = {
        {{1, 9, 1, 1, 3, 1}, {9, 1, 3}}, {{9, 1, 25}, {9}}, {{25, 1, 9}, {9}}, {{9, 1, 25, 1, 3}, {9, 1, 3}}, {{}, {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(typesOf(arrangeGameActionsForContextMenu(actionsOf({9, 3}), c.layout)), c.entries);
}

#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace velmo::input;

namespace {
template <typename Action>
bool isA(const std::shared_ptr<IGameAction>& action)
{
    return std::dynamic_pointer_cast<Action>(action) != nullptr;
}
}

TEST(GameActions, ReachTheHandlersOfTheirFamilies)
{
    const auto field =
        std::make_shared<TLocationWorldMapCoordinateContext>(velmo::worldmap::TWorldMapCoordinate(1, 2, 7));
    const auto object = std::make_shared<TObjectApperanceTypeGameActionContext>(3031);
    const auto open = std::make_shared<TGameActionOpenInNewWindow>(field, object);
    EXPECT_EQ(open->getType(), 26);
    EXPECT_TRUE(isA<TGameActionOpen>(open) && isA<TGameActionUse>(open));
    EXPECT_EQ(open->locationContext, field);
    EXPECT_EQ(open->objectContext, object);

    const auto invite = std::make_shared<TGameActionCreatureWithName>(EGameActionType::InviteToParty, 5, "Ada");
    EXPECT_EQ(invite->getType(), 106);
    EXPECT_TRUE(isA<TGameActionCreature>(invite));

    const auto vip = std::make_shared<TGameActionRemoveVip>("Ada");
    EXPECT_EQ(vip->getType(), 120);
    EXPECT_TRUE(isA<TGameActionVip>(vip));

    const auto statement = std::make_shared<TGameActionReportStatement>("Ada", 9, "Hello");
    EXPECT_EQ(statement->getType(), 144);
    EXPECT_EQ(statement->characterName, "Ada");
    EXPECT_EQ(statement->statementId, 9);
    EXPECT_FALSE(isA<TGameActionUse>(statement));

    const auto message = std::make_shared<TGameActionSendChatMessageWithChannelID>("Hello", 7, true);
    EXPECT_EQ(message->getType(), 195);
    EXPECT_EQ(message->channelId, 7);
    const auto anyMessage = std::dynamic_pointer_cast<TGameActionSendChatMessage>(message);
    ASSERT_TRUE(anyMessage);
    EXPECT_EQ(anyMessage->text, "Hello");

    const auto copy = std::make_shared<TGameActionCopyTrustedTextToClipboard>("text");
    EXPECT_EQ(copy->getType(), 138);
    EXPECT_TRUE(isA<TGameActionCopyTextToClipboard>(copy));
}

TEST(GameActions, BeginUnconfirmedAndWithoutTarget)
{
    const TGameActionMoveObject move(nullptr, nullptr, 40);
    EXPECT_EQ(move.count, 40);
    EXPECT_FALSE(move.targetLocationContext || move.confirmed);
    const TGameActionOpenCyclopedia map(ECyclopediaPage::Map);
    EXPECT_EQ(map.page, ECyclopediaPage::Map);
    EXPECT_TRUE(std::isnan(map.mapScaleFactor));
}

TEST(GameActions, NumberTutorialMarkers)
{
    const TGameActionAddGUITutorialMarker first(nullptr, nullptr);
    const TGameActionAddGUITutorialMarker second(nullptr, nullptr);
    EXPECT_EQ(second.markerId, first.markerId + 1);
}

TEST(GameActionContexts, CompareByKindAndContent)
{
    using TCoordinate = velmo::worldmap::TWorldMapCoordinate;
    const TLocationContainerWithSlotGameActionContext slot(3, 7, true, false);
    const TLocationContainerWithSlotGameActionContext sameSlot(3, 7);
    const TLocationContainerWithSlotGameActionContext otherSlot(3, 8);
    const TLocationWorldMapCoordinateContext field(TCoordinate(100, 200, 7));
    const TLocationWorldMapCoordinateWithStackPositionContext object(TCoordinate(100, 200, 7), 4);
    const TLocationWorldMapCoordinateWithStackPositionContext otherFloor(TCoordinate(100, 200, 8), 4);
    const TLocationBattleListGameActionContext battleList;
    const TLocationBattleListGameActionContext sameBattleList;
    const TLocationUnknownContext unknown;
    const TLocationPlayerTradeGameActionContext offer(1, 0);
    const TObjectApperanceTypeGameActionContext flask(2874);
    const TLiquidObjectApperanceTypeGameActionContext water(2874, 1);
    const TLiquidObjectApperanceTypeGameActionContext sameWater(2874, 1);
    const TLiquidObjectApperanceTypeGameActionContext wine(2874, 2);

    const struct {
        const IGameActionContext &one, &other;
        bool equal, alike;
    } cases[] = {
        {slot, sameSlot, true, true},       {slot, otherSlot, false, false},   {field, object, false, true},
        {object, otherFloor, false, false}, {field, otherFloor, false, false}, {battleList, sameBattleList, true, true},
        {unknown, unknown, false, false},   {offer, offer, false, false},      {flask, water, false, false},
        {water, sameWater, true, true},     {water, wine, false, false},       {field, slot, false, false},
    };
    for (const auto& c : cases) {
        const int row = int(&c - cases);
        EXPECT_EQ(c.one.equals(c.other), c.equal) << row;
        EXPECT_EQ(c.other.equals(c.one), c.equal) << row;
        EXPECT_EQ(c.one.compareGameActionContexts(c.other), c.alike) << row;
        EXPECT_EQ(c.other.compareGameActionContexts(c.one), c.alike) << row;
    }
}

TEST(PlayerMovementIntents, AreEqualWhenTheyMoveAlike)
{
    const velmo::worldmap::TWorldMapCoordinate field(5, 6, 7);
    const TMovementIntentStop stop;
    const TMovementIntentRotate turnNorth(velmo::worldmap::ECreatureLookDirection::North);
    const TMovementIntentDirection north(velmo::worldmap::ECreatureMoveDirection::North);
    const TMovementIntentTargetCoordinate clicked(field, true);
    const TMovementIntentTargetCoordinate onMinimap(field, false);
    const TPlayerMovementIntent* intents[] = {&stop, &turnNorth, &north, &clicked, &onMinimap};
    for (const auto* one : intents) {
        for (const auto* other : intents)
            EXPECT_EQ(*one == *other, one == other);
    }
    const TPlayerMovementIntent& anotherStop = TMovementIntentStop();
    EXPECT_TRUE(*intents[0] == anotherStop);

    const auto walk =
        std::dynamic_pointer_cast<TGameActionPlayerMovementIntent>(makeTargetCoordinateMovementAction(field, true));
    ASSERT_TRUE(walk);
    EXPECT_EQ(walk->getType(), 40);
    EXPECT_EQ(walk->getIntentKind(), TPlayerMovementIntent::TargetCoordinate);
    EXPECT_TRUE(*walk->intent == clicked);
}

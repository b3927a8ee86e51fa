#include "gameactions/actingworld.h"
#include "gameactions/worldmapgameactionprovider.h"
#include "renderer/map/worldmappicker.h"
#include "renderer/projection.h"

#include <gmock/gmock.h>

using namespace velmo::creatures;
using namespace velmo::input;
using namespace velmo::input::EGameActionType;
using namespace velmo::worldmap;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace {

struct GameActionProviders : testing::Test, TActingWorld {
    TGameActionList actionsAt(const TCoordinate& field) const
    {
        TGameActionList actions;
        map.getGameActions(actions, velmo::renderer::toWorldPixel(field) + QPoint(16, 16));
        return actions;
    }
    TGameActionList actionsOnCreature(quint32 id) const
    {
        TGameActionList actions;
        objects->addCreatureGameActions(actions, id);
        return actions;
    }
    static std::shared_ptr<IGameAction> click(const TGameActionList& actions)
    {
        EXPECT_THAT(actionTypes(actions), Contains(SmartClick).Times(1));
        return findGameActionOfType<TGameActionSmartClick>(actions)->action;
    }
    std::shared_ptr<TCreature> spawnOtherPlayer()
    {
        const auto other = spawn(5);
        other->setCreatureType(ECreatureType::Player);
        return other;
    }

    const TCoordinate There{103, 100, 7};
    TWorldMapGameActionProvider map{std::make_shared<TWorldMapPicker>(renderVolume, renderProvider, worldMap), objects};
};

}

TEST_F(GameActionProviders, OfferWhatAnObjectsTypeAndPlaceAllow)
{
    const struct {
        EThing thing;
        payload::TContext location;
        std::vector<int> types;
        int click;
    } cases[] = {
        {Stone, onMap(There, 1), {Look, Use, MoveObject, TargetSelected, SmartClick}, Look},
        {Lever, onMap(There, 1), {Look, Use, MoveObject, TargetSelected, SmartClick}, Use},
        {Rope, inContainer(0, 0), {Look, UseWith, MoveObject, TargetSelected, SmartClick}, UseWith},
        {Stairs, onMap(There, 1), {Look, Use, MoveObject, TargetSelected, SmartClick}, PlayerMovementIntent},
        {Stairs, inContainer(0, 0), {Look, Use, MoveObject, TargetSelected, SmartClick}, Look},
        {Corpse,
         onMap(There, 1),
         {Look, Open, OpenInNewWindow, OpenManageLootContainer, MoveObject, TargetSelected, ShowLenshelp, QuickLoot,
          SmartClick, StashStowContainerContent},
         OpenInNewWindow},
        {Bag,
         inContainer(0, 0),
         {Look, InspectObject, Open, OpenInNewWindow, OpenManageLootContainer, PlayerTradeItem, MoveObject,
          TargetSelected, SmartClick, StashStowContainerContent},
         Open},
        {Coins,
         inContainer(0, 0),
         {Look, InspectObject, Use, PlayerTradeItem, MoveObject, TargetSelected, SmartClick, StashStowType,
          StashOpenStowStackDialog, MarketBrowse},
         Look},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        TGameActionList actions;
        objects->addObjectGameActions(actions, *make(c.thing), c.location, true, true);
        EXPECT_EQ(actionTypes(actions), c.types);
        EXPECT_EQ(click(actions)->getType(), c.click);
        EXPECT_EQ(findGameActionOfType<TGameActionMoveObject>(actions)->count, c.thing == Coins ? 37 : 1);
    }
    EXPECT_TRUE(
        objects->createObjectContext(*make(Vial))->equals(TLiquidObjectApperanceTypeGameActionContext(Vial, 7)));
}

TEST_F(GameActionProviders, OfferWhatTheKindOfCreatureAllows)
{
    EXPECT_THAT(actionTypes(actionsOnCreature(404)), ElementsAre(HoverCreature));
    EXPECT_EQ(click(actionsOnCreature(PlayerId))->getType(), LookAtCreature);

    const auto other = spawn(5);
    EXPECT_THAT(actionTypes(actionsOnCreature(5)),
                ElementsAre(AttackCreature, FollowCreature, CopyCreatureName, TargetSelected, LookAtCreature,
                            SmartClick, HoverCreature));
    creatures->setAttackTarget(5);
    EXPECT_EQ(click(actionsOnCreature(5))->getType(), StopAttacking);

    other->setCreatureType(ECreatureType::Player);
    other->setPartyFlag(EPartyFlag::Member);
    EXPECT_EQ(click(actionsOnCreature(5))->getType(), LookAtCreature);
    EXPECT_THAT(actionTypes(actionsOnCreature(5)),
                testing::IsSupersetOf({AddNewVip, ReportBot, JoinAggression, AskToInspectPlayer}));

    other->setCreatureType(ECreatureType::Npc);
    other->setSpeechCategory(HirelingSpeechCategory);
    EXPECT_EQ(click(actionsOnCreature(5))->getType(), StartTalkingToNPC);
    EXPECT_THAT(actionTypes(actionsOnCreature(5)),
                testing::AllOf(Contains(ReportHireling), Not(Contains(FollowCreature))));
}

TEST_F(GameActionProviders, OfferWhatBothPartyShieldsAllow)
{
    using enum EPartyFlag;
    const auto other = spawnOtherPlayer();
    const auto offered = [this](quint32 id) {
        TGameActionList actions;
        party->getGameActions(actions, id);
        return actionTypes(actions);
    };
    const struct {
        EPartyFlag own, theirs;
        std::vector<int> onOther, onSelf;
    } cases[] = {
        {None, None, {InviteToParty}, {}},
        {Invited, Host, {JoinParty}, {}},
        {None, OtherParty, {}, {}},
        {Host, Invited, {RevokePartyInvitation}, {SetSharedExperience, LeaveParty}},
        {Host, None, {}, {SetSharedExperience, LeaveParty}},
        {Leader, None, {InviteToParty}, {SetSharedExperience, LeaveParty}},
        {SharingLeader, IdleSharingMember, {PassPartyLeadership, JoinAggression}, {SetSharedExperience, LeaveParty}},
        {Member, Leader, {JoinAggression}, {LeaveParty}},
    };
    for (const auto& c : cases) {
        player->setPartyFlag(c.own);
        other->setPartyFlag(c.theirs);
        EXPECT_EQ(offered(5), c.onOther) << &c - cases;
        EXPECT_EQ(offered(PlayerId), c.onSelf) << &c - cases;
    }
    playerData->setPlayerStates({velmo::game::EPlayerState::Fighting});
    EXPECT_THAT(offered(PlayerId), testing::IsEmpty());
}

TEST_F(GameActionProviders, OfferInspectionsByWhatWasAllowed)
{
    const auto other = spawnOtherPlayer();
    const auto offered = [&](quint8 state) {
        other->setInspectionState(state);
        TGameActionList actions;
        inspection->getGameActions(actions, 5);
        return actionTypes(actions);
    };
    options->setBoolOption(velmo::config::EClientOption::InspectPlayerAllowAllEnabled, false);
    EXPECT_THAT(offered(0b0000), ElementsAre(AskToInspectPlayer, InviteToInspectPlayer));
    EXPECT_THAT(offered(0b0001), ElementsAre(AskToInspectPlayer, RevokeToInspectPlayer));
    EXPECT_THAT(offered(0b1101), ElementsAre(InspectPlayer, AllowToInspectPlayer));
    options->setBoolOption(velmo::config::EClientOption::InspectPlayerAllowAllEnabled, true);
    EXPECT_THAT(offered(0b1101), ElementsAre(InspectPlayer));
}

TEST_F(GameActionProviders, ChooseOneSmartClickOnTheMap)
{
    constexpr int Nothing = 0;
    const struct {
        std::vector<EThing> stack;
        int click;
        int lightsUp;
    } cases[] = {
        {{Grass}, PlayerMovementIntent, Nothing},
        {{Grass, Stone}, PlayerMovementIntent, Nothing},
        {{Grass, Stairs}, PlayerMovementIntent, Stairs},
        {{Grass, Wall}, Look, Wall},
        {{Grass, Ladder, Stone}, Use, Ladder},
        {{Grass, Bag}, OpenInNewWindow, Bag},
        {{Grass, Somebody, Bag}, AttackCreature, Somebody},
    };
    for (const auto& c : cases) {
        put(There, c.stack);
        const auto action = click(actionsAt(There));
        EXPECT_EQ(action->getType(), c.click) << &c - cases;
        const auto* target = map.findGameActionTargetField(action, *worldMap);
        EXPECT_EQ(target ? target->getAppearanceType().id : Nothing, c.lightsUp) << &c - cases;
    }
    EXPECT_THAT(actionTypes(actionsAt({104, 100, 7})), ElementsAre(HoverCreature));
}

TEST_F(GameActionProviders, LetAClickOnTheCharacterUseWhatItStandsOn)
{
    EXPECT_EQ(click(actionsAt(Home))->getType(), LookAtCreature);
    worldMap->getField(Home)->insertAppearanceInstanceByStackOrder(make(Bag));
    const auto open = std::static_pointer_cast<TGameActionUse>(click(actionsAt(Home)));
    ASSERT_EQ(open->getType(), OpenInNewWindow);
    EXPECT_TRUE(open->locationContext->equals(*onMap(Home, 2)));

    worldMap->getField(Home)->removeAppearanceInstance(2);
    EXPECT_EQ(map.findGameActionTargetField(open, *worldMap), nullptr);
}

TEST_F(GameActionProviders, OnlyWalkWhereAnotherFloorIsSeenAndOnlyHintInTheDark)
{
    const TCoordinate roof(104, 101, 6);
    put(roof, {Grass, Lever});
    EXPECT_EQ(click(actionsAt(roof))->getType(), PlayerMovementIntent);

    const TCoordinate corner(106, 104, 7);
    put(corner, {Grass, Lever});
    options->setFloatOption(velmo::config::EClientOption::LightAmbientLevel, 0);
    renderProvider->update(clock->milliseconds);
    EXPECT_THAT(actionTypes(actionsAt(corner)),
                ElementsAre(PlayerMovementIntent, AddBeneathMiddleMessage, SmartClick, HoverCreature));
}

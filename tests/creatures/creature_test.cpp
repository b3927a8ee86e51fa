#include "world/smallworld.h"

#include <gmock/gmock.h>
#include <QSignalSpy>

using namespace velmo::appearances;
using namespace velmo::creatures;
using namespace velmo::worldmap;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Creature : testing::Test, TSmallWorld {
    Creature()
    {
        for (int x = 101; x <= 102; ++x)
            put({x, 100, 7}, {Grass, Crate});
    }
    ~Creature() override { creatureMarkOptions = {}; }

    void wait(qint64 milliseconds) { worldMap->advanceAnimations(clock->milliseconds += milliseconds); }
    void foreseeStepEast()
    {
        const TCoordinate from = player->getPosition();
        const TCoordinate to = from.translatedBy({1, 0, 0});
        worldMap->startCreatureMovement(*player, from, to, worldMap->getElevation(from), worldMap->getElevation(to));
    }
    void confirmStepEast(TCreature& creature)
    {
        const TCoordinate from = creature.getPosition();
        worldMap->moveCreature(from, 1, from.translatedBy({1, 0, 0}));
    }
    /// Subfield units east of the home field.
    int drawnX() const { return player->getDrawnSubfieldPosition().x - Home.x * SubfieldsPerField; }

    static std::vector<TAppearanceInstanceSpriteDrawCommandInfo> draw(const TCreature& creature)
    {
        std::vector<TAppearanceInstanceSpriteDrawCommandInfo> entries;
        creature.getPlaceholderInstance()->appendDrawEntries(creature.getPosition(), entries);
        return entries;
    }
    static bool movesItsLegs(const TCreature& creature)
    {
        return draw(creature).back().spriteInfo != creature.getOutfitInstance()->getIdleSpriteInfo();
    }

    const std::shared_ptr<TCreature> player = spawn(PlayerId, Home);
};

}

TEST_F(Creature, WalksOnUndisturbedWhenTheServerConfirmsAForeseenStep)
{
    foreseeStepEast();
    wait(75);
    EXPECT_EQ(drawnX(), 8);
    confirmStepEast(*player);
    EXPECT_EQ(drawnX(), 8);

    // The next step isn't foreseen before this one has been shown.
    foreseeStepEast();
    wait(150);
    EXPECT_EQ(drawnX(), 24);
    wait(75);
    EXPECT_EQ(drawnX(), 32);
    EXPECT_FALSE(player->isMoving());
}

TEST_F(Creature, WaitsOnTheForeseenFieldForASlowServer)
{
    foreseeStepEast();
    wait(500);
    EXPECT_EQ(drawnX(), 32);
    confirmStepEast(*player);
    wait(10);
    EXPECT_EQ(drawnX(), 32);
}

TEST_F(Creature, ComesDownAgainWhenAStepOntoACrateIsRefused)
{
    foreseeStepEast();
    wait(500);
    EXPECT_EQ(player->getDisplacedSubfieldPosition(), TWorldMapSubfieldCoordinate(3232 - 8 - 8, 3200 - 8, 7));
    player->resetMovement();
    EXPECT_EQ(player->getDisplacedSubfieldPosition(), TWorldMapSubfieldCoordinate(3200 - 8, 3200, 7));
}

TEST_F(Creature, ComesDownWhenTheCrateGoesDuringTheStepOntoIt)
{
    confirmStepEast(*player);
    wait(100);
    constexpr int CratePosition = 2;
    worldMap->getField(player->getPosition())->removeAppearanceInstance(CratePosition);
    wait(500);
    EXPECT_EQ(player->getDisplacedSubfieldPosition(), TWorldMapSubfieldCoordinate(3232 - 8, 3200, 7));
}

TEST_F(Creature, EndsItsStepOnAnotherFloor)
{
    confirmStepEast(*player);
    QSignalSpy updated(player.get(), &TCreature::positionWasUpdated);
    player->setPosition({101, 99, 6});
    EXPECT_EQ(player->getDrawnSubfieldPosition(), TWorldMapSubfieldCoordinate(101 * 32, 99 * 32, 6));
    EXPECT_EQ(updated.count(), 1);
}

TEST_F(Creature, IsDrawnWithTheLaterOfTwoFieldsAndOnItsMount)
{
    player->setMountInstance(factory->createPlainOutfitById(Horse, ECreatureLookDirection::North, 0));
    player->setMounted(true);
    player->setFrameMarkColor(Qt::red);
    confirmStepEast(*player);
    wait(75);

    const auto entries = draw(*player);
    ASSERT_EQ(entries.size(), 3u);
    for (const auto& entry : entries) {
        EXPECT_EQ(entry.layer, &entry - entries.data());
        EXPECT_EQ(entry.coordinate, TCoordinate(101, 100, 7));
        EXPECT_EQ(entry.subfieldOffset, TWorldMapSubfieldExtent(-24, 0, 0));
        EXPECT_EQ(entry.displacement, TWorldMapSubfieldExtent(4, 0, 0));
    }
}

TEST_F(Creature, KeepsItsLegsMovingBetweenStepsWhileThePlayerHoldsTheKey)
{
    const auto monster = spawn(5, {100, 101, 7});
    put({101, 101, 7}, {Grass});
    player->getPlaceholderInstance()->setWalkIntentActive(true);
    confirmStepEast(*player);
    confirmStepEast(*monster);
    wait(290);
    EXPECT_TRUE(movesItsLegs(*monster));
    wait(20);
    EXPECT_FALSE(movesItsLegs(*monster));
    EXPECT_TRUE(movesItsLegs(*player));
    wait(60);
    EXPECT_FALSE(movesItsLegs(*player));
}

TEST_F(Creature, ShowsTheMarksThatTheOptionsAllow)
{
    player->setFrameMarkColor(Qt::white);
    player->setSecondaryMarkColor(Qt::blue);
    player->setTemporaryMark(Qt::black, clock->milliseconds);
    wait(999);
    EXPECT_THAT(player->getMarkColors(), ElementsAre(QColor(Qt::white), QColor(Qt::blue), QColor(Qt::black)));
    wait(1);
    EXPECT_THAT(player->getDrawnMarkColors(), ElementsAre(QColor(Qt::blue)));

    creatureMarkOptions.showPvpFrames = false;
    EXPECT_THAT(player->getMarkColors(), ElementsAre(QColor(Qt::white)));
    creatureMarkOptions.showFrames = false;
    EXPECT_FALSE(player->hasVisibleMarks());
}

TEST_F(Creature, HasCapitalsUnlessItIsAPlayer)
{
    player->setName("giant rat");
    EXPECT_EQ(player->getName(), "giant rat");
    player->setCreatureType(ECreatureType::Monster);
    EXPECT_EQ(player->getName(), "Giant Rat");
}

TEST_F(Creature, StepsInWholeBeats)
{
    const TWorldMapExtent diagonal(1, 1, 0);
    EXPECT_EQ(speeds->calculateSpeed(220), 539);
    EXPECT_EQ(speeds->calculateStepDuration(*player, diagonal, 150), 300);
    EXPECT_EQ(speeds->calculateStepDurationWithDiagonalPenalty(*player, diagonal, 150), 850);
    EXPECT_THROW(speeds->calculateStepDuration(*player, {2, 0, 0}, 150), std::invalid_argument);
    speeds->setServerBeat(0);
    EXPECT_EQ(speeds->calculateStepDuration(*player, diagonal, 150), 278);
    player->setSpeed(0);
    EXPECT_EQ(speeds->calculateStepDuration(*player, diagonal, 150), 0);
}

using CreatureStorage = Creature;

TEST_F(CreatureStorage, FramesTargetsAndTheCreatureUnderTheMouse)
{
    const auto rat = spawn(5);
    const auto dog = spawn(6);
    creatures->setAttackTarget(5);
    creatures->setHoveredCreature(5);
    EXPECT_THAT(rat->getMarkColors(), ElementsAre(QColor(255, 128, 128)));
    creatures->setHoveredCreature(6);
    EXPECT_THAT(rat->getMarkColors(), ElementsAre(QColor(Qt::red)));

    creatures->setFollowTarget(6);
    EXPECT_EQ(creatures->getAttackTargetId(), 0u);
    EXPECT_THAT(rat->getMarkColors(), IsEmpty());
    EXPECT_THAT(dog->getMarkColors(), ElementsAre(QColor(128, 255, 128)));
    creatures->setFollowTarget(0);
    EXPECT_THAT(dog->getMarkColors(), ElementsAre(QColor(Qt::white)));

    creatures->setFollowTarget(5);
    creatures->removeCreature(5);
    EXPECT_THAT(spawn(5)->getMarkColors(), ElementsAre(QColor(Qt::green)));
    creatures->setAttackTarget(404);
    EXPECT_EQ(creatures->getAttackTargetId(), 0u);
}

TEST_F(CreatureStorage, ListsTheLivingInViewAndTheParty)
{
    spawn(2, {101, 100, 7});
    spawn(3, {101, 100, 7})->setHealthPercent(0);
    spawn(4, {105, 100, 7});
    spawn(5)->setPosition(Home);
    spawn(6)->setPartyFlag(EPartyFlag::BlockedSharingLeader);
    spawn(7)->setPartyFlag(EPartyFlag::OtherParty);
    EXPECT_THAT(creatures->getCreaturesInViewOrParty({Home, 3, 3}),
                ElementsAre(creatures->getCreature(2).get(), creatures->getCreature(6).get()));
}

#include "creatures/creature.h"
#include "game/gameactionrouter.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "network/protocolmessagequeue.h"
#include "played/playedgame.h"
#include "session/gameservergamesession.h"
#include "world/subjects/characters.h"
#include "world/subjects/entering.h"
#include "world/subjects/walking.h"
#include "world/worldmapstorage.h"

#include <gmock/gmock.h>

using namespace testing;
using namespace velmo::input;
using localworld::TPosition;
using velmo::worldmap::ECreatureMoveDirection;

namespace {

/// A session and the local world on one clock, frame by frame. The parameter is how many milliseconds the server's
/// answers take.
class Walking : public TestWithParam<int> {
protected:
    static constexpr int Frame = 16;
    static constexpr TPosition Road{1086, 1077, 7};

    Walking()
    {
        // Asking the server takes real time, so it is only done when there is something to get.
        const auto queue = static_cast<velmo::game::TGameserverGameSession&>(*game.session).getProtocolMessageQueue();
        QObject::connect(queue.get(), &velmo::network::TProtocolMessageQueue::clientMessageReadyToProcess, &context,
                         [this] { hasSent = true; });
        world.isStill = true;
        logIn(character);
        world.receive(character, localworld::TByteWriter().u8(localworld::EFromClient::EnterWorld));
        teleport(world, character, Road);
        run(500);
        drawn.clear();
    }

    void run(int milliseconds)
    {
        for (int time = 0; time < milliseconds; time += Frame) {
            exchangeMessages();
            game.session->onPrepareNextFrameToRender(game.clock->milliseconds + Frame);
            if (const auto player = game.session->getPlayerCreature().lock())
                drawn.push_back({player->getDrawnSubfieldPosition().x, player->getDrawnSubfieldPosition().y});
            game.clock->milliseconds += Frame;
            world.advance(Frame);
        }
    }

    template <typename Intent, typename... Values>
    void want(Values... values)
    {
        game.session->getGameActionRouter()->handleGameAction(
            makeGameAction<TGameActionPlayerMovementIntent>(std::make_shared<Intent>(values...)));
    }
    void click(const TPosition& field)
    {
        want<TMovementIntentTargetCoordinate>(velmo::worldmap::TWorldMapCoordinate(field.x, field.y, field.z), true);
    }

    void expectAgreement()
    {
        const auto worldMap = game.session->getWorldMapStorage();
        EXPECT_EQ(drawn.back(),
                  QPoint(character.position.x, character.position.y) * velmo::worldmap::SubfieldsPerField);
        for (const auto& [coordinate, field] : worldMap->getFieldsInside(worldMap->getStoredVolume()))
            ASSERT_EQ(int(field->getAppearanceInstances().size()), world.fields[TPosition::of(coordinate)].stackSize())
                << coordinate;
    }

    /// How far east the character got in each frame.
    std::vector<int> progress() const
    {
        std::vector<int> pixels;
        for (std::size_t frame = 1; frame < drawn.size(); ++frame)
            pixels.push_back(drawn[frame].x() - drawn[frame - 1].x());
        return pixels;
    }

    TPlayedGame game;
    localworld::TWorld world;
    /// Slow enough that a step outlasts both the latency and the first delay of the keyboard.
    localworld::TPlayer& character = characterNamed(world, "Newt");
    /// Where the character was shown in each frame.
    std::vector<QPoint> drawn;

private:
    void exchangeMessages()
    {
        if (hasSent) {
            for (const QByteArray& message : game.takeSent())
                world.receive(character, message);
            hasSent = false;
        }
        if (!character.outbox.isEmpty())
            underWay.emplace(world.now() + GetParam(), std::exchange(character.outbox, {}));
        while (!underWay.empty() && underWay.begin()->first <= world.now())
            game.serverSends(underWay.extract(underWay.begin()).mapped());
    }

    std::multimap<qint64, QByteArray> underWay;
    bool hasSent = false;
    QObject context;
};

}

INSTANTIATE_TEST_SUITE_P(Latencies, Walking, Values(0, 200));

TEST_P(Walking, BeginsAtOnceAndRunsEvenlyWhileTheKeyIsHeld)
{
    run(Frame);
    want<TMovementIntentDirection>(ECreatureMoveDirection::East);
    run(1500);
    EXPECT_THAT(progress(), Each(AllOf(Ge(1), Le(3))));

    want<TMovementIntentStop>();
    run(1200);
    EXPECT_GT(character.position.x, Road.x + 4);
    expectAgreement();
}

TEST_P(Walking, SnapsBackOnceForEachRefusedStep)
{
    world.refusedStep = 3;
    want<TMovementIntentDirection>(ECreatureMoveDirection::East);
    run(2000);
    want<TMovementIntentStop>();
    run(1200);

    const int refusals = character.client.stepCount / world.refusedStep;
    EXPECT_GE(refusals, 2);
    EXPECT_LE(std::ranges::count_if(progress(), [](int pixels) { return pixels < 0; }), refusals);
    EXPECT_LE(std::ranges::max(progress()), 4) << "it must never leap ahead";
    expectAgreement();
}

TEST_P(Walking, FindsItsWayAroundTheFountainThoughStepsAreRefused)
{
    world.refusedStep = 4;
    const TPosition behindFountain{1079, 1078, 7};
    click(behindFountain);
    run(7000);
    EXPECT_EQ(character.position, behindFountain);
    expectAgreement();
}

TEST_P(Walking, AgreesWithTheServerAfterAnImpatientPlayer)
{
    world.refusedStep = 10;
    for (int wish = 0; wish < 50; ++wish) {
        const int kind = world.between(0, 3);
        if (kind == 0)
            click(character.position + QPoint(world.between(-6, 6), world.between(-5, 5)));
        else if (kind == 1)
            want<TMovementIntentStop>();
        else
            want<TMovementIntentDirection>(ECreatureMoveDirection(world.between(0, 7)));
        run(world.between(10, 500));
    }
    want<TMovementIntentStop>();
    run(8000);
    expectAgreement();

    // Nothing is left waiting for an answer.
    teleport(world, character, Road);
    run(500);
    click(Road + QPoint(3, 0));
    run(3000);
    EXPECT_EQ(character.position, Road + QPoint(3, 0));
}

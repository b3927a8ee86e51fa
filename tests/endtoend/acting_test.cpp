#include "appearances/appearanceinstance.h"
#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "endtoend/play.h"
#include "network/protocolmessagequeue.h"
#include "renderer/projection.h"
#include "renderer/worldmapcamera.h"
#include "session/gameservergamesession.h"
#include "world/subjects/walking.h"
#include "world/worldmapstorage.h"

#include <QQuickItem>

using localworld::TPosition;

namespace {

struct TClick {
    Qt::MouseButton button;
    Qt::KeyboardModifier modifier = Qt::NoModifier;
};

/// A control scheme, and the server that it is tried against.
struct TManner {
    const char* name;
    int controlScheme;
    TClick use;
    TClick attack;
    TClick menu;
    int latency = 0;
    int refusedStep = 0;
};

constexpr TManner Manners[] = {
    {"Classic", 1, {Qt::RightButton}, {Qt::RightButton}, {Qt::RightButton, Qt::ControlModifier}},
    {"Legacy", 2, {Qt::LeftButton, Qt::ControlModifier}, {Qt::LeftButton, Qt::AltModifier}, {Qt::RightButton}},
    {"SmartClickOnABadLine", 3, {Qt::LeftButton}, {Qt::LeftButton}, {Qt::RightButton}, 200, 10},
};

void PrintTo(const TManner& manner, std::ostream* out)
{
    *out << manner.name;
}

/// Mirelle's house, south of the square.
const TPosition UnderRedRoof{1079, 1084, 7};

class Acting : public Play, public testing::WithParamInterface<TManner> {
protected:
    localworld::TPlayer& character() { return *world().character("Aldric"); }

    /// The average of what the window shows around the middle of a field.
    QColor colourOf(const TPosition& field)
    {
        const QRect patch(client->pointOf(field) - QPoint(8, 8), QSize(16, 16));
        const QImage seen = client->window->grabWindow().copy(patch);
        return seen.scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation).pixelColor(0, 0);
    }
    bool showsRedRoof(const TPosition& field)
    {
        const QColor colour = colourOf(field);
        return colour.red() > 60 && colour.red() > colour.green() * 3 / 2 && colour.red() > colour.blue() * 3 / 2;
    }
    void click(const TPosition& field, TClick how) { client->click(client->pointOf(field), how.button, how.modifier); }

    /// Waits until the server has the character where it is wanted, and the client shows it standing there.
    [[nodiscard]] bool arrives(const std::function<bool(const TPosition&)>& isThere)
    {
        const bool hasArrived = waitFor([&] {
            const auto player = client->session().getPlayerCreature().lock();
            return isThere(character().position) && TPosition::of(player->getPosition()) == character().position &&
                   !player->isMoving();
        });
        client->waitForFrames();
        return hasArrived;
    }
    [[nodiscard]] bool arrivesAt(const TPosition& field)
    {
        return arrives([&](const TPosition& position) { return position == field; });
    }
    [[nodiscard]] bool arrivesOnFloor(int floor)
    {
        return arrives([&](const TPosition& position) { return position.z == floor; });
    }
    [[nodiscard]] bool walksTo(const TPosition& field)
    {
        click(field, {Qt::LeftButton});
        return arrivesAt(field);
    }
    int piecesOf(const QString& name, const TPosition& field)
    {
        const auto object = world().fields[field].find(name);
        return object ? object->pieces() : 0;
    }

    /// In the client's own map.
    bool seesOn(const TPosition& position, const QString& name)
    {
        const auto field = client->session().getWorldMapStorage()->getField({position.x, position.y, position.z});
        return std::ranges::any_of(field->getAppearanceInstances(), [&](const auto& instance) {
            return instance->getAppearanceType().id == world().scenery.type(name).id;
        });
    }

    void walkByKey()
    {
        // The fountain ends the walk, however long the key stays down.
        client->hold(Qt::Key_Down);
        ASSERT_TRUE(arrivesAt({1082, 1077, 7}));
        client->release(Qt::Key_Down);
    }

    void splitAStack()
    {
        const TPosition gold{1085, 1084, 7}, beside{1084, 1084, 7};
        ASSERT_TRUE(walksTo({1084, 1081, 7}));
        EXPECT_TRUE(waitFor([&] { return showsRedRoof(UnderRedRoof); })) << "the village isn't drawn";
        ASSERT_TRUE(walksTo({1084, 1083, 7}));
        client->drag(client->pointOf(gold), client->pointOf(beside));
        client->findText("Cancel");
        client->picture("amount-dialog");
        client->type("5");
        client->press(Qt::Key_Return);
        ASSERT_TRUE(waitFor([&] { return piecesOf("gold coin", beside) == 5; }));
        EXPECT_EQ(piecesOf("gold coin", gold), 7);
    }

    void climbDownAndUpTheRope()
    {
        const TPosition hole{1079, 1082, 7};
        ASSERT_TRUE(walksTo({1079, 1081, 7}));
        click({1080, 1082, 7}, GetParam().use);
        click(hole, {Qt::LeftButton});
        ASSERT_TRUE(arrivesOnFloor(8));

        ASSERT_TRUE(walksTo({1080, 1081, 8}));
        client->picture("den");
        EXPECT_TRUE(waitFor([&] { return !showsRedRoof(UnderRedRoof.below()); })) << "the village shows underground";
        // Where the rope lies, a use means the spot under it.
        const TPosition aside{1080, 1082, 8};
        client->drag(client->pointOf(hole.below()), client->pointOf(aside));
        ASSERT_TRUE(waitFor([&] { return seesOn(aside, "rope"); }));
        click(aside, GetParam().use);
        click(hole.below(), {Qt::LeftButton});
        ASSERT_TRUE(arrivesOnFloor(7));
    }

    void readTheSign()
    {
        ASSERT_TRUE(walksTo({1084, 1078, 7}));
        ASSERT_TRUE(walksTo({1090, 1077, 7}));
        QQuickItem* const map = client->find("mapWindow");
        click({1093, 1079, 7}, {Qt::LeftButton, Qt::ShiftModifier});
        EXPECT_TRUE(client->glimpses("signpost", map));
    }

    void followTheCatAndAttackTheRat()
    {
        const localworld::TCreature* cat = world().creature("Cat");
        click(cat->position, GetParam().menu);
        client->picture("creature-menu");
        client->clickText("Follow");
        ASSERT_TRUE(waitFor([&] { return character().followed == cat; }));
        ASSERT_TRUE(arrives([&](const TPosition& position) { return position.isNear(cat->position); }));

        const TPosition ratField{1091, 1079, 7};
        localworld::TCreature* rat = world().fields[{1094, 1086, 7}].creatures.at(0);
        teleport(world(), *rat, ratField);
        ASSERT_TRUE(walksTo({1090, 1078, 7}));
        EXPECT_EQ(character().followed, nullptr);
        click(ratField, GetParam().attack);
        EXPECT_EQ(client->session().getCreatureStorage()->getAttackTargetId(), rat->id);
        client->picture("fight");
        ASSERT_TRUE(waitFor([&] { return rat->health < rat->maxHealth; }));
        client->press(Qt::Key_Escape);
        EXPECT_TRUE(waitFor([&] { return !character().target; }));
    }

    void enterTheInnAndGoUpstairs()
    {
        const TPosition door{1094, 1072, 7};
        ASSERT_TRUE(walksTo({1094, 1076, 7}));
        ASSERT_TRUE(walksTo({1094, 1073, 7}));
        click(door, GetParam().use);
        ASSERT_TRUE(waitFor([&] { return seesOn(door, "open door"); }));
        client->hold(Qt::Key_Up);
        ASSERT_TRUE(arrivesAt({1094, 1070, 7}));
        client->release(Qt::Key_Up);
        client->picture("inn");
        click({1098, 1070, 7}, {Qt::LeftButton});
        ASSERT_TRUE(arrivesOnFloor(6));
        client->picture("inn-upstairs");
    }
};

}

INSTANTIATE_TEST_SUITE_P(Schemes, Acting, testing::ValuesIn(Manners), testing::PrintToStringParamName());

TEST_P(Acting, APlayerGoesThroughTheVillage)
{
    client->options->setIntOption(velmo::config::EClientOption::ControlSchemeIndex, GetParam().controlScheme);
    world().setTimeOfDay(12);
    enterWorld();
    local.server().delayAnswers(GetParam().latency);
    world().refusedStep = GetParam().refusedStep;

    ASSERT_NO_FATAL_FAILURE(walkByKey());
    ASSERT_NO_FATAL_FAILURE(splitAStack());
    ASSERT_NO_FATAL_FAILURE(climbDownAndUpTheRope());
    ASSERT_NO_FATAL_FAILURE(readTheSign());
    ASSERT_NO_FATAL_FAILURE(followTheCatAndAttackTheRat());
    ASSERT_NO_FATAL_FAILURE(enterTheInnAndGoUpstairs());
}

using KeyPress = Play;

/// Its property "microseconds" in the XML report is the median time from the key to the socket.
TEST_F(KeyPress, ReachesTheServerWithoutWaitingForAFrame)
{
    enterWorld();
    const auto queue = static_cast<velmo::game::TGameserverGameSession&>(client->session()).getProtocolMessageQueue();
    const auto player = client->session().getPlayerCreature().lock();

    std::vector<qint64> times;
    for (int step = 0; step < 7; ++step) {
        const Qt::Key key = step % 2 == 0 ? Qt::Key_Up : Qt::Key_Down;
        const auto origin = player->getPosition();
        std::optional<qint64> sentAfter;
        QElapsedTimer stopwatch;
        const QObject context;
        QObject::connect(queue.get(), &velmo::network::TProtocolMessageQueue::clientMessageReadyToProcess, &context,
                         [&] { sentAfter = stopwatch.nsecsElapsed() / 1000; });

        stopwatch.start();
        for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease}) {
            QKeyEvent event(type, key, Qt::NoModifier);
            QCoreApplication::sendEvent(client->window.get(), &event);
        }
        ASSERT_TRUE(sentAfter);
        times.push_back(*sentAfter);
        // Not only until it is shown: frames are ahead of the clock, which counts for the next step.
        constexpr int LongestStep = 1000;
        ASSERT_TRUE(waitFor([&] { return player->getPosition() != origin && stopwatch.hasExpired(LongestStep); }));
        client->waitForFrames();
    }
    std::ranges::sort(times);
    RecordProperty("microseconds", int(times[times.size() / 2]));
}

#include "game/gameactionrouter.h"

#include <gmock/gmock.h>

using namespace velmo::game;
using namespace velmo::input;

namespace {

struct THandler : QObject {
    explicit THandler(std::function<void()> act) : act(std::move(act)) {}
    void handleGameAction(const std::shared_ptr<IGameAction>&) { act(); }
    std::function<void()> act;
};

class GameActionRouter : public testing::Test {
protected:
    void listen(const TGameActionRouter& router, std::function<void()> act)
    {
        addHandlers(router, handlers.emplace_back(std::make_unique<THandler>(std::move(act))));
    }
    void listen(const TGameActionRouter& router, char name)
    {
        listen(router, [this, name] { heard += name; });
    }
    std::string publish(TGameActionRouter& router)
    {
        router.handleGameAction(makeGameAction<TGameActionSimple>(1));
        return std::exchange(heard, {});
    }

    std::vector<std::unique_ptr<THandler>> handlers;
    std::string heard;
};

}

TEST_F(GameActionRouter, ReachesEverybodyOnceAndItsOwnSideFirst)
{
    TGameActionRouter a, b, c;
    listen(a, 'a');
    listen(a, 'A');
    listen(b, 'b');
    listen(c, 'c');
    EXPECT_EQ(publish(a), "aA");
    a.join(b);
    EXPECT_EQ(publish(a), "aAb");
    EXPECT_EQ(publish(b), "baA");
    b.join(c);
    c.join(a);
    EXPECT_EQ(publish(a), "aAbc") << "a ring";
    a.separate(b);
    a.separate(c);
    EXPECT_EQ(publish(b), "bc");
    a.handleGameAction(nullptr);
    EXPECT_EQ(heard, "");
}

TEST_F(GameActionRouter, SurvivesHandlersThatThrowOrEndTheirSession)
{
    TGameActionRouter client;
    auto session = std::make_unique<TGameActionRouter>();
    client.join(*session);
    listen(*session, [] { throw std::runtime_error("unknown"); });
    listen(*session, 's');
    listen(client, 'c');
    EXPECT_EQ(publish(client), "cs");

    listen(*session, [&] { session.reset(); });
    EXPECT_EQ(publish(*session), "s");
    EXPECT_EQ(publish(client), "c");
}

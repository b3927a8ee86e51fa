#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "eventually.h"
#include "network/protocolmessagequeue.h"
#include "played/playedgame.h"
#include "session/gameservergamesession.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "world/worldserver.h"

#include <gtest/gtest.h>

using namespace localworld;

TEST(WorldServer, LetsClientsMeetAndTakeACharacterOver)
{
    TWorldServer server;
    server.listen(TWorldServer::EConnectionType::Protected);
    server.listen(TWorldServer::EConnectionType::Unprotected);
    server.world.isStill = true;
    server.delayAnswers(50);
    TPlayedGame first, second;
    first.playIn(server, "Aldric");
    second.playIn(server, "Brenna");
    const TPlayer& aldric = *server.world.character("Aldric");
    const TPlayer& brenna = *server.world.character("Brenna");

    const int row = aldric.position.y + 1;
    static_cast<velmo::game::TGameserverGameSession&>(*first.session).getProtocolMessageQueue()->sendGoSouth({});
    const auto seen = second.session->getCreatureStorage()->getCreature(aldric.id);
    ASSERT_TRUE(seen);
    EXPECT_TRUE(eventually([&] { return seen->getPosition().y == row; }));

    QSignalSpy ousted(first.session.get(), &velmo::game::IGameSession::disconnected);
    second.playIn(server, "Aldric");
    EXPECT_EQ(second.session->getCreatureStorage()->getPlayerCreature()->getPosition().y, row);
    EXPECT_TRUE(eventually([&] { return !ousted.isEmpty() && !brenna.isLoggedIn; }));
    EXPECT_TRUE(aldric.isInWorld) << "the old client's leaving must not take the new one along";
}

TEST(WorldServer, HasTheComputersDateAgainAfterAStandstill)
{
    constexpr int Night = 8 * 60 * 60;
    TWorldServer server;
    server.world.startDate -= Night;
    EXPECT_TRUE(eventually([&] { return server.world.date() >= QDateTime::currentSecsSinceEpoch() - 1; }));
}

#include "assets/assetservices.h"
#include "creatures/creature.h"
#include "eventually.h"
#include "pictures.h"
#include "played/playedgame.h"
#include "renderer/map/rendervolumeprovider.h"
#include "renderer/map/worldmaprenderprovider.h"
#include "renderer/stage.h"
#include "world/subjects/walking.h"
#include "world/worldmapstorage.h"
#include "world/worldserver.h"
#include "worldmap/worldmapviewport.h"

using namespace velmo;

namespace {

/// The first field of the picture that makeassets draws.
constexpr QPoint VillageCorner(1064, 1062);

/// Without people and light, and with every animation as it begins.
QImage pictureAround(const game::IGameSession& session, const worldmap::TWorldMapCoordinate& center, TStage& stage)
{
    const auto map = session.getWorldMapStorage();
    for (const auto& creature : map->getCreaturesInside(map->getStoredVolume()))
        creature->setOutfitInstance(nullptr);
    session.getWorldMapViewport()->setCenter(center);
    session.getRenderVolumeProvider()->update();
    session.getWorldMapRenderProvider()->update(0);
    return stage.pictureOfMap(session.getWorldMapRenderProvider(), session.getWorldMapViewport(), false);
}

}

/// The painter of the assets draws with code of its own, and the map has come through the server's messages.
TEST(Village, LooksAsItsPainterDrawsIt)
{
    const QImage village(project::buildPath("worldpictures/village.png"));
    localworld::TWorldServer server;
    server.world.isStill = true;
    server.listen(network::EConnectionType::Protected);
    server.listen(network::EConnectionType::Unprotected);
    TPlayedGame game;
    game.playIn(server, "Aldric");
    TStage stage(game.assets().spriteResolver, game.assets().appearanceInstanceFactory, TStage::MapSize);

    auto& character = *server.world.character("Aldric");
    // All under the open sky; the first is out of sight of the effect with which the character has arrived.
    for (const QPoint place : {QPoint(1092, 1076), {1082, 1080}, {1073, 1077}, {1083, 1074}, {1083, 1086}}) {
        teleport(server.world, character, {place.x(), place.y(), 7});
        const worldmap::TWorldMapCoordinate center(character.position.x, character.position.y, 7);
        ASSERT_TRUE(eventually(
            [&] { return game.session->getWorldMapStorage()->getStoredVolume() == center.calculateFullMapCuboid(); }));

        const QPoint firstField = QPoint(center.x - 7, center.y - 5) - VillageCorner;
        EXPECT_TRUE(looksLike(pictureAround(*game.session, center, stage),
                              village.copy({firstField * 32, TStage::MapSize}),
                              QString("village-%1-%2").arg(center.x).arg(center.y)));
    }
}

#include "appearances/appearanceinstancefactory.h"
#include "battlelist/battlelistrenderprovider.h"
#include "container/containerrenderprovider.h"
#include "creatures/creature.h"
#include "overlays/creaturehudrenderprovider.h"
#include "overlays/numericaleffectrenderprovider.h"
#include "overlays/textoverlayrenderprovider.h"
#include "renderer/map/rendervolumeprovider.h"
#include "renderer/map/worldmappicker.h"
#include "renderer/map/worldmaprenderprovider.h"
#include "renderer/worldmapcamera.h"
#include "session/gamesessionbase.h"
#include "session/nextframeupdater.h"
#include "worldmap/worldmapviewport.h"

namespace velmo::game {

using std::make_shared;

void TGameSessionBase::createRenderProviders()
{
    worldMapCamera = make_shared<renderer::TWorldMapCamera>();
    renderVolumeProvider = make_shared<renderer::TRenderVolumeProvider>(worldMapViewport, worldMapStorage);
    nextFrameUpdater = make_shared<renderer::TNextFrameUpdater>();
    nextFrameUpdater->preys = preyStorage;
    nextFrameUpdater->worldMap = worldMapStorage;
    nextFrameUpdater->effects = effectStorage;
    nextFrameUpdater->texts = textStorage;
    nextFrameUpdater->cooldowns = cooldownStorage;
    nextFrameUpdater->ambientLight = ambientLightStorage;
    nextFrameUpdater->monsterRaces = monsterRaceStorage;
    nextFrameUpdater->analysers = analysers();
    worldMapRenderProvider = make_shared<worldmap::TWorldMapRenderProvider>(
        renderVolumeProvider, worldMapStorage, ambientLightStorage, effectStorage, clientOptions,
        appearanceInstanceFactory->getAppearanceInstanceTracker());
    worldMapPicker =
        make_shared<worldmap::TWorldMapPicker>(renderVolumeProvider, worldMapRenderProvider, worldMapStorage);
    numericalEffectRenderProvider =
        make_shared<effects::TNumericalEffectRenderProvider>(effectStorage, worldMapStorage);
    creatureHUDRenderProvider = make_shared<worldmap::TCreatureHUDRenderProvider>(
        worldMapStorage, creatureStorage, worldMapViewport, worldMapRenderProvider, playerData, clientOptions);
    containerRenderProvider = make_shared<container::TContainerRenderProvider>(containerStorage);
    battleListRenderProvider = make_shared<creatures::TBattleListRenderProvider>(creatureStorage, worldMapViewport);
    textOverlayRenderProvider = make_shared<chat::TTextOverlayRenderProvider>(textStorage);
}

void TGameSessionBase::onPrepareNextFrameToRender(qint64 nextFramePredictedTimestamp)
{
    ++frameCounter;
    nextFrameUpdater->update(nextFramePredictedTimestamp);
    // A step that begins here must show in this frame already, or the walk stutters at every field.
    processPerFrameTasks();
    if (const auto player = playerCreature.lock()) {
        player->advanceToTimestamp(nextFramePredictedTimestamp);
        worldMapViewport->setCenter(player->getDrawnSubfieldPosition());
    }
    worldMapCamera->setTopLeftSubfieldCoordinate(worldMapViewport->getCameraTopLeftSubfieldCoordinate());
    renderVolumeProvider->update();
    worldMapRenderProvider->update(nextFramePredictedTimestamp);
}

}

#pragma once

#include "chat/chatchannelstorage.h"
#include "chat/clientchatentryfactory.h"
#include "config/clientoptions.h"
#include "effects/effectstorage.h"
#include "friends/vipstorage.h"
#include "game/playerdata.h"
#include "gameactions/genericchatgameactionprovider.h"
#include "gameactions/genericobjectgameactionprovider.h"
#include "gameactions/playergameactionproviders.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "renderer/map/rendervolumeprovider.h"
#include "renderer/map/worldmaprenderprovider.h"
#include "world/ambientlightstorage.h"
#include "world/smallworld.h"
#include "worldmap/worldmapviewport.h"

/// The small world with the player in its middle, and the providers of what can be done there.
struct TActingWorld : TSmallWorld {
    template <typename T>
    using TShared = const std::shared_ptr<T>;

    TActingWorld()
    {
        viewport->setCenter(Home);
        renderVolume->update();
    }

    static velmo::input::payload::TContext onMap(const TCoordinate& field, int stackPosition)
    {
        return std::make_shared<velmo::input::TLocationWorldMapCoordinateWithStackPositionContext>(field,
                                                                                                   stackPosition);
    }
    static velmo::input::payload::TContext inContainer(quint8 containerId, int slot)
    {
        return std::make_shared<velmo::input::TLocationContainerWithSlotGameActionContext>(containerId, slot);
    }
    static std::vector<int> actionTypes(const velmo::input::TGameActionList& actions)
    {
        std::vector<int> types;
        for (const auto& action : actions)
            types.push_back(action->getType());
        return types;
    }

    TShared<TCreature> player = spawn(PlayerId, Home);
    TShared<velmo::config::TClientOptions> options = std::make_shared<velmo::config::TClientOptions>();
    TShared<velmo::game::TPlayerData> playerData = std::make_shared<velmo::game::TPlayerData>();
    TShared<velmo::effects::TEffectStorage> effects = std::make_shared<velmo::effects::TEffectStorage>(10);
    TShared<velmo::worldmap::TWorldMapViewport> viewport = std::make_shared<velmo::worldmap::TWorldMapViewport>();
    TShared<velmo::renderer::TRenderVolumeProvider> renderVolume =
        std::make_shared<velmo::renderer::TRenderVolumeProvider>(viewport, worldMap);
    TShared<velmo::worldmap::TWorldMapRenderProvider> renderProvider =
        std::make_shared<velmo::worldmap::TWorldMapRenderProvider>(
            renderVolume, worldMap, std::make_shared<velmo::worldmap::TAmbientLightStorage>(0), effects, options,
            factory->getAppearanceInstanceTracker());
    TShared<velmo::creatures::TPartyGameActionProvider> party =
        std::make_shared<velmo::creatures::TPartyGameActionProvider>(creatures, playerData);
    TShared<velmo::creatures::TInspectPlayerGameActionProvider> inspection =
        std::make_shared<velmo::creatures::TInspectPlayerGameActionProvider>(creatures, options);
    TShared<velmo::input::TGenericObjectGameActionProvider> objects =
        std::make_shared<velmo::input::TGenericObjectGameActionProvider>(
            creatures,
            std::make_shared<velmo::input::TGenericChatGameActionProvider>(
                std::make_shared<velmo::chat::TChatChannelStorage>(
                    10, std::make_shared<velmo::chat::TClientChatEntryFactory>(clock)),
                std::make_shared<velmo::creatures::TVipStorage>()),
            party, inspection, nullptr);
};

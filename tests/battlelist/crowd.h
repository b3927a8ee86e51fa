#pragma once

#include "battlelist/battlelistrenderprovider.h"
#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "worldmap/worldmapviewport.h"

/// A player and whom a test puts around him, without a map.
struct TCrowd {
    static constexpr quint32 PlayerId = 1000;
    static inline const velmo::worldmap::TWorldMapCoordinate Home{100, 100, 7};

    TCrowd()
    {
        viewport->setCenter(Home);
        creatures->setPlayerId(PlayerId);
        add(PlayerId, 0, velmo::creatures::ECreatureType::Player);
    }

    velmo::creatures::TCreature& add(quint32 id, int stepsEast = 1,
                                     velmo::creatures::ECreatureType type = velmo::creatures::ECreatureType::Monster)
    {
        velmo::creatures::TCreature& creature = *creatures->createCreature(id);
        creature.setCreatureType(type);
        creature.setPosition(Home.translatedBy({stepsEast, 0, 0}));
        creature.setPlaced();
        creature.renewVisibilityOrder();
        return creature;
    }

    std::shared_ptr<velmo::creatures::TCreatureStorage> creatures =
        std::make_shared<velmo::creatures::TCreatureStorage>();
    std::shared_ptr<velmo::worldmap::TWorldMapViewport> viewport =
        std::make_shared<velmo::worldmap::TWorldMapViewport>();
    std::shared_ptr<velmo::creatures::TBattleListRenderProvider> provider =
        std::make_shared<velmo::creatures::TBattleListRenderProvider>(creatures, viewport);
};

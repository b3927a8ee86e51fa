#pragma once

#include "battlelist/battlelistdrawcommand.h"

#include <map>

namespace velmo::worldmap {
class TWorldMapViewport;
}

namespace velmo::creatures {

class TCreature;
class TCreatureStorage;

/// Describes the creatures that belong in battle lists: all others that live, in view or in the party. It is asked in
/// every frame, so it keeps its entries and renews only what has changed in them.
class TBattleListRenderProvider {
public:
    TBattleListRenderProvider(std::shared_ptr<const TCreatureStorage> creatureStorage,
                              std::shared_ptr<const worldmap::TWorldMapViewport> viewport);

    /// By ascending id, valid until the next call; empty without a player. Who joins others in the list counts as the
    /// newest, even if he has been there before.
    const TBattleListDrawCommands& getDrawCommands();

    /// Replaces the creature's marker of the tutorial. It stays until all are removed, listed or not.
    void setTutorialMarker(quint32 creatureId, int markerId) { tutorialMarkers[creatureId] = markerId; }
    void removeAllTutorialMarkers() { tutorialMarkers.clear(); }

private:
    void describeState(TBattleListDrawCommand& entry, const TCreature& creature) const;
    void describeSigns(TBattleListDrawCommand& entry, const TCreature& creature) const;

    const std::shared_ptr<const TCreatureStorage> creatureStorage;
    const std::shared_ptr<const worldmap::TWorldMapViewport> viewport;
    TBattleListDrawCommands entries;
    /// By the creature's id.
    std::map<quint32, int> tutorialMarkers;
};

}

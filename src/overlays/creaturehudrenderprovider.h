#pragma once

#include "creatures/creatureicons.h"
#include "worldmap/worldmapcoordinate.h"

#include <memory>
#include <QString>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::creatures {
class TCreature;
class TCreatureStorage;
}
namespace velmo::game {
class TPlayerData;
}

namespace velmo::worldmap {

class TWorldMapRenderProvider;
class TWorldMapStorage;
class TWorldMapViewport;

/// What is shown with one creature on the map: name, bars and icons.
struct TCreatureHUDData {
    quint32 creatureId = 0;
    TWorldMapSubfieldCoordinate position;
    QString name;
    quint8 healthPercent = 0;
    quint8 manaPercent = 0;
    quint8 manaShieldPercent = 0;
    bool showName = false;
    bool showHealthBar = false;
    bool showManaBar = false;
    bool showManaShieldBar = false;
    bool showAsArc = false;
    bool isOwnCharacter = false;
    /// A floor above covers its field.
    bool isHiddenFromAbove = false;
    quint8 brightness = 255;
    creatures::TCreatureHUDIcons icons;
};

/// What the options show of the player's own character, or of all others.
struct TCreatureHUDSwitches {
    static TCreatureHUDSwitches ofOwnCharacter(const config::TClientOptions& options);
    static TCreatureHUDSwitches ofOthers(const config::TClientOptions& options);

    bool showsAnything() const { return enabled && (name || health || mana || marks || npcIcon); }
    bool showsIcons(bool isNpc) const { return isNpc ? npcIcon : marks; }
    /// All but the icons.
    void applyTo(TCreatureHUDData& hud, bool isNpc) const;

    bool enabled, name, health, mana, marks, npcIcon, arcs;
};

/// Decides which creatures are shown with a name, bars and icons, and what these show, by the player's options.
class TCreatureHUDRenderProvider {
public:
    TCreatureHUDRenderProvider(std::shared_ptr<TWorldMapStorage> map,
                               std::shared_ptr<creatures::TCreatureStorage> creatures,
                               std::shared_ptr<TWorldMapViewport> viewport,
                               std::shared_ptr<TWorldMapRenderProvider> mapRenderProvider,
                               std::shared_ptr<game::TPlayerData> playerData,
                               std::shared_ptr<config::TClientOptions> clientOptions);

    /// Those in view on the player's floor, and the player's own wherever it is. Valid until the next call.
    const std::vector<TCreatureHUDData>& getCreatureHUDs();

private:
    TCreatureHUDData createCreatureHUD(const creatures::TCreature& creature, const TCreatureHUDSwitches& switches,
                                       int firstVisibleFloor) const;
    creatures::TCreatureHUDIcons iconsOf(const creatures::TCreature& creature) const;

    const std::shared_ptr<TWorldMapStorage> map;
    const std::shared_ptr<creatures::TCreatureStorage> creatures;
    const std::shared_ptr<TWorldMapViewport> viewport;
    const std::shared_ptr<TWorldMapRenderProvider> mapRenderProvider;
    const std::shared_ptr<game::TPlayerData> playerData;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::vector<TCreatureHUDData> huds;
};

}

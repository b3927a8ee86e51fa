#pragma once

#include <string_view>

namespace velmo::shared {

/// A picture of the image bundle that holds a family of icons side by side, served to QML cell by
/// cell as "image://<provider>/<cell>".
struct TImageStrip {
    std::string_view provider;
    /// Path in the image bundle.
    std::string_view resource;
    /// In pixels; 0 for cells as wide as the strip is high.
    int cellWidth = 0;
};

inline constexpr TImageStrip ImageStrips[] = {
    {"creaturestateflags-speech", "/images/creatures/hud/flags/speech.png"},
    {"creaturestateflags-summon", "/images/creatures/hud/flags/summon.png"},
    {"creaturestateflags-playerkiller", "/images/creatures/hud/flags/playerkiller.png"},
    {"creaturestateflags-party", "/images/creatures/hud/flags/party.png"},
    {"creaturestateflags-guild", "/images/creatures/hud/flags/guild.png"},
    {"creaturestateflags-otherplayericons", "/images/creatures/hud/flags/quests.png"},
    {"creaturestateflags-othercreatureicons", "/images/creatures/hud/flags/modifications.png"},
    {"playerstate-flags", "/images/creatures/player-state-flags.png"},
    {"playerstate-playerkiller-flags", "/images/creatures/player-state-playerkiller-flags.png"},
    {"playerstate-guildwar-flag", "/images/creatures/player-state-guildwar-flag.png"},
    {"minimap-markers", "/images/minimap/markers.png"},
    {"vip-icons", "/images/creatures/vip-icons.png"},
    {"spellgroup-icons-20x20", "/images/spells/spellgroup-icons-20x20.png"},
    {"premium-icons-20x20", "/images/premium/premium-icons-20x20.png"},
    {"premium-icons-32x32", "/images/premium/premium-icons-32x32.png"},
    {"imbuement-icons", "/images/imbuing/imbuement-icons.png"},
    {"tutorial-mouse-hint-icons", "/images/tutorialhints/tutorial-mouse-hint-icons.png"},
    {"blessings-icons", "/images/blessings/blessings-icons.png"},
    {"friendbadge-icons", "/images/social/friend-badge-icons.png"},
    {"spell-icons-20x20", "/images/spells/spell-icons-20x20.png"},
    {"spell-icons-32x32", "/images/spells/spell-icons-32x32.png"},
    {"action-bar-cooldown", "/images/spells/action-bar-cooldown.png"},
    {"store-button-animation", "/animations/button-store-animation.png", 106},
    {"purchasecomplete-idle-animation", "/animations/animation-purchasecomplete-idle.png", 108},
    {"purchasecomplete-pressed-animation", "/animations/animation-purchasecomplete-pressed.png", 108},
    {"dragonheader-animation", "/animations/animation-dragonheader.png", 192},
    {"resting-area-bonuses-levels", "/images/dailyreward/icon-restingareabonuseslevels.png"},
    {"monster-bonus-effects", "/images/monster-bonus-effects.png"},
    {"monster-classifications", "/images/monster-classifications.png"},
    {"store-description-icons", "/images/store-icons-inline.png"},
    {"map-layers", "/images/automap-indicator-maplayers.png", 14},
    {"skills-icons", "/images/icons-skills.png"},
    {"containerslot-glowingborders", "/images/containerslot-glowingborders.png"},
    {"containerslot-coloredges", "/images/containerslot-coloredges.png"},
    {"charactertrade-categories", "/images/icons-charactertrade-highlights.png"},
};

}

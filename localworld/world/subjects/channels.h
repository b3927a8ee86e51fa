#pragma once

#include "world/world.h"

namespace localworld {

/// What a player has to do with channels.
struct TChannels {
    /// Since the login: clients do so before they enter the world, and stay in them when the character dies.
    std::set<int> joined;
    /// Who may enter his own.
    std::set<const TPlayer*> guests;
};

void sayInChannel(TWorld& world, TPlayer& speaker, int channel, const QString& text);

}

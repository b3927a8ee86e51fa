#pragma once

#include "world/world.h"

namespace localworld {

/// Tells the client that it may enter the world.
void logIn(TPlayer& player, bool hasOptionalPvp = false, bool hostsTournament = false,
           const QString& storePicturesUrl = {});
/// Also from the midst of a fight. Nothing happens to who isn't logged in.
void logOut(TWorld& world, TPlayer& player);
/// Takes a character out of the world, and leaves its client logged in.
void leaveWorld(TWorld& world, TPlayer& player);

}

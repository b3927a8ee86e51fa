#pragma once

#include "world/world.h"

namespace localworld {

/// The client's dialogs that explain the game by a picture, as the protocol counts them.
enum class EHint : quint8 { Controls = 1, Welcome, Knight, Paladin, Sorcerer, Druid };
void showHint(TPlayer& player, EHint hint);
/// Shows that there are other ways to play, when the player has read what has just been said to him.
void explainControls(TWorld& world, TPlayer& player);

}

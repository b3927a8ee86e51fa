#pragma once

#include "world/world.h"

namespace localworld {

/// What was open when a player left the world.
struct TLastContainers {
    /// By window.
    std::map<int, std::weak_ptr<TObject>> windows;
    bool isFirstLogin = true;
};

TObjects contentOf(TWorld& world, const TOpenContainer& open);
/// In the window of this number, else in the first that is free.
void openContainer(TPlayer& player, TObject& container, std::optional<int> window = {});
/// Closes it if it is open.
void toggleContainer(TPlayer& player, TObject& container, int window);

}

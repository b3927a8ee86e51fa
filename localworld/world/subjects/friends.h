#pragma once

#include "world/world.h"

namespace localworld {

/// What an account shows to one group of others.
struct TVisibility {
    bool characters = true, account = true, inspection = false;
};

/// What the viewer may see of the account. His group only adds to what everybody may see.
TVisibility visibilityOf(TAccount& account, TAccount& viewer);
/// Its loyalty title, and the badges that it doesn't hide.
QByteArray shownHonours(TWorld& world, TAccount& account);

}

#pragma once

#include "accounts/accounts.h"

namespace localworld {

/// What an account shows to a group of its friends.
struct TVisibility {
    bool characters = true, account = true, inspection = false;
};

/// What everybody may see of an account, and what the viewer's group may see besides.
TVisibility visibilityOf(TAccount& account, TAccount& viewer);

}

#pragma once

namespace localworld {

/// What a player rents now.
struct TTenancy {
    int houses = 0;
};

}

#pragma once

#include "picturesource.h"
#include "spritegrid.h"

namespace localworld {

/// Draws whoever moves about. Creatures have one picture, from which their sides and steps are made; people and
/// mounts bring theirs; players are people who can be dyed, wear add-ons and ride.
class TOutfitArtist {
public:
    explicit TOutfitArtist(const TPictureSource& source) : source(source) {}

    /// Standing or in four steps, each to the north, east, south and west.
    TSpriteGrid draw(const TThing& outfit, bool moving) const;

private:
    TSpriteGrid drawCreature(const TThing& outfit, bool moving) const;
    TSpriteGrid drawMount(const TThing& outfit, bool moving) const;
    TSpriteGrid drawPerson(const TThing& outfit, bool moving) const;
    TSpriteGrid drawPlayer(const TThing& outfit, bool moving) const;

    const TPictureSource& source;
};

}

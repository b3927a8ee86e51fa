#pragma once

#include "outfitartist.h"
#include "spritegrid.h"
#include "things/thingtable.h"

namespace localworld {

/// Draws the sprites of everything in the tables.
class TThingArtist {
public:
    explicit TThingArtist(const TThingTable& things) : source(things) {}

    /// `form` counts the objects of one line.
    TSpriteGrid drawObject(const TThing& thing, int form = 0) const;
    TSpriteGrid drawOutfit(const TThing& thing, bool moving) const { return outfits.draw(thing, moving); }
    TSpriteGrid drawEffect(const TThing& thing) const { return {1, 1, 1, 1, source.pictures(thing.content)}; }
    /// From the north-west to the south-east; the one in the middle never flies.
    TSpriteGrid drawMissile(const TThing& thing) const { return {3, 3, 1, 1, source.pictures(thing.content)}; }

private:
    /// The patterns of a ground, one for each phase of its animation.
    TPictures groundPatterns(const TThing& ground) const;
    TSpriteGrid drawEdge(const TThing& edges, int form) const;

    TPictureSource source;
    TOutfitArtist outfits{source};
};

}

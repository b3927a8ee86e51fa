#pragma once

#include "outfitartist.h"
#include "spritegrid.h"
#include "things/thingtable.h"

namespace localworld {

/// Draws the sprites of everything in the tables.
class TThingArtist {
public:
    /// `index` counts the objects of one line.
    TSpriteGrid drawObject(const TThing& thing, int index = 0) const;
    TSpriteGrid drawOutfit(const TThing& thing, bool moving) const { return outfits.draw(thing.content, moving); }
    TSpriteGrid drawEffect(const TThing& thing) const { return drawAnimation(thing.content); }
    TSpriteGrid drawMissile(const TThing& thing) const;

private:
    TSpriteGrid drawAnimation(const QString& content) const;
    TSpriteGrid drawGround(const QString& content) const;
    TSpriteGrid drawEdge(const QString& content, int form) const;
    /// One picture for each field of the ground's pattern.
    template <class Function>
    TSpriteGrid drawPattern(const QString& content, Function drawField) const;
    TSpriteGrid drawPile(const QImage& piece) const;
    TSpriteGrid drawLiquid(const QStringList& recipes) const;
    TSpriteGrid drawHanging(const QImage& picture) const;

    TPictureSource source;
    TOutfitArtist outfits{source};
};

}

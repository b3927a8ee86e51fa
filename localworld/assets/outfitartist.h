#pragma once

#include "pictures.h"
#include "spritegrid.h"

namespace localworld {

/// Draws creatures and players from what the art package has of them: it fills in missing directions, lets those walk
/// that only stand, and makes players colourable, mountable and fit for add-ons.
class TOutfitArtist {
public:
    explicit TOutfitArtist(const TPictureSource& source) : source(source) {}

    /// `content` is a name as the table has it, or "player" with a body and two add-ons.
    TSpriteGrid draw(const QString& content, bool moving) const;

private:
    /// For north, east, south and west.
    std::vector<TPictures> directions(const QString& recipe, bool moving) const;
    TSpriteGrid drawPlayer(const QStringList& parts, bool moving) const;

    const TPictureSource& source;
};

}

#pragma once

#include "worldmap/worldmapcoordinate.h"

#include <QRect>
#include <vector>

namespace velmo::appearances {
class TAppearanceType;
}

/// In which order the sprites of the map are drawn: floor by floor from the deepest, on a floor layer by layer, in a
/// layer along the diagonals from the north-west, on a field by class and then from the bottom of the stack up, but top
/// effects from the newest to the oldest.
namespace velmo::renderer {

enum class EDrawClass { Missile, TopEffect, Effect, Top, Creature, LyingObject, Object, Bottom, Clip, Ground };

enum class EDrawLayer : quint8 { Ground = 1, Objects, Effects, TopEffects, Missiles };

/// Something without a type counts as ground.
EDrawClass getDrawClass(const appearances::TAppearanceType* type, bool creature);

/// All that decides a sprite's place in that order.
struct TAppearanceInstanceSpriteDrawCommandInfoFull {
    EDrawClass drawClass;
    worldmap::TWorldMapCoordinate field;
    /// Counted from the bottom; for an effect in the order of arrival.
    int stackPosition = 0;
    /// Orders what has been moved to the field of a lying object.
    int subPosition = 0;
    /// Within one creature: marks, mount, outfit.
    quint8 part = 0;
    /// It reaches into the fields to the north or west. A ground like that is drawn among the objects.
    bool large = false;
};

bool isLargeSprite(QSize size, const QRect& boundingRect);

/// A smaller key is drawn earlier. It has 50 bits.
quint64 calculateSortKey(const TAppearanceInstanceSpriteDrawCommandInfoFull& draw);

struct TKeyedDraw {
    quint64 key;
    /// In the caller's list of draws.
    quint32 index;
};

/// Equal keys keep their order. The room only saves allocating it.
void sortByKey(std::vector<TKeyedDraw>& draws, std::vector<TKeyedDraw>& room);

}

#pragma once

#include "sprites/spritesheetid.h"

#include <QRect>

namespace velmo::sprites {

/// Where a sprite lies. A new one is the empty sprite, which draws nothing.
class TSpriteFromSpritesheetInfo {
public:
    quint32 spriteId = 0;
    TSpritesheetID spritesheetId;
    QRect rect;
    bool opaque = false;

    /// Stands in wherever a sprite is missing.
    static const std::shared_ptr<const TSpriteFromSpritesheetInfo>& empty();
};

}

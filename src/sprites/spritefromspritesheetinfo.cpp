#include "sprites/spritefromspritesheetinfo.h"

namespace velmo::sprites {

const std::shared_ptr<const TSpriteFromSpritesheetInfo>& TSpriteFromSpritesheetInfo::empty()
{
    static const auto sprite = std::make_shared<const TSpriteFromSpritesheetInfo>();
    return sprite;
}

}

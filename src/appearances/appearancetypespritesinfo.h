#pragma once

#include "animation/spriteanimationinfo.h"

#include <memory>
#include <QRect>
#include <vector>

namespace velmo::sprites {
class TSpriteFromSpritesheetInfo;
class TSpritesheetsMetadataManager;
}

namespace velmo::protobuf::appearances {
class SpriteInfo;
}

namespace velmo::appearances {

class IAppearanceInstanceSpriteInfo;

/// One variant of a thing's pictures, for example a look direction or the size of a stack.
struct TSpritePattern {
    quint32 x = 0;
    quint32 y = 0;
    quint32 z = 0;

    friend bool operator==(const TSpritePattern&, const TSpritePattern&) = default;
};

using TSpriteInfos = std::vector<std::shared_ptr<const IAppearanceInstanceSpriteInfo>>;

/// The sprites of one frame group and how they are arranged. All instances of a type share it. A new one has one
/// pattern, one layer and no sprites.
class TAppearanceTypeSpritesInfo {
public:
    quint32 patternWidth = 1;
    quint32 patternHeight = 1;
    quint32 patternDepth = 1;
    quint32 layers = 1;
    /// The part of the picture that counts as the body, by pattern x.
    std::vector<QRect> boundingRects;
    /// Layers first, then patterns x, y and z, then phases.
    std::vector<std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo>> sprites;
    bool isAnimated = false;
    bool isOpaque = false;
    animation::TSpriteAnimationInfo animation;

    /// 1 at least for a group whose pictures fit its patterns; 0 for one without sprites.
    quint32 getPhaseCount() const;
    /// Null beyond the last sprite.
    std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo> getSprite(quint32 phase, const TSpritePattern& pattern,
                                                                         quint32 layer) const;
    /// One for each phase; the empty sprite stands for a missing one.
    std::vector<std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo>>
    getPhaseSprites(const TSpritePattern& pattern, quint32 layer) const;
    QRect getBoundingRect(quint32 direction) const;

    /// What instances draw of the lowest layer, one for each phase. GUI thread only.
    std::shared_ptr<const TSpriteInfos> getSpriteInfos(const TSpritePattern& pattern) const;

    /// Stands in for a description that is missing or doesn't fit: one empty sprite.
    static const std::shared_ptr<const TAppearanceTypeSpritesInfo>& fallback();

private:
    std::size_t patternIndex(const TSpritePattern& pattern) const;

    mutable std::vector<std::shared_ptr<const TSpriteInfos>> spriteInfosByPattern;
};

std::shared_ptr<const TAppearanceTypeSpritesInfo>
makeAppearanceTypeSpritesInfo(const protobuf::appearances::SpriteInfo& message,
                              sprites::TSpritesheetsMetadataManager& sheets);

}

#include "appearances/appearancetypespritesinfo.h"

#include "appearances/appearanceinstancespriteinfo.h"
#include "sprites/spritefromspritesheetinfo.h"
#include "sprites/spritesheetsmetadatamanager.h"
#include "velmoprotobuf/appearances.pb.h"

#include <algorithm>

namespace velmo::appearances {

using sprites::TSpriteFromSpritesheetInfo;

namespace {

constexpr QSize FieldSize(32, 32);

/// Far more than any type has; a damaged file could name billions.
constexpr quint32 MostDirections = 256;

using TSprites = std::vector<std::shared_ptr<const TSpriteFromSpritesheetInfo>>;

TSprites makeSprites(const protobuf::appearances::SpriteInfo& message, sprites::TSpritesheetsMetadataManager& sheets)
{
    // One block of memory for the whole group.
    const auto block = std::make_shared<std::vector<TSpriteFromSpritesheetInfo>>();
    block->reserve(std::size_t(message.sprite_id_size()));
    TSprites result;
    result.reserve(block->capacity());
    for (const quint32 id : message.sprite_id()) {
        const auto sheet = sheets.getSpritesheetMetadataForSprite(id);
        block->push_back({id, sheet.id, calculateSpriteRectInSpritesheet(sheet, id), message.is_opaque()});
        result.emplace_back(block, &block->back());
    }
    return result;
}

animation::TSpriteAnimationInfo makeAnimation(const protobuf::appearances::SpriteAnimation& message)
{
    using animation::EAnimationLoopType;

    animation::TSpriteAnimationInfo result;
    result.synchronized = message.synchronized();
    result.randomStartPhase = message.random_start_phase() && !result.synchronized;
    result.defaultStartPhase = message.default_start_phase();
    if (message.loop_type() == protobuf::shared::ANIMATION_LOOP_TYPE_COUNTED) {
        result.loopType = EAnimationLoopType::Counted;
        result.loopCount = message.loop_count();
    } else if (message.loop_type() == protobuf::shared::ANIMATION_LOOP_TYPE_PINGPONG) {
        result.loopType = EAnimationLoopType::PingPong;
    }
    for (const auto& phase : message.sprite_phase())
        result.appendPhase(phase.duration_min(), phase.duration_max());
    return result;
}

/// The body where the file gives no box: its square at the bottom right, or without one the first 32 x 32 pixels.
QRect defaultBoundingRect(const protobuf::appearances::SpriteInfo& message, const TSprites& sprites)
{
    if (!message.has_bounding_square())
        return {QPoint(0, 0), FieldSize};

    const QSize size = sprites.empty() ? QSize(64, 64) : sprites.front()->rect.size();
    const int side = int(std::min(message.bounding_square(), 0xFFFFu));
    QRect rect(QPoint(0, 0), size.boundedTo({side, side}));
    rect.moveBottomRight({size.width() - 1, size.height() - 1});
    return rect;
}

}

std::size_t TAppearanceTypeSpritesInfo::patternIndex(const TSpritePattern& pattern) const
{
    return (std::size_t(pattern.z) * patternHeight + pattern.y) * patternWidth + pattern.x;
}

quint32 TAppearanceTypeSpritesInfo::getPhaseCount() const
{
    const quint32 spritesPerPhase = patternWidth * patternHeight * patternDepth * layers;
    return spritesPerPhase == 0 ? 0 : quint32(sprites.size()) / spritesPerPhase;
}

std::shared_ptr<const TSpriteFromSpritesheetInfo>
TAppearanceTypeSpritesInfo::getSprite(quint32 phase, const TSpritePattern& pattern, quint32 layer) const
{
    const std::size_t patternsPerPhase = std::size_t(patternWidth) * patternHeight * patternDepth;
    const std::size_t index = (phase * patternsPerPhase + patternIndex(pattern)) * layers + layer;
    return index < sprites.size() ? sprites[index] : nullptr;
}

std::vector<std::shared_ptr<const TSpriteFromSpritesheetInfo>>
TAppearanceTypeSpritesInfo::getPhaseSprites(const TSpritePattern& pattern, quint32 layer) const
{
    std::vector<std::shared_ptr<const TSpriteFromSpritesheetInfo>> result(getPhaseCount());
    for (quint32 phase = 0; phase < result.size(); ++phase) {
        result[phase] = getSprite(phase, pattern, layer);
        if (!result[phase])
            result[phase] = TSpriteFromSpritesheetInfo::empty();
    }
    return result;
}

QRect TAppearanceTypeSpritesInfo::getBoundingRect(quint32 direction) const
{
    if (direction < boundingRects.size())
        return boundingRects[direction];
    return {QPoint(0, 0), sprites.empty() ? FieldSize : sprites.front()->rect.size()};
}

std::shared_ptr<const TSpriteInfos> TAppearanceTypeSpritesInfo::getSpriteInfos(const TSpritePattern& pattern) const
{
    const auto makeInfos = [&] {
        const QRect boundingRect = getBoundingRect(pattern.x);
        auto infos = std::make_shared<TSpriteInfos>();
        for (const auto& sprite : getPhaseSprites(pattern, 0))
            infos->push_back(std::make_shared<TSpritesheetAppearanceInstanceSpriteInfo>(sprite, boundingRect));
        return infos;
    };

    // A pattern beyond the group's sizes would share its index with another one.
    const std::size_t index = patternIndex(pattern);
    if (pattern.x >= patternWidth || pattern.y >= patternHeight || pattern.z >= patternDepth || index >= sprites.size())
        return makeInfos();
    if (index >= spriteInfosByPattern.size())
        spriteInfosByPattern.resize(index + 1);
    auto& infos = spriteInfosByPattern[index];
    if (!infos)
        infos = makeInfos();
    return infos;
}

const std::shared_ptr<const TAppearanceTypeSpritesInfo>& TAppearanceTypeSpritesInfo::fallback()
{
    static const std::shared_ptr<const TAppearanceTypeSpritesInfo> info = [] {
        auto result = std::make_shared<TAppearanceTypeSpritesInfo>();
        result->sprites.push_back(TSpriteFromSpritesheetInfo::empty());
        return result;
    }();
    return info;
}

std::shared_ptr<const TAppearanceTypeSpritesInfo>
makeAppearanceTypeSpritesInfo(const protobuf::appearances::SpriteInfo& message,
                              sprites::TSpritesheetsMetadataManager& sheets)
{
    auto result = std::make_shared<TAppearanceTypeSpritesInfo>();
    result->patternWidth = message.pattern_width();
    result->patternHeight = message.pattern_height();
    result->patternDepth = message.pattern_depth();
    result->layers = message.layers();
    result->isOpaque = message.is_opaque();
    result->sprites = makeSprites(message, sheets);
    if (message.has_animation())
        result->animation = makeAnimation(message.animation());
    result->isAnimated = !result->animation.getPhases().empty();

    for (const auto& box : message.bounding_box_per_direction())
        result->boundingRects.emplace_back(int(box.x()), int(box.y()), int(box.width()), int(box.height()));
    const std::size_t directions = std::min(message.pattern_width(), MostDirections);
    if (result->boundingRects.size() < directions)
        result->boundingRects.resize(directions, defaultBoundingRect(message, result->sprites));
    return result;
}

}

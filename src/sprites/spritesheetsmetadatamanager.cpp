#include "sprites/spritesheetsmetadatamanager.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace velmo::sprites {

void TSpritesheetsMetadataManager::addSpritesheet(const TSpritesheetID& id, quint32 firstSpriteId, quint32 lastSpriteId,
                                                  int spriteType)
{
    if (!ids.insert(id).second)
        throw std::invalid_argument("Spritesheet already stored");

    const auto position =
        std::upper_bound(sheets.begin(), sheets.end(), firstSpriteId,
                         [](quint32 first, const auto& sheet) { return first < sheet->firstSpriteId; });
    sheets.insert(position, std::make_shared<TSpritesheetMetadata>(
                                TSpritesheetMetadata{id, firstSpriteId, lastSpriteId, spriteType}));
}

std::vector<TSpritesheetID> TSpritesheetsMetadataManager::getSpritesheetIDs() const
{
    std::vector<TSpritesheetID> result;
    result.reserve(sheets.size());
    for (const auto& sheet : sheets)
        result.push_back(sheet->id);
    return result;
}

TSpritesheetID TSpritesheetsMetadataManager::getSpritesheetIDForSprite(quint32 spriteId)
{
    return getSpritesheetMetadataForSprite(spriteId).id;
}

TSpritesheetMetadata TSpritesheetsMetadataManager::getSpritesheetMetadataForSprite(quint32 spriteId)
{
    if (spriteId < lastResult.firstSpriteId || spriteId > lastResult.lastSpriteId) {
        const auto sheet = std::lower_bound(sheets.begin(), sheets.end(), spriteId,
                                            [](const auto& sheet, quint32 id) { return sheet->lastSpriteId < id; });
        lastResult = sheet == sheets.end() ? TSpritesheetMetadata() : **sheet;
    }
    return lastResult;
}

QSize spriteSizeForSpriteType(int spriteType)
{
    static constexpr std::array<QSize, 4> Sizes = {QSize(32, 32), QSize(32, 64), QSize(64, 32), QSize(64, 64)};
    return spriteType >= 0 && spriteType < int(Sizes.size()) ? Sizes[std::size_t(spriteType)] : Sizes[0];
}

QRect calculateSpriteRectInSpritesheet(const TSpritesheetMetadata& sheet, quint32 spriteId)
{
    const QSize size = spriteSizeForSpriteType(sheet.spriteType);
    const auto width = quint32(size.width());
    const auto height = quint32(size.height());
    const quint32 columns = SpritesheetSize / width;
    // Wraps around for a sprite that lies before the sheet; such a rectangle lies outside the picture.
    const quint32 index = spriteId - sheet.firstSpriteId;
    return {QPoint(int(index % columns * width), int(index / columns * height)), size};
}

}

#pragma once

#include "sprites/spritesheetid.h"

#include <QRect>
#include <set>
#include <vector>

namespace velmo::sprites {

/// What the catalog says of a sheet. A new one is that of no sheet.
class TSpritesheetMetadata {
public:
    TSpritesheetID id = QStringLiteral("invalid_spritesheet_id");
    quint32 firstSpriteId = 0xFFFFFFFF;
    quint32 lastSpriteId = 0xFFFFFFFF;
    /// Tells the size of the sheet's sprites, see spriteSizeForSpriteType.
    int spriteType = 0;
};

/// Finds the sheet of a sprite. The catalog fills it; the appearances are made with it.
class TSpritesheetsMetadataManager {
public:
    virtual ~TSpritesheetsMetadataManager() = default;

    /// Throws std::invalid_argument for a sheet that is there already.
    virtual void addSpritesheet(const TSpritesheetID& id, quint32 firstSpriteId, quint32 lastSpriteId, int spriteType);
    /// In the order of their sprites.
    virtual std::vector<TSpritesheetID> getSpritesheetIDs() const;
    virtual TSpritesheetID getSpritesheetIDForSprite(quint32 spriteId);
    /// For an id between two sheets the second one.
    virtual TSpritesheetMetadata getSpritesheetMetadataForSprite(quint32 spriteId);

private:
    std::set<TSpritesheetID> ids;
    /// By their first sprite.
    std::vector<std::shared_ptr<const TSpritesheetMetadata>> sheets;
    /// Neighbouring sprites are asked for in a row.
    TSpritesheetMetadata lastResult;
};

/// In pixels: 0 is 32 x 32, 1 is 32 x 64, 2 is 64 x 32, 3 is 64 x 64.
QSize spriteSizeForSpriteType(int spriteType);

QRect calculateSpriteRectInSpritesheet(const TSpritesheetMetadata& sheet, quint32 spriteId);

}

#pragma once

#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesfile.h"
#include "sprites/spritefromspritesheetinfo.h"
#include "sprites/spriteresolver.h"
#include "sprites/spritesheetcache.h"
#include "sprites/spritesheetdecompressor.h"
#include "sprites/spritesheetmanager.h"

#include <QPainter>

/// Assets whose pictures are plain rectangles. Add types to the file and paint their sprites, then load it.
class TShapeAssets {
public:
    /// The sprites from this one on are 64 x 64 pixels, those before it 32 x 32.
    static constexpr quint32 FirstLargeSprite = 289;

    TAppearancesFile file;
    std::shared_ptr<velmo::sprites::TSpritesheetManager> sheets = std::make_shared<velmo::sprites::TSpritesheetManager>(
        std::make_shared<velmo::sprites::TSpritesheetDecompressorSynchronous>(),
        std::make_shared<velmo::sprites::TSpritesheetCache>(8));
    std::shared_ptr<velmo::sprites::TSpriteResolver> resolver =
        std::make_shared<velmo::sprites::TSpriteResolver>(sheets);
    std::shared_ptr<velmo::appearances::TAppearanceInstanceFactory> factory;

    TShapeAssets() { file.sheets->addSpritesheet("large", FirstLargeSprite, FirstLargeSprite + 35, 3); }

    /// The rectangle is in pixels of the sprite. A sheet exists from its first stroke on.
    void paint(quint32 spriteId, const QRect& rect, const QColor& color)
    {
        const auto metadata = file.sheets->getSpritesheetMetadataForSprite(spriteId);
        auto& picture = pictures[metadata.id];
        if (!picture) {
            picture = std::make_shared<QImage>(384, 384, QImage::Format_ARGB32_Premultiplied);
            picture->fill(Qt::transparent);
            sheets->storeDecompressedSpritesheet(metadata.id, picture);
        }
        const QPoint corner = velmo::sprites::calculateSpriteRectInSpritesheet(metadata, spriteId).topLeft();
        QPainter(picture.get()).fillRect(rect.translated(corner), color);
    }

    /// An object whose sprite has its id.
    TAppearancesFile::Appearance& addObject(quint32 id, const QRect& rect, const QColor& color)
    {
        paint(id, rect, color);
        auto& object = file.addObject(id);
        setBody(*object.mutable_frame_group(0)->mutable_sprite_info(), rect);
        return object;
    }

    /// Its four sprites, from the first one on, show it looking north, east, south and west, by a white spot.
    void addOutfit(quint32 id, quint32 firstSprite, const QColor& color)
    {
        constexpr QRect Body(6, 6, 20, 20);
        constexpr QPoint Spots[] = {{13, 6}, {20, 13}, {13, 20}, {6, 13}};

        auto& sprites = TAppearancesFile::addGroup(file.addOutfit(id),
                                                   velmo::protobuf::appearances::FIXED_FRAME_GROUP_OUTFIT_IDLE, 4);
        TAppearancesFile::addSprites(sprites, firstSprite);
        for (const QPoint& spot : Spots) {
            setBody(sprites, Body);
            paint(firstSprite, Body, color);
            paint(firstSprite++, {spot, QSize(6, 6)}, Qt::white);
        }
    }

    void load() { factory = std::make_shared<velmo::appearances::TAppearanceInstanceFactory>(file.load()); }

    velmo::appearances::TSpriteInfoPointer spriteOf(quint16 objectId) const
    {
        return factory->createPatternObject(objectId, {}, 0)->getCurrentSpriteInfo();
    }

private:
    static void setBody(TAppearancesFile::SpriteInfo& sprites, const QRect& rect)
    {
        auto& box = *sprites.add_bounding_box_per_direction();
        box.set_x(quint32(rect.x()));
        box.set_y(quint32(rect.y()));
        box.set_width(quint32(rect.width()));
        box.set_height(quint32(rect.height()));
    }

    std::map<QString, std::shared_ptr<QImage>> pictures;
};

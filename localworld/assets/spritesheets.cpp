#include "spritesheets.h"

#include <algorithm>
#include <QCryptographicHash>
#include <QPainter>

namespace localworld {

namespace {

constexpr int SheetSize = 384;

/// By sprite type.
constexpr std::array<QSize, 4> SpriteSizes = {QSize(32, 32), QSize(32, 64), QSize(64, 32), QSize(64, 64)};

int capacity(int spriteType)
{
    const QSize size = SpriteSizes[std::size_t(spriteType)];
    return SheetSize / size.width() * (SheetSize / size.height());
}

int spriteTypeOf(const TSpriteGrid& grid)
{
    QSize largest;
    for (const QImage& sprite : grid.sprites)
        largest = largest.expandedTo(sprite.size());
    return (largest.height() > 32 ? 1 : 0) + (largest.width() > 32 ? 2 : 0);
}

QImage fitted(const QImage& sprite, QSize size)
{
    if (sprite.width() <= size.width() && sprite.height() <= size.height())
        return placedOnCanvas(sprite, size);
    return placedOnCanvas(resized(sprite, sprite.size().scaled(size, Qt::KeepAspectRatio)), size);
}

}

QSize sheetSpriteSize(const TSpriteGrid& grid)
{
    return SpriteSizes[std::size_t(spriteTypeOf(grid))];
}

std::vector<int> TSpriteSheets::add(const TSpriteGrid& grid)
{
    const int spriteType = spriteTypeOf(grid);
    std::vector<int> ids;
    for (const QImage& sprite : grid.sprites)
        ids.push_back(addSprite(fitted(sprite, SpriteSizes[std::size_t(spriteType)]), spriteType));
    return ids;
}

int TSpriteSheets::addSprite(const QImage& sprite, int spriteType)
{
    const auto* const bytes = reinterpret_cast<const char*>(sprite.constBits());
    const QByteArray content =
        QByteArray::number(spriteType) +
        QCryptographicHash::hash(QByteArray::fromRawData(bytes, int(sprite.sizeInBytes())), QCryptographicHash::Md5);
    if (const auto known = idsByContent.constFind(content); known != idsByContent.constEnd())
        return *known;

    int& sheetIndex = openSheets[std::size_t(spriteType)];
    int& count = spriteCounts[std::size_t(spriteType)];
    if (sheetIndex < 0 || count == capacity(spriteType)) {
        sheetIndex = openSheet(spriteType);
        count = 0;
    }
    TSpriteSheet& sheet = sheets[std::size_t(sheetIndex)];
    const int columns = SheetSize / sprite.width();
    QPainter painter(&sheet.picture);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.drawImage(count % columns * sprite.width(), count / columns * sprite.height(), sprite);
    const int id = sheet.firstSpriteId + count++;
    idsByContent.insert(content, id);
    return id;
}

/// It takes the ids of all sprites it has room for, so that no id lies between two sheets.
int TSpriteSheets::openSheet(int spriteType)
{
    const int first = sheets.empty() ? 1 : sheets.back().lastSpriteId + 1;
    sheets.push_back({spriteType, first, first + capacity(spriteType) - 1, transparentPicture({SheetSize, SheetSize})});
    return int(sheets.size()) - 1;
}

}

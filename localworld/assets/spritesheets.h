#pragma once

#include "spritegrid.h"

#include <array>
#include <QHash>

namespace localworld {

/// A picture with all its sprites, as the catalog lists it.
struct TSpriteSheet {
    int spriteType = 0;
    int firstSpriteId = 0;
    int lastSpriteId = 0;
    QImage picture;
};

/// Lays sprites out on sheets, one size to a sheet, and numbers them. Equal sprites are there once.
class TSpriteSheets {
public:
    /// The ids of the grid's sprites. All get the size of the largest; what is too large for any sheet is scaled down.
    std::vector<int> add(const TSpriteGrid& grid);

    const std::vector<TSpriteSheet>& all() const { return sheets; }

private:
    int addSprite(const QImage& sprite, int spriteType);
    int openSheet(int spriteType);

    std::vector<TSpriteSheet> sheets;
    /// The latest sheet of each sprite type, and how many sprites are on it.
    std::array<int, 4> openSheets = {-1, -1, -1, -1};
    std::array<int, 4> spriteCounts = {};
    QHash<QByteArray, int> idsByContent;
};

/// The size in which the grid's sprites go onto the sheets.
QSize sheetSpriteSize(const TSpriteGrid& grid);

}

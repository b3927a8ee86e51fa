#include "contactsheets.h"

#include "mappainter.h"

#include <QDir>
#include <QPainter>

namespace localworld {

namespace {

constexpr int CellSize = 68;
constexpr int Columns = 20;

void saveSheet(const QString& file, const std::vector<std::pair<QString, QImage>>& cells)
{
    const int rows = int(cells.size() + Columns - 1) / Columns;
    QImage sheet(Columns * CellSize, rows * (CellSize + 10), QImage::Format_ARGB32);
    sheet.fill(QColor("#787878"));
    QPainter painter(&sheet);
    painter.setFont(QFont("DejaVu Sans", 6));
    for (int i = 0; i < int(cells.size()); ++i) {
        const auto& [label, picture] = cells[std::size_t(i)];
        const QPoint corner(i % Columns * CellSize, i / Columns * (CellSize + 10));
        painter.drawImage(corner + QPoint(64 - picture.width(), 64 - picture.height()), picture);
        painter.drawText(QRect(corner + QPoint(0, 64), QSize(CellSize, 12)), label);
    }
    sheet.save(file);
}

/// Players with both add-ons, on foot and mounted, in the pure colours of their masks.
TPictures dressed(const TSpriteGrid& grid)
{
    TPictures result;
    const int perRow = grid.width * grid.layers;
    for (int i = 0; i < grid.depth * grid.width; ++i) {
        const int first = i / grid.width * grid.height * perRow + i % grid.width * grid.layers;
        QImage picture = grid.sprites[std::size_t(first)];
        QPainter painter(&picture);
        painter.setCompositionMode(QPainter::CompositionMode_Multiply);
        painter.drawImage(0, 0, grid.sprites[std::size_t(first + 1)]);
        painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
        for (int row = 1; row < grid.height; ++row)
            painter.drawImage(0, 0, grid.sprites[std::size_t(first + row * perRow)]);
        painter.end();
        result.push_back(picture);
    }
    return result;
}

void addCells(std::vector<std::pair<QString, QImage>>& cells, const TThing& thing, const TPictures& pictures)
{
    for (const QImage& picture : pictures)
        cells.emplace_back(QString::number(thing.id) + ' ' + thing.name, picture);
}

}

void drawContactSheets(const QString& folder, const TThingTable& things, const TLocalMap& map,
                       const TAppearancesWriter& looks)
{
    const QDir directory(folder);
    directory.mkpath(".");
    const TThingArtist& artist = looks.thingArtist();

    std::vector<std::pair<QString, QImage>> objects, outfits, effects, missiles;
    for (const TThing& thing : things.all("object")) {
        const TPictures& sprites = looks.objectSprites(thing.id).sprites;
        const bool isPattern = thing.has("fullbank") || thing.objectCount() > 1 || thing.manner() == "varied";
        addCells(objects, thing, isPattern ? TPictures{sprites[0]} : sprites);
    }
    for (const TThing& thing : things.all("outfit")) {
        const TSpriteGrid grid = artist.drawOutfit(thing, true);
        addCells(outfits, thing, grid.layers > 1 ? dressed(grid) : grid.sprites);
    }
    for (const TThing& thing : things.all("effect"))
        addCells(effects, thing, artist.drawEffect(thing).sprites);
    for (const TThing& thing : things.all("missile"))
        addCells(missiles, thing, artist.drawMissile(thing).sprites);
    saveSheet(directory.filePath("objects.png"), objects);
    saveSheet(directory.filePath("outfits.png"), outfits);
    saveSheet(directory.filePath("effects.png"), effects);
    saveSheet(directory.filePath("missiles.png"), missiles);

    TMapPainter painter(map, looks, FieldSize);
    painter.drawAsInGame(map.area()).save(directory.filePath("world.png"));
    for (int floor = map.highestFloor(); floor <= map.lowestFloor(); ++floor)
        painter.drawOneFloor(map.area(), floor).save(directory.filePath(QStringLiteral("floor-%1.png").arg(floor)));
}

}

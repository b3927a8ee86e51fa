#include "exploredmap.h"

#include "assetsfolder.h"
#include "mappainter.h"

#include <QDir>

namespace localworld {

namespace {

constexpr QSize TileSize(256, 256);
constexpr int ExploredDistrict = 1;
constexpr uint Colors = 216, Unexplored = 0;
constexpr uint HighestCost = 250, UnknownCost = 254, NotWalkable = 255;

QImage emptyTile(const QVector<QRgb>& palette, uint index)
{
    QImage tile(TileSize, QImage::Format_Indexed8);
    tile.setColorTable(palette);
    tile.fill(index);
    return tile;
}

uint colorOf(const std::vector<TMapObject>& objects, const TAppearancesWriter& looks)
{
    uint color = Unexplored;
    for (const TMapObject& object : objects) {
        if (looks.flags(object.id).has_automap())
            color = looks.flags(object.id).automap().color();
    }
    return color;
}

uint costOf(const std::vector<TMapObject>& objects, const TAppearancesWriter& looks)
{
    uint cost = 0;
    for (const TMapObject& object : objects) {
        if (looks.flags(object.id).unpass())
            return NotWalkable;
        cost += looks.flags(object.id).bank().waypoints();
    }
    return std::min(cost, HighestCost);
}

void save(const QImage& tile, const QString& fileName)
{
    QFile file(fileName);
    if (!file.open(QIODevice::WriteOnly) || file.write(pngOf(tile)) <= 0)
        throw std::runtime_error("Not written: " + fileName.toStdString());
}

}

void writeExploredMap(const QString& folder, const TLocalMap& map, const TAppearancesWriter& looks)
{
    QVector<QRgb> colorPalette, costPalette;
    for (uint i = 0; i <= NotWalkable; ++i) {
        colorPalette.append(i < Colors ? cubeColor(i).rgb() : qRgb(0, 0, 0));
        // With greys alone the file would lose its palette.
        costPalette.append(i <= HighestCost ? qRgb(int(i), int(i), int(i)) : qRgb(255, 255, 0));
    }
    QImage colors = emptyTile(colorPalette, Unexplored);
    QImage costs = emptyTile(costPalette, UnknownCost);

    // The whole map lies in one tile.
    const QPoint corner = map.area().topLeft();
    for (int y = 0; y < map.area().height(); ++y) {
        for (int x = 0; x < map.area().width(); ++x) {
            const velmo::shared::TCoordinate field{corner.x() + x, corner.y() + y, TLocalMap::GroundFloor};
            const TMapDistrict* district = map.districtAt(field);
            if (!district || district->id != ExploredDistrict)
                continue;
            colors.setPixel(x, y, colorOf(map.objects(field), looks));
            costs.setPixel(x, y, costOf(map.objects(field), looks));
        }
    }

    QDir().mkpath(folder);
    const QString tile = QString("%1_%2_%3.png").arg(corner.x()).arg(corner.y()).arg(TLocalMap::GroundFloor);
    save(colors, folder + "/Minimap_Color_" + tile);
    save(costs, folder + "/Minimap_WaypointCost_" + tile);
}

}

#include "minimap/minimaptile.h"

#include "minimap/minimapdataofonefield.h"
#include "shared/colors.h"

namespace velmo::minimap {

using worldmap::TWorldMapCoordinate;

namespace {

constexpr int Size = TMinimapTile::Size;
constexpr int PaletteSize = 256;
constexpr int HighestCost = TMinimapDataOfOneField::HighestWaypointCost;

template <class Function>
QVector<QRgb> paletteOf(Function colorOf)
{
    QVector<QRgb> palette(PaletteSize);
    for (int index = 0; index < PaletteSize; ++index)
        palette[index] = colorOf(quint8(index)).rgba();
    return palette;
}

QColor colorOfWaypointCost(quint8 cost)
{
    if (cost <= HighestCost)
        return {cost, cost, cost};
    return cost == TWaypointCostMap::NotWalkable ? Qt::yellow
           : cost == TWaypointCostMap::Unknown   ? Qt::magenta
                                                 : Qt::red;
}

QImage filledImage(const QVector<QRgb>& palette, quint8 index)
{
    QImage image(Size, Size, QImage::Format_Indexed8);
    image.setColorTable(palette);
    image.fill(index);
    return image;
}

const QImage& unexploredColors()
{
    static const QImage image = filledImage(minimapColorTable(), TMinimapTile::Unexplored);
    return image;
}

const QImage& unknownWaypointCosts()
{
    static const QImage image = filledImage(waypointCostColorTable(), TWaypointCostMap::Unknown);
    return image;
}

QImage withPalette(QImage image, const QVector<QRgb>& palette)
{
    image.setColorTable(palette);
    return image;
}

/// Lines of 256 bytes follow each other without a gap.
void fillGaps(QImage& image, const QImage& other, quint8 gap)
{
    uchar* const own = image.bits();
    std::transform(own, own + Size * Size, other.constBits(), own,
                   [gap](uchar known, uchar offered) { return known == gap ? offered : known; });
}

/// Whether the image differs from what its file has, after the file has got whatever the other image knows.
bool followFile(QImage& saved, const QImage& image, const QImage& other, quint8 gap)
{
    uchar* const inFile = saved.bits();
    std::transform(inFile, inFile + Size * Size, other.constBits(), inFile,
                   [gap](uchar old, uchar written) { return written == gap ? old : written; });
    return !std::equal(inFile, inFile + Size * Size, image.constBits());
}

void replaceOldFields(QImage& image, const QImage& saved, const QImage& other, quint8 gap)
{
    uchar* const own = image.bits();
    const uchar* const old = saved.constBits();
    const uchar* const offered = other.constBits();
    for (int i = 0; i < Size * Size; ++i) {
        if (own[i] == old[i] && offered[i] != gap)
            own[i] = offered[i];
    }
}

}

TMinimapTileID minimapTileIdForField(const TWorldMapCoordinate& field)
{
    return {field.x / Size * Size, field.y / Size * Size, field.z};
}

const QVector<QRgb>& minimapColorTable()
{
    static const QVector<QRgb> table = paletteOf(shared::colorFromEightBitIndex);
    return table;
}

const QVector<QRgb>& waypointCostColorTable()
{
    static const QVector<QRgb> table = paletteOf(colorOfWaypointCost);
    return table;
}

TMinimapTile::TMinimapTile(const TMinimapTileID& id)
    : id(id)
    // The minimap tells tiles apart by this picture.
    , colorImage(unexploredColors().copy())
    , waypointCostImage(unknownWaypointCosts())
    , savedColorImage(unexploredColors())
    , savedWaypointCostImage(unknownWaypointCosts())
{
}

TMinimapTile::TMinimapTile(const TMinimapTileID& id, QImage colors, QImage waypointCosts) : TMinimapTile(id)
{
    if (isSound(colors))
        colorImage = withPalette(std::move(colors), minimapColorTable());
    if (isSound(waypointCosts))
        waypointCostImage = withPalette(std::move(waypointCosts), waypointCostColorTable());
    loaded = true;
}

bool TMinimapTile::isSound(const QImage& image)
{
    return image.size() == QSize(Size, Size) && image.format() == QImage::Format_Indexed8;
}

QColor TMinimapTile::getColor(const TWorldMapCoordinate& field) const
{
    return shared::colorFromEightBitIndex(read(colorImage, field, Unexplored));
}

void TMinimapTile::setColor(const TWorldMapCoordinate& field, const QColor& color)
{
    constexpr int Step = 51;
    setColorIndex(field, color.red() / Step * 36 + color.green() / Step * 6 + color.blue() / Step);
}

void TMinimapTile::setColorIndex(const TWorldMapCoordinate& field, int index)
{
    write(colorImage, field, quint8(index));
}

const QImage& TMinimapTile::getUnexploredMaskImage()
{
    if (unexploredMaskImage.isNull()) {
        QVector<QRgb> palette(PaletteSize, 0);
        palette[Unexplored] = qRgb(0, 0, 0);
        unexploredMaskImage = withPalette(colorImage, palette).convertToFormat(QImage::Format_ARGB32_Premultiplied);
    }
    return unexploredMaskImage;
}

int TMinimapTile::getWaypointCost(const TWorldMapCoordinate& field) const
{
    return read(waypointCostImage, field, TWaypointCostMap::Unknown);
}

void TMinimapTile::setWaypointCost(const TWorldMapCoordinate& field, quint8 cost, bool impassable)
{
    write(waypointCostImage, field, impassable ? TWaypointCostMap::NotWalkable : std::min<quint8>(cost, HighestCost));
}

void TMinimapTile::setColorAndWaypointCost(const TWorldMapCoordinate& field, const QColor& color, quint8 cost,
                                           bool impassable)
{
    setColor(field, color);
    setWaypointCost(field, cost, impassable);
}

void TMinimapTile::setSaved()
{
    savedColorImage = colorImage;
    savedWaypointCostImage = waypointCostImage;
    unsaved = false;
}

void TMinimapTile::setSavedAs(const TMinimapTile& unwritten)
{
    savedColorImage = unwritten.savedColorImage;
    savedWaypointCostImage = unwritten.savedWaypointCostImage;
}

void TMinimapTile::mergeFrom(const TMinimapTile& other)
{
    fillGaps(colorImage, other.colorImage, Unexplored);
    fillGaps(waypointCostImage, other.waypointCostImage, TWaypointCostMap::Unknown);
    const bool hasNewsOfColors = followFile(savedColorImage, colorImage, other.colorImage, Unexplored);
    const bool hasNewsOfCosts =
        followFile(savedWaypointCostImage, waypointCostImage, other.waypointCostImage, TWaypointCostMap::Unknown);
    unsaved = hasNewsOfColors || hasNewsOfCosts;
    changed = true;
    loaded = true;
}

void TMinimapTile::mergeNewsFrom(const TMinimapTile& other)
{
    replaceOldFields(colorImage, savedColorImage, other.colorImage, Unexplored);
    replaceOldFields(waypointCostImage, savedWaypointCostImage, other.waypointCostImage, TWaypointCostMap::Unknown);
}

quint8 TMinimapTile::read(const QImage& image, const TWorldMapCoordinate& field, quint8 outside) const
{
    const int column = field.x - id.x, row = field.y - id.y;
    return image.valid(column, row) ? image.constScanLine(row)[column] : outside;
}

/// An image that is written gets a new cache key, and with it a new texture: so only when it really changes.
void TMinimapTile::write(QImage& image, const TWorldMapCoordinate& field, quint8 value)
{
    if (read(image, field, value) == value)
        return;
    image.scanLine(field.y - id.y)[field.x - id.x] = value;
    changed = true;
    unsaved = true;
}

std::shared_ptr<TMinimapTile> makeMinimapTile(const TMinimapTileID& id)
{
    return std::make_shared<TMinimapTile>(id);
}

}

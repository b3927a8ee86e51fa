#include "thingartist.h"

#include "buildingpictures.h"
#include "groundpictures.h"

#include <QPainter>
#include <QTransform>

namespace localworld {

namespace {

/// Where the pieces of a pile lie, seen from the field's middle; the last one is on top.
constexpr QPoint PilePlaces[] = {{0, 0},  {-6, 4}, {6, 5}, {0, -5}, {-8, -4}, {8, -3},
                                 {-3, 8}, {4, 1},  {9, 8}, {-9, 9}, {0, 4},   {-4, -1}};

QImage drawPilePieces(const QImage& piece, int count)
{
    QImage field = transparentPicture(FieldPicture);
    QPainter painter(&field);
    const QPoint corner = QPoint(FieldSize / 2, FieldSize / 2) - piece.rect().center();
    for (int i = 0; i < count; ++i)
        painter.drawImage(corner + (count > 1 ? PilePlaces[i] : QPoint()), piece);
    return field;
}

/// The pixels in which the full vessel differs from the empty one are its content.
QImage filled(const QImage& empty, const QImage& full, const QColor& color)
{
    const QImage liquid = painted(full, color);
    QImage result = empty;
    for (int y = 0; y < result.height(); ++y) {
        for (int x = 0; x < result.width(); ++x) {
            if (full.pixel(x, y) != empty.pixel(x, y))
                result.setPixel(x, y, liquid.pixel(x, y));
        }
    }
    return result;
}

/// The last picture also stands for all greater amounts.
TSpriteGrid pileOf(const TPictures& pictures)
{
    TSpriteGrid grid{4, 2, 1, 1, pictures};
    grid.sprites.resize(std::size_t(grid.spritesPerPhase()), pictures.back());
    return grid;
}

/// For 1, 2, 3, 4, 5, 10, 25 and 50 pieces.
TSpriteGrid drawPile(const QImage& picture)
{
    constexpr int LargestPiece = 18;

    TSpriteGrid grid{4, 2, 1, 1, {}};
    const QImage piece = trimmed(picture);
    const bool isLarge = std::max(piece.width(), piece.height()) > LargestPiece;
    const QImage small =
        isLarge ? resized(piece, piece.size().scaled(LargestPiece, LargestPiece, Qt::KeepAspectRatio)) : piece;
    for (const int count : {1, 2, 3, 4, 5, 7, 9, 12})
        grid.sprites.push_back(drawPilePieces(count == 1 ? piece : small, count));
    return grid;
}

TSpriteGrid drawLiquid(const TPictures& emptyAndFull)
{
    const char* const Colors[] = {"#4070ff", "#e01818", "#90582a", "#40c040",
                                  "#f0e040", "#f4f4f4", "#b040e0", "#484048"};

    TSpriteGrid grid{4, 3, 1, 1, {}};
    const QImage& full = emptyAndFull.back();
    const QImage empty = emptyAndFull.size() > 1 ? emptyAndFull[0] : transparentPicture(FieldPicture);
    grid.sprites.push_back(empty);
    for (const char* color : Colors)
        grid.sprites.push_back(filled(placedOnCanvas(empty, full.size()), full, QColor(color)));
    grid.sprites.resize(std::size_t(grid.spritesPerPhase()), transparentPicture(FieldPicture));
    return grid;
}

/// Lying, on a wall that runs from west to east, and on one that runs from north to south.
TSpriteGrid drawHanging(const QImage& picture)
{
    const QImage small = trimmed(picture).scaled(18, 16, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    const QImage narrow = small.transformed(QTransform(0.5, -0.25, 0, 1, 0, 0), Qt::SmoothTransformation);
    const auto onWall = [](const QImage& hanging, QPoint middle) {
        QImage field = transparentPicture(FieldPicture);
        QPainter(&field).drawImage(middle - hanging.rect().center(), hanging);
        return field;
    };
    return {3, 1, 1, 1, {picture, onWall(small, {16, 18}), onWall(narrow, {18, 16})}};
}

/// The field decides which of the pictures is seen; `draw` makes a sprite of one.
template <class Function>
TSpriteGrid drawVaried(TPictures pictures, Function draw)
{
    std::transform(pictures.begin(), pictures.end(), pictures.begin(), draw);
    const int count = int(pictures.size());
    TSpriteGrid grid{count, count, 1, 1, {}};
    for (int i = 0; i < count * count; ++i)
        grid.sprites.push_back(pictures[std::size_t((i + i / count) % count)]);
    return grid;
}

/// `draw(pattern, field)` gives the sprite of one field.
template <class Function>
TSpriteGrid drawFields(const TPictures& patterns, Function draw)
{
    const int size = patterns[0].width() / FieldSize;
    TSpriteGrid grid{size, size, 1, 1, {}};
    for (const QImage& pattern : patterns) {
        for (int i = 0; i < size * size; ++i)
            grid.sprites.push_back(draw(pattern, QPoint(i % size, i / size)));
    }
    return grid;
}

}

TSpriteGrid TThingArtist::drawObject(const TThing& thing, int form) const
{
    const QString manner = thing.manner();
    if (manner == QLatin1String("shadow"))
        return {1, 1, 1, 1, {houseShadow(EShadowForm(form))}};
    if (thing.isEdges())
        return drawEdge(thing, form);

    TPictures pictures = source.pictures(thing.pictures());
    if (thing.isJoined())
        return drawVaried(pictures, [&](auto& face) { return joinedWall(face, form, thing.has("solid")); });
    if (manner == QLatin1String("roof"))
        return drawVaried(pictures, [&](auto& covering) { return roofField(covering, ERoofForm(form)); });
    if (manner == QLatin1String("varied"))
        return drawVaried(pictures, standing);
    if (manner == QLatin1String("pile"))
        return pileOf(pictures);
    if (thing.has("fullbank") || manner == QLatin1String("mixed"))
        return drawFields(groundPatterns(thing), fieldOfPattern);
    if (thing.has("cumulative"))
        return drawPile(pictures[0]);
    if (thing.has("liquidcontainer") || thing.has("liquidpool"))
        return drawLiquid(pictures);
    if (thing.has("hang"))
        return drawHanging(pictures[0]);
    std::transform(pictures.begin(), pictures.end(), pictures.begin(), standing);
    return {1, 1, 1, 1, pictures};
}

TPictures TThingArtist::groundPatterns(const TThing& ground) const
{
    TPictures pictures = source.pictures(ground.pictures());
    if (ground.manner() == QLatin1String("mixed"))
        return {ground.has("blades") ? withBlades(groundPattern(pictures)) : groundPattern(pictures)};
    for (QImage& picture : pictures)
        picture = groundPattern({picture});
    return pictures;
}

TSpriteGrid TThingArtist::drawEdge(const TThing& edges, int form) const
{
    TThing ground;
    ground.content = edges.pictures();
    return drawFields(groundPatterns(ground), [&, isShort = edges.has("short")](const QImage& pattern, QPoint field) {
        return groundEdge(pattern, field, form, isShort);
    });
}

}

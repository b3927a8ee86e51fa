#include "thingartist.h"

#include "groundpictures.h"

#include <array>
#include <QPainter>
#include <QTransform>

namespace localworld {

namespace {

constexpr QSize FieldSize(32, 32);

/// Where the pieces of a pile lie, seen from the field's middle; the last one is on top.
constexpr QPoint PilePlaces[] = {{0, 0},  {-6, 4}, {6, 5}, {0, -5}, {-8, -4}, {8, -3},
                                 {-3, 8}, {4, 1},  {9, 8}, {-9, 9}, {0, 4},   {-4, -1}};

QImage drawPilePieces(const QImage& piece, int count)
{
    QImage field = transparentPicture(FieldSize);
    QPainter painter(&field);
    const QPoint corner = QPoint(FieldSize.width() / 2, FieldSize.height() / 2) - piece.rect().center();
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

}

TSpriteGrid TThingArtist::drawObject(const TThing& thing, int index) const
{
    const QStringList words = thing.content.split(' ', Qt::SkipEmptyParts);
    if (thing.isJoined())
        return drawAnimation(words[1] + QString::number(index, 16).toUpper());
    if (thing.isEdges())
        return drawEdge(words[1], index);
    if (thing.has("fullbank"))
        return drawGround(thing.content);
    if (thing.has("cumulative"))
        return drawPile(source.picture(thing.content));
    if (thing.has("liquidcontainer") || thing.has("liquidpool"))
        return drawLiquid(words);
    if (thing.has("hang"))
        return drawHanging(source.picture(thing.content));
    return drawAnimation(thing.content);
}

TSpriteGrid TThingArtist::drawMissile(const TThing& thing) const
{
    // The art package's directions from the north-west to the south-east, as the file has them; 0 for the middle.
    constexpr std::array<int, 9> Directions = {8, 1, 2, 7, 0, 3, 6, 5, 4};

    TSpriteGrid grid{3, 3, 1, 1, {}};
    const TPictures north = source.framesTowards(thing.content, 1);
    const bool isDirected = !source.framesTowards(thing.content, 2).empty();
    const QImage picture = north.empty() ? source.picture(thing.content) : north[0];
    for (const int direction : Directions) {
        if (isDirected && direction > 0)
            grid.sprites.push_back(source.framesTowards(thing.content, direction)[0]);
        else
            grid.sprites.push_back(picture);
    }
    return grid;
}

TSpriteGrid TThingArtist::drawAnimation(const QString& content) const
{
    TSpriteGrid grid;
    for (const QString& recipe : content.split(' ', Qt::SkipEmptyParts)) {
        const TPictures frames = source.frames(recipe);
        grid.sprites.insert(grid.sprites.end(), frames.begin(), frames.end());
    }
    return grid;
}

TSpriteGrid TThingArtist::drawGround(const QString& content) const
{
    return drawPattern(content, variedGround);
}

TSpriteGrid TThingArtist::drawEdge(const QString& content, int form) const
{
    return drawPattern(
        content, [form](const QImage& ground, int column, int row) { return groundEdge(ground, form, column, row); });
}

template <class Function>
TSpriteGrid TThingArtist::drawPattern(const QString& content, Function drawField) const
{
    TSpriteGrid grid{GroundPattern, GroundPattern, 1, 1, {}};
    for (const QImage& frame : source.frames(content)) {
        for (int row = 0; row < GroundPattern; ++row) {
            for (int column = 0; column < GroundPattern; ++column)
                grid.sprites.push_back(drawField(frame, column, row));
        }
    }
    return grid;
}

/// For 1, 2, 3, 4, 5, 10, 25 and 50 pieces.
TSpriteGrid TThingArtist::drawPile(const QImage& picture) const
{
    constexpr int LargestPiece = 18;

    TSpriteGrid grid{4, 2, 1, 1, {}};
    const QImage piece = picture.copy(visibleRect(picture));
    const bool isLarge = std::max(piece.width(), piece.height()) > LargestPiece;
    const QImage small =
        isLarge ? piece.scaled(LargestPiece, LargestPiece, Qt::KeepAspectRatio, Qt::SmoothTransformation) : piece;
    for (const int count : {1, 2, 3, 4, 5, 7, 9, 12})
        grid.sprites.push_back(drawPilePieces(count == 1 ? piece : small, count));
    return grid;
}

TSpriteGrid TThingArtist::drawLiquid(const QStringList& recipes) const
{
    const char* const Colors[] = {"#4070ff", "#e01818", "#90582a", "#40c040",
                                  "#f0e040", "#f4f4f4", "#b040e0", "#484048"};

    TSpriteGrid grid{4, 3, 1, 1, {}};
    const QImage full = source.picture(recipes.last());
    const QImage empty = recipes.size() > 1 ? source.picture(recipes[0]) : transparentPicture(FieldSize);
    grid.sprites.push_back(empty);
    for (const char* color : Colors)
        grid.sprites.push_back(filled(placedOnCanvas(empty, full.size()), full, QColor(color)));
    grid.sprites.resize(std::size_t(grid.spritesPerPhase()), transparentPicture(FieldSize));
    return grid;
}

/// Lying, on a wall that runs from west to east, and on one that runs from north to south.
TSpriteGrid TThingArtist::drawHanging(const QImage& picture) const
{
    const QImage small =
        picture.copy(visibleRect(picture)).scaled(18, 16, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    const QImage narrow = small.transformed(QTransform(0.5, -0.25, 0, 1, 0, 0), Qt::SmoothTransformation);
    const auto onWall = [](const QImage& hanging, QPoint middle) {
        QImage field = transparentPicture(FieldSize);
        QPainter(&field).drawImage(middle - hanging.rect().center(), hanging);
        return field;
    };
    return {3, 1, 1, 1, {picture, onWall(small, {16, 18}), onWall(narrow, {18, 16})}};
}

}

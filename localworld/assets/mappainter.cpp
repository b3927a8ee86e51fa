#include "mappainter.h"

#include "groundpictures.h"

#include <QPainter>

namespace localworld {

namespace {

constexpr int FieldSize = 32;

int pilePicture(int amount)
{
    constexpr int Steps[] = {2, 3, 4, 5, 10, 25, 50};
    return int(std::upper_bound(Steps, std::end(Steps), amount) - Steps);
}

QColor minimapColor(uint index)
{
    return {int(index / 36 * 51), int(index / 6 % 6 * 51), int(index % 6 * 51)};
}

}

QImage TMapPainter::draw(const QRect& fields, int floor)
{
    QImage picture(fields.size() * pixelsPerField, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    for (int z = std::max(floor, TLocalMap::GroundFloor); z >= floor; --z) {
        for (int y = fields.top(); y <= fields.bottom(); ++y) {
            for (int x = fields.left(); x <= fields.right(); ++x)
                drawField(painter, (QPoint(x, y) - fields.topLeft()) * pixelsPerField, {x, y, z});
        }
    }
    return picture;
}

void TMapPainter::drawField(QPainter& painter, QPoint corner, const shared::TCoordinate& position)
{
    int elevation = 0;
    for (const TMapObject& object : map.objects(position)) {
        const QImage& sprite = scaledSprite(object, position);
        const int raised = elevation * pixelsPerField / FieldSize;
        painter.drawImage(
            corner + QPoint(pixelsPerField - sprite.width() - raised, pixelsPerField - sprite.height() - raised),
            sprite);
        elevation += int(looks.flags(object.id).height().elevation());
    }
}

const QImage& TMapPainter::scaledSprite(const TMapObject& object, const shared::TCoordinate& position)
{
    const TSpriteGrid& grid = looks.objectSprites(object.id);
    const bool isGround = grid.height == GroundPattern;
    const int index = isGround ? position.y % GroundPattern * GroundPattern + position.x % GroundPattern
                      : looks.flags(object.id).cumulative() ? pilePicture(object.amount)
                                                            : 0;
    QImage& sprite = sprites[{object.id, index}];
    if (sprite.isNull()) {
        const QImage& full = grid.sprites[std::size_t(index)];
        const QSize size = full.size() * pixelsPerField / FieldSize;
        sprite = size == full.size() ? full : full.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    }
    return sprite;
}

QImage TMapPainter::drawMinimap(const QRect& fields, int floor) const
{
    QImage picture = transparentPicture(fields.size());
    for (int y = 0; y < fields.height(); ++y) {
        for (int x = 0; x < fields.width(); ++x) {
            for (const TMapObject& object : map.objects({fields.x() + x, fields.y() + y, floor})) {
                if (looks.flags(object.id).has_automap())
                    picture.setPixelColor(x, y, minimapColor(looks.flags(object.id).automap().color()));
            }
        }
    }
    return picture.scaled(picture.size() * pixelsPerField);
}

}

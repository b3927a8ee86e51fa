#include "mappainter.h"

#include <QPainter>

namespace localworld {

namespace {

int pilePicture(int amount)
{
    constexpr int Steps[] = {2, 3, 4, 5, 10, 25, 50};
    return int(std::upper_bound(Steps, std::end(Steps), amount) - Steps);
}

}

QColor cubeColor(uint index)
{
    return {int(index / 36 * 51), int(index / 6 % 6 * 51), int(index % 6 * 51)};
}

QImage TMapPainter::drawAsInGame(const QRect& fields, const std::vector<TPaintedPerson>& persons)
{
    QImage picture = emptyPicture(fields);
    QPainter painter(&picture);
    for (int z = TLocalMap::GroundFloor; z >= map.highestFloor(); --z)
        drawFloor(painter, fields.translated(QPoint(1, 1) * (TLocalMap::GroundFloor - z)), z, persons);
    return picture;
}

QImage TMapPainter::drawOneFloor(const QRect& fields, int floor)
{
    QImage picture = emptyPicture(fields);
    QPainter painter(&picture);
    drawFloor(painter, fields, floor, {});
    for (int above = floor - 1; floor <= TLocalMap::GroundFloor && above >= map.highestFloor(); --above)
        drawFloor(painter, fields.translated(QPoint(1, 1) * (floor - above)), above, {}, EContent::Mountains);
    return picture;
}

QImage TMapPainter::emptyPicture(const QRect& fields) const
{
    return transparentPicture(fields.size() * pixelsPerField).convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

/// Along the diagonals from the upper left. Large things reach in from one field beyond the right and lower border.
void TMapPainter::drawFloor(QPainter& painter, const QRect& fields, int floor,
                            const std::vector<TPaintedPerson>& persons, EContent content)
{
    for (const ELayer layer : {ELayer::Flat, ELayer::Standing}) {
        for (int diagonal = 0; diagonal <= fields.width() + fields.height(); ++diagonal) {
            for (int x = std::max(0, diagonal - fields.height()); x <= std::min(diagonal, fields.width()); ++x) {
                const int y = diagonal - x;
                const velmo::shared::TCoordinate position(fields.x() + x, fields.y() + y, floor);
                if (content == EContent::Everything || isMountain(position))
                    drawField(painter, QPoint(x + 1, y + 1) * pixelsPerField, position, layer, persons);
            }
        }
    }
}

bool TMapPainter::isMountain(const velmo::shared::TCoordinate& position) const
{
    return std::ranges::any_of(map.objects(position),
                               [&](const TMapObject& object) { return looks.flags(object.id).dont_hide(); });
}

void TMapPainter::drawField(QPainter& painter, QPoint foot, const velmo::shared::TCoordinate& position, ELayer layer,
                            const std::vector<TPaintedPerson>& persons)
{
    const auto draw = [&](const QImage& sprite, int elevation) {
        const int raised = elevation * pixelsPerField / FieldSize;
        painter.drawImage(foot - QPoint(sprite.width() + raised, sprite.height() + raised), sprite);
    };

    const std::vector<TMapObject>& objects = map.objects(position);
    int elevation = 0;
    for (const TMapObject& object : objects) {
        const auto& flags = looks.flags(object.id);
        if (!flags.top() && (flags.has_bank() || flags.clip()) == (layer == ELayer::Flat))
            draw(scaledSprite(object, position), elevation);
        elevation += int(flags.height().elevation());
    }
    if (layer == ELayer::Flat)
        return;

    for (const TPaintedPerson& person : persons) {
        if (person.position.x == position.x && person.position.y == position.y && person.position.z == position.z)
            draw(person.sprite, elevation);
    }
    for (const TMapObject& object : objects) {
        if (looks.flags(object.id).top())
            draw(scaledSprite(object, position), 0);
    }
}

const QImage& TMapPainter::scaledSprite(const TMapObject& object, const velmo::shared::TCoordinate& position)
{
    const TSpriteGrid& grid = looks.objectSprites(object.id);
    const auto& flags = looks.flags(object.id);
    const bool isChosenByField = !flags.hang() && !flags.liquidcontainer() && !flags.liquidpool();
    const int index = flags.cumulative() ? pilePicture(object.amount)
                      : isChosenByField  ? position.y % grid.height * grid.width + position.x % grid.width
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
                    picture.setPixelColor(x, y, cubeColor(looks.flags(object.id).automap().color()));
            }
        }
    }
    return picture.scaled(picture.size() * pixelsPerField);
}

}

#pragma once

#include "appearanceswriter.h"
#include "map/localmap.h"

namespace localworld {

/// Somebody who stands in a picture of the map.
struct TPaintedPerson {
    velmo::shared::TCoordinate position;
    QImage sprite;
};

/// An index of the 6 x 6 x 6 colours that lights and the minimap have.
QColor cubeColor(uint index);

/// Draws the map in the order in which the client does, each animation in its first phase.
class TMapPainter {
public:
    /// At 32 pixels a field the sprites keep their size.
    TMapPainter(const TLocalMap& map, const TAppearancesWriter& looks, int pixelsPerField)
        : map(map), looks(looks), pixelsPerField(pixelsPerField)
    {
    }

    /// What a player under the open sky sees of these fields of the ground: each floor above it lies a field further
    /// up and to the left.
    QImage drawAsInGame(const QRect& fields, const std::vector<TPaintedPerson>& persons = {});
    /// Transparent where there is nothing. Mountains have their full height, houses are open.
    QImage drawOneFloor(const QRect& fields, int floor);
    /// The colours in which the client's own map shows the fields.
    QImage drawMinimap(const QRect& fields, int floor) const;

private:
    /// Grounds and their edges lie flat beneath everything that stands.
    enum class ELayer { Flat, Standing };
    enum class EContent { Everything, Mountains };

    QImage emptyPicture(const QRect& fields) const;
    void drawFloor(QPainter& painter, const QRect& fields, int floor, const std::vector<TPaintedPerson>& persons,
                   EContent content = EContent::Everything);
    bool isMountain(const velmo::shared::TCoordinate& position) const;
    void drawField(QPainter& painter, QPoint foot, const velmo::shared::TCoordinate& position, ELayer layer,
                   const std::vector<TPaintedPerson>& persons);
    const QImage& scaledSprite(const TMapObject& object, const velmo::shared::TCoordinate& position);

    const TLocalMap& map;
    const TAppearancesWriter& looks;
    int pixelsPerField;
    std::map<std::pair<int, int>, QImage> sprites;
};

}

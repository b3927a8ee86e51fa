#pragma once

#include "appearanceswriter.h"
#include "map/localmap.h"

namespace localworld {

/// Draws the map from above, without creatures and without the shift between floors.
class TMapPainter {
public:
    /// At 32 pixels a field the sprites keep their size.
    TMapPainter(const TLocalMap& map, const TAppearancesWriter& looks, int pixelsPerField)
        : map(map), looks(looks), pixelsPerField(pixelsPerField)
    {
    }

    /// Above the ground the floors beneath show where there is nothing. Transparent outside of the map.
    QImage draw(const QRect& fields, int floor);
    /// The colours in which the client's own map shows the fields.
    QImage drawMinimap(const QRect& fields, int floor) const;

private:
    void drawField(QPainter& painter, QPoint corner, const shared::TCoordinate& position);
    const QImage& scaledSprite(const TMapObject& object, const shared::TCoordinate& position);

    const TLocalMap& map;
    const TAppearancesWriter& looks;
    int pixelsPerField;
    std::map<std::pair<int, int>, QImage> sprites;
};

}

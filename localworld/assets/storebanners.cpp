#include "storebanners.h"

#include "mappainter.h"
#include "things/spaced.h"

#include <QDir>
#include <QPainter>
#include <stdexcept>

namespace localworld {

namespace {

constexpr QSize BannerSize(634, 200);

QImage viewOf(TMapPainter& painter, QPoint field)
{
    const QSize fields(BannerSize.width() / FieldSize + 2, BannerSize.height() / FieldSize + 2);
    const QRect around(field - QPoint(fields.width(), fields.height()) / 2, fields);
    return painter.drawAsInGame(around).copy(QRect({FieldSize / 2, FieldSize / 2}, BannerSize));
}

QImage figureOf(const TThing& banner, const TThingTable& things, const TThingArtist& artist)
{
    constexpr int LookingWest = 3;

    const QString object = spaced(banner.value("object"));
    if (!object.isEmpty())
        return artist.drawObject(things.object(object)).sprites.back();
    const TSpriteGrid grid = artist.drawOutfit(things.find("outfit", spaced(banner.value("outfit"))), false);
    return grid.sprites[std::size_t(LookingWest * grid.layers)];
}

void darken(QPainter& painter)
{
    QLinearGradient shade(0, 0, BannerSize.width(), 0);
    shade.setColorAt(0, QColor(4, 8, 16, 200));
    shade.setColorAt(0.45, QColor(4, 8, 16, 140));
    shade.setColorAt(0.8, Qt::transparent);
    painter.fillRect(QRect({}, BannerSize), shade);
}

void write(QPainter& painter, QPoint start, const QString& family, int size, bool isBold, const char* colour,
           const QString& text)
{
    QFont font(family);
    font.setPixelSize(size);
    font.setBold(isBold);
    painter.setFont(font);
    painter.setPen(Qt::black);
    painter.drawText(start + QPoint(1, 2), text);
    painter.setPen(QColor(colour));
    painter.drawText(start, text);
}

}

void drawStoreBanners(const QString& folder, const TThingTable& things, const TLocalMap& map,
                      const TAppearancesWriter& looks)
{
    constexpr int Enlarged = 4;

    QDir().mkpath(folder + "/store");
    TMapPainter village(map, looks, FieldSize);
    const TThingTable rules(velmo::project::sourcePath("localworld/world/tables"));
    for (const TThing& banner : rules.all("banner")) {
        const QStringList place = banner.value("at").split(',');
        QImage picture = viewOf(village, map.area().topLeft() + QPoint(place[0].toInt(), place[1].toInt()));
        QPainter painter(&picture);
        darken(painter);

        const QImage sprite = figureOf(banner, things, looks.thingArtist());
        const QImage figure = sprite.scaled(sprite.size() * std::min(Enlarged, BannerSize.height() / sprite.height()));
        painter.drawImage(BannerSize.width() * 3 / 4 - figure.width() / 2, BannerSize.height() - figure.height(),
                          figure);
        write(painter, {48, 92}, "DejaVu Serif", 28, true, "#E8C583", banner.name);
        write(painter, {48, 124}, "DejaVu Sans", 13, false, "#EDE3CE", banner.content);
        painter.end();
        const QString file = folder + "/store/" + banner.value("picture") + ".png";
        if (!picture.save(file))
            throw std::runtime_error("Not written: " + file.toStdString());
    }
}

}

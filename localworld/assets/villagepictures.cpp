#include "villagepictures.h"

#include "assetsfolder.h"
#include "project/projectfolders.h"

#include <cmath>
#include <QJsonArray>
#include <QJsonDocument>
#include <QPainter>
#include <stdexcept>

namespace localworld {

namespace {

constexpr QRect Village(1064, 1062, 40, 30);
/// In pixels of the village's picture.
constexpr QRect AroundFountain(387, 396, 410, 160);
/// The fountain lies left of the login dialog, inn and pier right of it.
constexpr QRect BehindStartScreen(9 * FieldSize, 7 * FieldSize, 960, 540);

/// Darker than the nights of the game, so that logo and login stand out.
constexpr QRgb Night = qRgb(72, 72, 129);

QImage drawPerson(const QString& outfit, const TThingTable& things, const TThingArtist& artist)
{
    constexpr int LookingSouth = 2, Displacement = 6;
    const TSpriteGrid grid = artist.drawOutfit(things.find("outfit", outfit), false);
    const QImage& sprite = grid.sprites[std::size_t(LookingSouth * grid.layers)];
    return sprite.copy(sprite.rect().adjusted(0, 0, 0, Displacement));
}

}

std::vector<TPaintedPerson> personsIn(const QRect& fields, const TThingTable& things, const TLocalMap& map,
                                      const TThingArtist& artist)
{
    std::vector<TPaintedPerson> persons;
    for (const TMapPerson& person : map.persons()) {
        if (fields.contains(person.position.x, person.position.y))
            persons.push_back({person.position, drawPerson(person.outfit, things, artist)});
    }
    return persons;
}

namespace {

/// A light is full up to five fields from its end; where two meet, the stronger of each channel counts.
QImage withLight(const QImage& lightMap, QPoint source, int reach, const QColor& color)
{
    return withPixels(lightMap, [&](QRgb cell, int x, int y) {
        const double strength = std::clamp((reach - std::hypot(x - source.x(), y - source.y())) / 5, 0.0, 1.0);
        const QRgb light = shaded(color.rgb(), int(strength * 100));
        return qRgb(std::max(qRed(cell), qRed(light)), std::max(qGreen(cell), qGreen(light)),
                    std::max(qBlue(cell), qBlue(light)));
    });
}

/// One pixel for each field. A floor puts out what shines beneath it.
QImage lightMapOf(const TLocalMap& map, const TAppearancesWriter& looks)
{
    QImage lightMap = transparentPicture(Village.size());
    lightMap.fill(Night);
    for (int z = TLocalMap::GroundFloor; z >= map.highestFloor(); --z) {
        const QPoint corner = Village.topLeft() + QPoint(1, 1) * (TLocalMap::GroundFloor - z);
        const auto objectsAt = [&](int x, int y) -> const std::vector<TMapObject>& {
            return map.objects({corner.x() + x, corner.y() + y, z});
        };
        lightMap = withPixels(lightMap, [&](QRgb cell, int x, int y) {
            const auto& objects = objectsAt(x, y);
            return !objects.empty() && looks.flags(objects[0].id).has_bank() ? Night : cell;
        });
        for (int i = 0; i < Village.width() * Village.height(); ++i) {
            const QPoint field(i % Village.width(), i / Village.width());
            for (const TMapObject& object : objectsAt(field.x(), field.y())) {
                if (const auto& light = looks.flags(object.id).light(); light.brightness() > 0)
                    lightMap = withLight(lightMap, field, int(light.brightness()), cubeColor(light.color()));
            }
        }
    }
    return lightMap;
}

/// What lies behind the start screen, with the night around the places of logo and maker's name.
QImage behindStartScreen(const QImage& picture)
{
    struct TOval {
        QPoint middle;
        QSize size;
    };
    constexpr TOval Ovals[] = {{{480, 125}, {340, 200}}, {{480, 350}, {150, 76}}};
    constexpr double LargestShare = 0.86, Fading = 2.1;
    constexpr QRgb Ground = qRgb(4, 16, 32);

    return withPixels(picture, [&](QRgb pixel, int x, int y) {
        double share = 0;
        for (const auto& [middle, size] : Ovals) {
            const double distance =
                std::hypot(2.0 * (x - middle.x()) / size.width(), 2.0 * (y - middle.y()) / size.height());
            share = std::max(share, LargestShare * std::clamp((Fading - distance) / (Fading - 1), 0.0, 1.0));
        }
        const auto mix = [&](int from, int to) { return int(from + share * (to - from)); };
        return qRgb(mix(qRed(pixel), qRed(Ground)), mix(qGreen(pixel), qGreen(Ground)),
                    mix(qBlue(pixel), qBlue(Ground)));
    });
}

/// The whole pattern of a ground, so that it can be laid side by side.
QImage patternOf(const TSpriteGrid& ground)
{
    QImage pattern = transparentPicture(QSize(ground.width, ground.height) * FieldSize);
    QPainter painter(&pattern);
    for (int i = 0; i < ground.width * ground.height; ++i)
        painter.drawImage(QPoint(i % ground.width, i / ground.width) * FieldSize, ground.sprites[std::size_t(i)]);
    return pattern;
}

void save(const QImage& picture, const QString& fileName)
{
    QDir().mkpath(QFileInfo(fileName).path());
    QFile file(fileName);
    if (!file.open(QIODevice::WriteOnly) || file.write(pngOf(picture.convertToFormat(QImage::Format_RGB32))) <= 0)
        throw std::runtime_error("Not written: " + fileName.toStdString());
}

/// In front of Wenna's cottage.
QImage drawNamesPreview(TMapPainter& painter, const TThingTable& things, const TThingArtist& artist)
{
    constexpr QRect Fields(1065, 1085, 9, 3), Shown(16, 9, 258, 86);
    std::vector<TPaintedPerson> persons;
    for (const char* outfit : {"Farmer", "Villager", "Goblin", "Orc Chieftain"})
        persons.push_back({{Fields.x() + 1 + 2 * int(persons.size()), Fields.y() + 1, TLocalMap::GroundFloor},
                           drawPerson(outfit, things, artist)});
    return painter.drawAsInGame(Fields, persons).copy(Shown);
}

/// A line of bronze between two dark ones covers the edge.
QImage framed(QImage picture)
{
    constexpr QRgb Ink = qRgb(11, 8, 6), Bronze = qRgb(184, 146, 90);
    QPainter painter(&picture);
    QRect ring = picture.rect().adjusted(0, 0, -1, -1);
    for (const QRgb line : {Ink, Bronze, Ink}) {
        painter.setPen(QColor(line));
        painter.drawRect(ring);
        ring.adjust(1, 1, -1, -1);
    }
    return picture;
}

/// The place of each piece of news, with whoever stands there.
void drawNewsPictures(const QString& folder, TMapPainter& painter, const TThingTable& things, const TLocalMap& map,
                      const TThingArtist& artist)
{
    constexpr QSize Size(396, 146), Fields(14, 6);
    QFile file(velmo::project::sourcePath("localworld/web/news.json"));
    if (!file.open(QIODevice::ReadOnly))
        throw std::runtime_error("Not readable: " + file.fileName().toStdString());
    for (const QJsonValue& entry : QJsonDocument::fromJson(file.readAll()).array()) {
        const QJsonArray place = entry["place"].toArray();
        const QRect fields(map.area().topLeft() + QPoint(place[0].toInt(), place[1].toInt()) -
                               QPoint(Fields.width(), Fields.height()) / 2,
                           Fields);
        const QImage picture = painter.drawAsInGame(fields, personsIn(fields, things, map, artist));
        const QPoint corner((picture.width() - Size.width()) / 2, (picture.height() - Size.height()) / 2);
        save(framed(picture.copy({corner, Size})), QString("%1/%2.png").arg(folder).arg(entry["id"].toInt()));
    }
}

}

void drawVillagePictures(const QString& folder, const TThingTable& things, const TLocalMap& map,
                         const TAppearancesWriter& looks)
{
    TMapPainter village(map, looks, FieldSize);
    save(village.drawAsInGame(Village), folder + "/village.png");

    QImage night = village.drawAsInGame(Village, personsIn(Village, things, map, looks.thingArtist()));
    save(night.copy(AroundFountain), folder + "/bundle/images/premium/illustration-welcomeback.png");
    QPainter painter(&night);
    painter.setCompositionMode(QPainter::CompositionMode_Multiply);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(night.rect(), lightMapOf(map, looks));
    painter.end();
    save(night, folder + "/village-night.png");
    save(behindStartScreen(night.copy(BehindStartScreen)), folder + "/bundle/images/start-background.png");
    save(patternOf(looks.thingArtist().drawObject(things.find("object", "cobblestone"))),
         folder + "/bundle/images/outfit-preview-floor.png");
    save(drawNamesPreview(village, things, looks.thingArtist()), folder + "/bundle/images/options/names-preview.png");
    drawNewsPictures(folder + "/news", village, things, map, looks.thingArtist());
}

}

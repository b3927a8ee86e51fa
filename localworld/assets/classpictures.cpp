#include "classpictures.h"

#include "artwork/iconfont.h"
#include "artwork/villagepackage.h"
#include "picturesource.h"

#include <QDir>
#include <QRegularExpression>
#include <stdexcept>

namespace localworld {

namespace {

constexpr int CellSize = 64;

/// In the order of the client's classes.
constexpr const char* Creatures[] = {
    "Frog",    "Turtle",      "Goose",      "Stone Golem", "Demon", "Dragon",    "Fire Elemental",
    "Unicorn", "Cyclops",     "Highwayman", "Orc",         "Ant",   "Wolf",      "Gryphon",
    "Bear",    "Living Tree", "Crocodile",  "Green Slime", "Lich",  "Giant Rat", "Evil Eye",
};

/// In its full size, not in that of the map, where a frog is smaller than a dragon.
QImage pictureOf(const TThing& creature, const TPictureSource& source)
{
    constexpr std::size_t LookingSouth = 1;
    static const QRegularExpression Size(QStringLiteral(":size[0-9,]+"));

    if (creature.manner() == QLatin1String("person"))
        return villagepackage::person(creature.pictures())[LookingSouth];
    return trimmed(source.picture(creature.pictures().remove(Size)));
}

QImage unknownClass()
{
    constexpr int SignSize = 48;
    return TIconFont().sign(QStringLiteral("help"), SignSize, QColor("#7c6d58"));
}

/// Enlarged by whole steps, so that pixels stay pixels.
QImage inCell(const QImage& picture)
{
    const int step = std::max(1, CellSize / std::max(picture.width(), picture.height()));
    const QImage large = picture.scaled(picture.size() * step);
    return overlaid(transparentPicture({CellSize, CellSize}), large,
                    QPoint(CellSize - large.width(), CellSize - large.height()) / 2);
}

}

void drawClassPictures(const QString& folder, const TThingTable& things)
{
    const TPictureSource source(things);
    QImage strip = transparentPicture({CellSize * (int(std::size(Creatures)) + 1), CellSize});
    strip = overlaid(strip, inCell(unknownClass()));
    int cell = 0;
    for (const char* const name : Creatures)
        strip = overlaid(strip, inCell(pictureOf(things.find("outfit", name), source)), {++cell * CellSize, 0});

    const QString images = folder + "/bundle/images";
    QDir().mkpath(images);
    if (!strip.save(images + "/monster-classifications.png"))
        throw std::runtime_error("Not written: the classes of the bestiary");
}

}

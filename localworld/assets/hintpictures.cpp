#include "hintpictures.h"

#include "artwork/iconfont.h"
#include "villagepictures.h"

#include <QDir>
#include <QPainter>
#include <stdexcept>

namespace localworld {

namespace {

constexpr QSize PictureSize(416, 160);
/// The step from one slot, key or sign to the next.
constexpr int Pitch = 37;
constexpr int LookingSouth = 2;

struct TVocationPicture {
    const char* file;
    const char* outfit;
    const char* name;
    std::array<const char*, 5> things;
    /// Below the things.
    const char* equipment;
    struct {
        const char* name;
        const char* plate;
    } signs[4];
    /// Below the signs.
    const char* deeds;
};

constexpr TVocationPicture Vocations[] = {
    {"hint_03_vocationknight",
     "Guard",
     "You are a knight",
     {"sword", "steel shield", "iron helmet", "chain armour", "halberd"},
     "Blades, shields, heavy armour",
     {{"heart", "#24502a"}, {"sword", "#5e231a"}, {"bullhorn", "#243b66"}, {"shield", "#243b66"}},
     "Heal yourself, strike, taunt, defend"},
    {"hint_04_vocationpaladin",
     "Huntress",
     "You are a paladin",
     {"bow", "arrow", "spear", "leather cap", "leather armour"},
     "Bows, spears, light armour",
     {{"heart", "#24502a"}, {"star", "#243b66"}, {"run", "#243b66"}, {"bullseye", "#5e231a"}},
     "Heal, bring light, run, hit from afar"},
    {"hint_05_vocationsorcerer",
     "Sage",
     "You are a sorcerer",
     {"wand of storms", "spellbook", "wizard's hat", "magician's robe", "mana potion"},
     "Wands, books, robes, potions",
     {{"fire", "#5e231a"}, {"flash", "#5e231a"}, {"shield", "#243b66"}, {"eye-off", "#243b66"}},
     "Fire, lightning, shield, invisibility"},
    {"hint_06_vocationdruid",
     "Farmer",
     "You are a druid",
     {"wand of sparks", "bouquet", "spellbook", "green tunic", "mana potion"},
     "Wands, books, tunics, potions",
     {{"heart", "#24502a"}, {"leaf", "#24502a"}, {"weather-snowy", "#5e231a"}, {"run", "#243b66"}},
     "Heal, grow food, freeze, run"},
};

class THintPainter {
public:
    THintPainter(const TThingTable& things, const TThingArtist& artist) : things(things), artist(artist) {}

    QImage drawVocation(const TVocationPicture& vocation) const
    {
        QImage picture = stoneGround();
        QPainter painter(&picture);
        drawPerson(painter, vocation.outfit, 84);
        write(painter, {168, 8, 240, 20}, 14, vocation.name);
        for (size_t i = 0; i < vocation.things.size(); ++i) {
            const QRect slot(197 + int(i) * Pitch, 34, 34, 34);
            drawPlate(painter, slot, "#1e1711");
            painter.drawImage(slot.topLeft() + QPoint(1, 1),
                              artist.drawObject(things.object(vocation.things[i])).sprites[0]);
        }
        for (size_t i = 0; i < std::size(vocation.signs); ++i) {
            const QRect plate(215 + int(i) * Pitch, 96, 34, 34);
            drawPlate(painter, plate, vocation.signs[i].plate);
            drawSign(painter, vocation.signs[i].name, plate.adjusted(5, 5, -5, -5));
        }
        write(painter, {168, 70, 240, 18}, 11, vocation.equipment);
        write(painter, {168, 132, 240, 18}, 11, vocation.deeds);
        return picture;
    }

    /// The keys that walk and the clicks of another control scheme, each with what switches it on.
    QImage drawControls() const
    {
        QImage picture = stoneGround();
        QPainter painter(&picture);
        const auto drawKey = [&](QPoint corner, const char* letter) {
            const QRect key(corner, QSize(34, 34));
            drawPlate(painter, key, "#2a2017");
            write(painter, key, 14, letter);
        };
        drawKey({78, 14}, "W");
        drawKey({78 - Pitch, 14 + Pitch}, "A");
        drawKey({78, 14 + Pitch}, "S");
        drawKey({78 + Pitch, 14 + Pitch}, "D");
        write(painter, {0, 100, 190, 46}, 12, "\"Chat Off\":\nthese keys walk");

        drawSign(painter, "mouse", {264, 12, 76, 76});
        write(painter, {196, 24, 66, 30}, 12, "fights,\nuses");
        write(painter, {342, 24, 66, 30}, 12, "shows\nthe menu");
        write(painter, {190, 100, 226, 46}, 12, "\"Smart left click\":\nsee Options, Controls");
        return picture;
    }

    /// Who waits for the newcomer, and how he meets her.
    QImage drawWelcome(const QImage& village) const
    {
        QImage picture = village;
        QPainter painter(&picture);
        const QRect strip(0, PictureSize.height() - 38, PictureSize.width(), 38);
        painter.fillRect(strip, QColor(0, 0, 0, 170));
        write(painter, strip, 12,
              "Brunhild is waiting under the green awning.\nWalk up to her, then click her to say hello.");
        return picture;
    }

private:
    void drawPerson(QPainter& painter, const char* outfit, int middle) const
    {
        constexpr int Enlarged = 4;
        const TSpriteGrid grid = artist.drawOutfit(things.find("outfit", outfit), false);
        const QImage& sprite = grid.sprites[std::size_t(LookingSouth * grid.layers)];
        const QImage person = sprite.scaled(sprite.size() * Enlarged);
        painter.drawImage(middle - person.width() / 2, PictureSize.height() - person.height() - 8, person);
    }

    static void write(QPainter& painter, const QRect& place, int size, const char* text)
    {
        QFont letters("DejaVu Serif");
        letters.setPixelSize(size);
        letters.setBold(true);
        painter.setFont(letters);
        painter.setPen("#ede3ce");
        painter.drawText(place, Qt::AlignCenter, text);
    }

    QImage stoneGround() const
    {
        QImage picture(PictureSize, QImage::Format_RGB32);
        QPainter painter(&picture);
        const TSpriteGrid ground = artist.drawObject(things.object("cobblestone"));
        for (int y = 0; y * FieldSize < PictureSize.height(); ++y) {
            for (int x = 0; x * FieldSize < PictureSize.width(); ++x)
                painter.drawImage(x * FieldSize, y * FieldSize,
                                  ground.sprites[size_t(y % ground.height * ground.width + x % ground.width)]);
        }
        painter.fillRect(picture.rect(), QColor(0, 0, 0, 120));
        return picture;
    }

    static void drawPlate(QPainter& painter, const QRect& place, const char* color)
    {
        painter.fillRect(place, "#0b0806");
        painter.fillRect(place.adjusted(1, 1, -1, -1), QColor(color));
    }

    void drawSign(QPainter& painter, const char* name, const QRect& place) const
    {
        QLinearGradient bronze(0, 0, 0, 1);
        bronze.setColorAt(0, "#f0d8a6");
        bronze.setColorAt(1, "#b98f55");
        painter.drawImage(place.topLeft() + QPoint(0, 1), font.sign(name, place.width(), QColor("#0b0806")));
        painter.drawImage(place.topLeft(), font.sign(name, place.width(), bronze));
    }

    const TThingTable& things;
    const TThingArtist& artist;
    const TIconFont font;
};

/// Brunhild beneath her awning, which reaches into the field above; twice as large as in the game.
QImage viewOfBrunhild(const TThingTable& things, const TLocalMap& map, const TAppearancesWriter& looks)
{
    const velmo::shared::TCoordinate place = map.fieldsWith(things.object("green awning").id).at(0);
    const QRect fields(place.x - 3, place.y - 1, 7, 3);
    return TMapPainter(map, looks, FieldSize)
        .drawAsInGame(fields, personsIn(fields, things, map, looks.thingArtist()))
        .copy(QRect({}, PictureSize / 2))
        .scaled(PictureSize);
}

}

void drawHintPictures(const QString& folder, const TThingTable& things, const TLocalMap& map,
                      const TAppearancesWriter& looks)
{
    const QDir pictures(folder + "/bundle/images/tutorialhints");
    pictures.mkpath(".");
    const auto save = [&](const QImage& picture, const QString& name) {
        if (!picture.save(pictures.filePath(name + ".png")))
            throw std::runtime_error("Not written: " + name.toStdString());
    };

    const THintPainter hints(things, looks.thingArtist());
    save(hints.drawControls(), "hint_01_alternativecontrols");
    save(hints.drawWelcome(viewOfBrunhild(things, map, looks)), "hint_02_welcometozadoziva");
    for (const TVocationPicture& vocation : Vocations)
        save(hints.drawVocation(vocation), vocation.file);
}

}

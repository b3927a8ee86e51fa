#include "picturedrawer.h"

#include "minimappictures.h"

#include <QHash>
#include <QLinearGradient>
#include <QPainter>
#include <QPainterPath>
#include <QRadialGradient>
#include <stdexcept>

namespace localworld {

namespace {

const QColor Ink("#0b0806");

struct TSignTone {
    const char* name;
    const char* top;
    const char* bottom;
    bool shadow;
};

constexpr TSignTone SignTones[] = {
    {"sign", "#f0d8a6", "#b98f55", true},
    {"signhover", "#fff4da", "#e8c583", true},
    {"signdisabled", "#7c6d58", "#6a5c4a", false},
};

const QHash<QString, QColor> SpellPlates = {
    {"attack", "#5e231a"},  {"healing", "#24502a"},   {"support", "#243b66"}, {"special", "#5a4a1c"},
    {"conjure", "#1f5252"}, {"crippling", "#4a2560"}, {"focus", "#3f4650"},   {"ultimate", "#70300e"},
};

/// Signs that are too small or too thin in the font: "#" has the sign's colour, "-" is ink.
const QHash<QString, QStringList> SmallSigns = {
    {"skull", {"-#######-", "#########", "#--###--#", "#--###--#", "####-####", "-#######-", "--#-#-#--", "--#-#-#--"}},
    {"arrow", {"#...", "##..", "###.", "####", "###-", "##-.", "#-..", "-..."}},
    {"lock", {".######.", ".#----#.", ".#-..-#.", "########", "###--###", "###--###", "########", "--------"}},
    {"lock-open", {"####....", "#--#....", "#-.-....", "########", "###--###", "###--###", "########", "--------"}},
    {"exclamation", {"-###-", "-###-", "-###-", "-###-", "--#--", ".---.", "-###-", "-###-", ".---."}},
};

/// Of metal are "o", the lit "*" and the engraved "-".
const QStringList CoinRows = {"...#######...", "..##ooooo##..", ".##oo---oo##.", "##oo-ooo-oo##", "#oo-**ooo-oo#",
                              "#o-o*ooooo-o#", "#o-ooooooo-o#", "#o-ooooooo-o#", "#oo-ooooo-oo#", "##oo-ooo-oo##",
                              ".##oo---oo##.", "..##ooooo##..", "...#######..."};

QImage blank(QSize size)
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    return image;
}

QColor mixed(const QColor& color, const QColor& other, double share)
{
    const auto mix = [share](int a, int b) { return int(a + (b - a) * share); };
    return {mix(color.red(), other.red()), mix(color.green(), other.green()), mix(color.blue(), other.blue())};
}

/// The smallest part of the picture that holds all that can be seen.
QImage cutToContent(const QImage& picture)
{
    QRect content;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            if (qAlpha(picture.pixel(x, y)) > 0)
                content |= QRect(x, y, 1, 1);
    return picture.copy(content);
}

/// Centred; enlarged only by whole steps, so that pixels stay pixels.
void drawFitted(QPainter& painter, const QImage& picture, QRect area, int largestStep = 8)
{
    QSize size = picture.size();
    const bool tooLarge = size.width() > area.width() || size.height() > area.height();
    if (tooLarge)
        size.scale(area.size(), Qt::KeepAspectRatio);
    else
        size *= std::min({area.width() / size.width(), area.height() / size.height(), largestStep});
    const auto mode = tooLarge ? Qt::SmoothTransformation : Qt::FastTransformation;
    painter.drawImage(area.x() + (area.width() - size.width()) / 2, area.y() + (area.height() - size.height()) / 2,
                      picture.scaled(size, Qt::IgnoreAspectRatio, mode));
}

/// Replaces the colours by a scale from dark to light, by brightness.
QImage tone(QImage picture, const QVector<QColor>& scale)
{
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x) {
            const QRgb pixel = picture.pixel(x, y);
            const QColor color = scale[std::min(qGray(pixel) * scale.size() / 200, scale.size() - 1)];
            picture.setPixel(x, y, qRgba(color.red(), color.green(), color.blue(), qAlpha(pixel)));
        }
    return picture;
}

QImage drawRows(const QStringList& rows, const QColor& color, QSize size)
{
    QImage image = blank(size);
    const QPoint corner((size.width() - rows[0].size()) / 2, (size.height() - rows.size()) / 2);
    for (int y = 0; y < rows.size(); ++y)
        for (int x = 0; x < rows[y].size(); ++x)
            if (rows[y][x] != '.')
                image.setPixelColor(corner + QPoint(x, y), rows[y][x] == '#' ? color : Ink);
    return image;
}

QImage drawCoin(const QColor& light, const QColor& dark, QSize size)
{
    const int side = CoinRows.size();
    QLinearGradient metal(0, 0, side, side);
    metal.setColorAt(0.1, light);
    metal.setColorAt(0.9, dark);

    QImage image = blank(size);
    QPainter painter(&image);
    painter.translate((size.width() - side) / 2, (size.height() - side) / 2);
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const QChar pixel = CoinRows[y][x];
            if (pixel == '.')
                continue;
            painter.fillRect(x, y, 1, 1, metal);
            if (pixel != 'o')
                painter.fillRect(x, y, 1, 1,
                                 pixel == '#'   ? Ink
                                 : pixel == '*' ? QColor("#fff8dc")
                                                : QColor(30, 15, 0, 62));
        }
    return image;
}

/// Time runs clockwise from the top; a dark wedge covers what is left of it.
QImage drawCooldown(int percent, QSize size)
{
    QImage image = blank(size);
    QPainter painter(&image);
    const int fullTurn = 360 * 16;
    const int remaining = fullTurn * percent / 100;
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(0, 0, 0, 160));
    painter.setClipRect(image.rect());
    painter.drawPie(QRect(QPoint(-size.width(), -size.height()), size * 3), 90 * 16, remaining);
    return image;
}

QImage drawGlow(const QColor& color, QSize size)
{
    QImage image = blank(size);
    QPainter painter(&image);
    for (int ring = 0; ring < 6; ++ring) {
        QColor shade = color;
        shade.setAlpha(230 - ring * 38);
        painter.setPen(shade);
        painter.drawRect(image.rect().adjusted(ring, ring, -ring - 1, -ring - 1));
    }
    return image;
}

QImage drawCornerEdge(const QColor& color, QSize size)
{
    QImage image = blank(size);
    QPainter painter(&image);
    const int leg = size.width() / 3;
    painter.setPen(Ink);
    painter.setBrush(color);
    painter.drawPolygon(QPolygon(QVector<QPoint>{{0, 0}, {leg, 0}, {0, leg}}));
    return image;
}

/// A double arrow along the longer side.
QImage drawResizeArrows(QSize size)
{
    const int length = std::max(size.width(), size.height());
    const QPolygonF half(QVector<QPointF>{
        {0.5, 4.5}, {4.5, 0.5}, {4.5, 3.5}, {length / 2.0 + 1, 3.5}, {length / 2.0 + 1, 5.5}, {4.5, 5.5}, {4.5, 8.5}});
    QPainterPath path;
    path.addPolygon(half);
    path.closeSubpath();
    QPainterPath other = QTransform(-1, 0, 0, 1, length, 0).map(path);
    path = path.united(other);

    QImage image = blank(size);
    QPainter painter(&image);
    if (size.height() > size.width())
        painter.setTransform(QTransform(0, 1, 1, 0, 0, 0));
    painter.setPen(Ink);
    painter.setBrush(QColor("#ede3ce"));
    painter.drawPath(path.simplified());
    return image;
}

/// Brightest at the feet of who stands there, in steps as everything here.
QImage drawLight(const QColor& color, QSize size)
{
    constexpr int Rings = 9;
    QImage image = blank(size);
    QPainter painter(&image);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(color.red(), color.green(), color.blue(), 34));
    const QPointF feet(size.width() / 2.0, size.height() * 0.8);
    for (int ring = Rings; ring > 0; --ring)
        painter.drawEllipse(feet, size.width() * 0.5 * ring / Rings, size.height() * 0.42 * ring / Rings);
    return image;
}

QImage drawLayer(int layer, QSize size)
{
    QImage image = blank(size);
    QPainter painter(&image);
    painter.fillRect(image.rect(), Ink);
    const int height = size.height() / 16;
    for (int row = 0; row < 16; ++row)
        painter.fillRect(2, row * height, size.width() - 4, std::max(1, height - 1),
                         QColor(row == layer ? "#e8c583"
                                : row < 8    ? "#4b3c2e"
                                             : "#2a2017"));
    return image;
}

}

QImage TPictureDrawer::draw(const QString& recipe, QSize size) const
{
    QStringList arguments = recipe.split(':');
    const QString kind = arguments.takeFirst();
    const QString first = arguments.value(0);

    for (const TSignTone& tone : SignTones)
        if (kind == QLatin1String(tone.name))
            return drawSign(first, size, QColor(tone.top), QColor(tone.bottom), tone.shadow);
    if (kind == "mark")
        return drawSign(first, size, QColor(arguments.value(1)), QColor(arguments.value(2, arguments.value(1))), true);
    if (kind == "plate")
        return drawPlate(arguments, size);
    if (SmallSigns.contains(kind))
        return drawRows(SmallSigns[kind], QColor(first), size);
    if (kind == "coin")
        return drawCoin(QColor(arguments.value(0, "#f4d682")), QColor(arguments.value(1, "#c08a2c")), size);
    if (kind == "spell")
        return drawSpell(arguments, size);
    if (kind == "cursor")
        return drawCursor(arguments, size);
    if (kind == "cooldown")
        return drawCooldown(first.toInt(), size);
    if (kind == "glow")
        return drawGlow(QColor(first), size);
    if (kind == "corner")
        return drawCornerEdge(QColor(first), size);
    if (kind == "resize")
        return drawResizeArrows(size);
    if (kind == "light")
        return drawLight(QColor(first), size);
    if (kind == "minimap")
        return drawMinimapPicture(arguments, size);
    if (kind == "layer")
        return drawLayer(first.toInt(), size);

    QImage image = blank(size);
    QPainter painter(&image);
    if (kind == "world") {
        drawFitted(painter, cutToContent(art.picture(first)), image.rect());
    } else if (kind == "bronze") {
        drawFitted(painter, tone(cutToContent(art.picture(first)), {Ink, "#6b4e28", "#b8925a", "#e8c583"}),
                   image.rect());
    } else if (kind == "slot") {
        // Quiet enough to be taken for a sign, not for an object.
        painter.setOpacity(0.7);
        drawFitted(painter, tone(cutToContent(art.picture(first)), {"#1e1711", "#382c22", "#514233", "#6a5845"}),
                   image.rect(), 1);
    } else if (kind != "empty") {
        throw std::runtime_error("Unknown kind of picture: " + recipe.toStdString());
    }
    return image;
}

QImage TPictureDrawer::drawSign(const QString& name, QSize size, const QColor& top, const QColor& bottom,
                                bool shadow) const
{
    const int side = std::min(size.width(), size.height()) - (shadow ? 1 : 0);
    QLinearGradient gradient(0, 0, 0, 1);
    gradient.setColorAt(0, top);
    gradient.setColorAt(1, bottom);

    QImage image = blank(size);
    QPainter painter(&image);
    const QPoint corner((size.width() - side) / 2, (size.height() - side) / 2);
    if (shadow)
        painter.drawImage(corner + QPoint(0, 1), font.sign(name, side, Ink));
    painter.drawImage(corner, font.sign(name, side, gradient));
    return image;
}

/// "plate:<sign>:#colour[:#edge]": dark, so that the sign is seen on any land.
QImage TPictureDrawer::drawPlate(const QStringList& arguments, QSize size) const
{
    QImage image = blank(size);
    QPainter painter(&image);
    painter.fillRect(image.rect(), QColor(arguments.value(2, "#4b3c2e")));
    const QRect inner = image.rect().adjusted(1, 1, -1, -1);
    painter.fillRect(inner, "#1a140e");
    const QColor color(arguments.value(1));
    painter.drawImage(inner.adjusted(2, 2, -2, -2),
                      drawSign(arguments.value(0), inner.size() - QSize(4, 4), color, color.darker(130), true));
    return image;
}

QImage TPictureDrawer::effectWithoutPlate(const QString& name) const
{
    QImage effect = art.picture(name);
    if (!name.startsWith("spell_"))
        return effect;

    // These lie on bevelled plates of one strong colour.
    effect = effect.copy(2, 2, 28, 28);
    const QColor plate = effect.pixelColor(0, 0);
    for (int y = 0; y < effect.height(); ++y)
        for (int x = 0; x < effect.width(); ++x)
            if (std::abs(effect.pixelColor(x, y).hue() - plate.hue()) < 4 && effect.pixelColor(x, y).saturation() > 200)
                effect.setPixelColor(x, y, Qt::transparent);
    return effect;
}

/// "spell:<group>:<picture>" or "spell:<group>:<sign>[:#top[:#bottom]]".
QImage TPictureDrawer::drawSpell(const QStringList& arguments, QSize size) const
{
    const QColor plate = SpellPlates.value(arguments.value(0));
    if (!plate.isValid())
        throw std::runtime_error("Unknown spell group: " + arguments.value(0).toStdString());
    const QString picture = arguments.value(1);
    const QColor top(arguments.value(2, "#fff4da"));
    const QColor bottom(arguments.value(3, arguments.value(2, "#e8c583")));

    QImage image = blank(size);
    QPainter painter(&image);
    QRadialGradient light(size.width() / 2.0, size.height() * 0.35, size.width() * 0.75);
    light.setColorAt(0, mixed(plate, Qt::white, 0.12));
    light.setColorAt(1, plate.darker(220));
    painter.fillRect(image.rect(), light);

    if (art.contains(picture)) {
        drawFitted(painter, cutToContent(effectWithoutPlate(picture)), image.rect().adjusted(1, 1, -1, -1));
    } else {
        const int margin = size.width() * 5 / 32;
        const QRect inner = image.rect().adjusted(margin, margin, -margin, -margin);
        painter.drawImage(inner, drawSign(picture, inner.size(), top, bottom, true));
    }

    // Lit at the top and the left; the plate's own colour where light and shade meet.
    const int right = image.width() - 1;
    const int foot = image.height() - 1;
    painter.fillRect(0, 0, right, 1, mixed(plate, Qt::white, 0.35));
    painter.fillRect(0, 0, 1, foot, mixed(plate, Qt::white, 0.35));
    painter.fillRect(1, foot, right, 1, mixed(plate, Qt::black, 0.7));
    painter.fillRect(right, 1, 1, foot, mixed(plate, Qt::black, 0.7));
    painter.fillRect(right, 0, 1, 1, plate);
    painter.fillRect(0, foot, 1, 1, plate);
    return image;
}

/// "cursor:arrow[:sign[:#colour[:lower]]]" or "cursor:<sign>[:#colour]": ivory unless told otherwise, with an ink
/// outline.
QImage TPictureDrawer::drawCursor(const QStringList& arguments, QSize size) const
{
    const QColor ivory("#ede3ce");
    QImage image = blank(size);
    QPainter painter(&image);
    const auto outlined = [&](const QString& name, QPoint corner, int side, const QColor& color) {
        const QImage shade = font.sign(name, side, Ink);
        for (const QPoint offset : {QPoint(-1, 0), QPoint(1, 0), QPoint(0, -1), QPoint(0, 1)})
            painter.drawImage(corner + offset, shade);
        painter.drawImage(corner, font.sign(name, side, color));
    };

    if (arguments.value(0) != "arrow") {
        outlined(arguments.value(0), QPoint(0, 0), std::min(size.width(), size.height()),
                 arguments.size() > 1 ? QColor(arguments[1]) : ivory);
        return image;
    }
    QPainterPath arrow;
    arrow.addPolygon(QPolygonF(QVector<QPointF>{
        {0.5, 0.5}, {0.5, 15.5}, {4.5, 11.5}, {7.5, 17.5}, {9.5, 16.5}, {6.5, 10.5}, {11.5, 10.5}, {0.5, 0.5}}));
    painter.setPen(Ink);
    painter.setBrush(ivory);
    painter.drawPath(arrow);
    if (arguments.size() > 1)
        outlined(arguments[1], QPoint(11, 11 + arguments.value(3).toInt()), 18,
                 arguments.size() > 2 ? QColor(arguments[2]) : ivory);
    return image;
}

}

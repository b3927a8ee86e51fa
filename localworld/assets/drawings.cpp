#include "drawings.h"

#include "buildingpictures.h"

#include <QPainter>
#include <stdexcept>

namespace localworld {

namespace {

constexpr QRgb Wood = 0xFF8C6238;
constexpr QRgb Iron = 0xFF3A3A42;
constexpr QRgb Cloth = 0xFFEEE6D2;
constexpr QRgb Shadow = qRgba(0, 0, 0, 80);
/// Coverings of roofs are drawn in this grey and painted by the tables.
constexpr QRgb Covering = 0xFFC0C0C0;

/// A picture to draw on, and which of the drawing's pictures it is.
class TCanvas : public QPainter {
public:
    TCanvas(QImage& picture, int number) : QPainter(&picture), number(number) { setPen(Qt::NoPen); }

    void box(const QRect& place, QRgb color) { fillRect(place, QColor::fromRgba(color)); }

    /// With a lit upper edge and a dark foot.
    void plank(const QRect& place, QRgb color = Wood)
    {
        box(place, color);
        box({place.left(), place.top(), place.width(), 1}, shaded(color, 130));
        box({place.left(), place.bottom(), place.width(), 1}, shaded(color, 55));
    }

    /// With a lit left edge and a dark right one.
    void post(const QRect& place, QRgb color = Wood)
    {
        box(place, color);
        box({place.left(), place.top(), 1, place.height()}, shaded(color, 130));
        box({place.right(), place.top(), 1, place.height()}, shaded(color, 60));
    }

    void oval(const QRect& place, QRgb color)
    {
        setBrush(QColor::fromRgba(color));
        drawEllipse(place);
    }

    const int number;
};

void drawLamppost(TCanvas& canvas)
{
    canvas.box({17, 60, 11, 2}, Shadow);
    canvas.post({16, 27, 3, 33}, Iron);
    canvas.plank({14, 58, 7, 3}, Iron);
    canvas.box({13, 17, 9, 12}, 0xFF26242A);
    canvas.box({14, 19, 7, 9}, 0xFFFAC860);
    canvas.box({16, 20, 3, 7}, 0xFFFFF2C4);
    canvas.plank({15, 14, 5, 3}, Iron);
}

template <QRgb Stripe>
void drawAwning(TCanvas& canvas)
{
    canvas.post({3, 20, 3, 40}, shaded(Wood, 80));
    canvas.post({59, 20, 3, 40}, shaded(Wood, 80));
    for (int x = 1, stripe = 0; x < 63; x += 8, ++stripe) {
        const QRgb color = stripe % 2 == 0 ? Stripe : Cloth;
        const int width = std::min(8, 63 - x);
        for (int y = 0; y < 22; ++y) {
            const int scallop = std::max(0, y - 19);
            canvas.box({x + scallop, y + 3, width - 2 * scallop, 1}, shaded(color, y < 16 ? 108 - y : 74));
        }
    }
}

void drawCounter(TCanvas& canvas)
{
    canvas.box({0, 30, 32, 2}, Shadow);
    canvas.plank({0, 8, 32, 13});
    for (int x = 0; x < FieldSize; x += 8)
        canvas.post({x, 21, 8, 9}, shaded(Wood, 70));
}

void drawBench(TCanvas& canvas)
{
    canvas.box({4, 26, 27, 2}, Shadow);
    canvas.post({4, 19, 3, 7}, shaded(Wood, 65));
    canvas.post({25, 19, 3, 7}, shaded(Wood, 65));
    canvas.plank({2, 12, 28, 8});
}

void drawFence(TCanvas& canvas)
{
    canvas.plank({0, 16, 32, 3});
    canvas.plank({0, 22, 32, 3});
    for (const int x : {6, 22})
        canvas.post({x, 12, 3, 17});
}

void drawSideFence(TCanvas& canvas)
{
    canvas.post({15, 0, 3, 32});
    for (const int y : {2, 18})
        canvas.plank({14, y, 5, 6});
}

void drawAnvil(TCanvas& canvas)
{
    constexpr QRgb Steel = 0xFF70747E;

    canvas.box({12, 28, 16, 2}, Shadow);
    canvas.plank({9, 24, 15, 5}, shaded(Steel, 65));
    canvas.post({13, 19, 7, 5}, shaded(Steel, 70));
    canvas.plank({8, 13, 19, 6}, Steel);
    canvas.plank({4, 13, 5, 3}, Steel);
}

template <QRgb Petals>
void drawFlowers(TCanvas& canvas)
{
    for (int i = 0; i < 9; ++i) {
        const int chance = scrambled(i + 9 * canvas.number, qGreen(Petals));
        const int x = 3 + chance % 25, y = 4 + chance / 25 % 23;
        canvas.box({x, y + 2, 1, 2}, 0xFF2E5A24);
        canvas.box({x - 1, y, 3, 1}, Petals);
        canvas.box({x, y - 1, 1, 3}, Petals);
        canvas.box({x, y, 1, 1}, 0xFFF6DC6A);
    }
}

void drawBlades(TCanvas& canvas)
{
    for (int i = 0; i < 7; ++i) {
        const int chance = scrambled(i, canvas.number);
        canvas.box({6 + chance % 20, 8 + chance / 20 % 16, 1, 2 + i % 2}, i % 3 == 0 ? 0xFF3C6A2A : 0xFF74A84C);
    }
}

void drawChimneyTop(TCanvas& canvas)
{
    canvas.plank({7, 5, 18, 4}, 0xFF8E8A86);
    canvas.box({10, 6, 12, 2}, 0xFF1C1816);
    canvas.box({24, 9, 3, 20}, Shadow);
    canvas.box({10, 27, 14, 2}, Shadow);
}

/// Each puff takes the place of the one before it in eight pictures.
void drawSmoke(TCanvas& canvas)
{
    for (int puff = 0; puff < 4; ++puff) {
        const int age = puff * 8 + canvas.number;
        const int size = 6 + age / 3;
        canvas.oval({47 - age / 2 - size / 2, 60 - age * 5 / 4 - size / 2, size, size},
                    qRgba(214, 214, 218, 110 - age * 3));
    }
}

void drawShopBoard(TCanvas& canvas)
{
    canvas.box({11, 6, 1, 3}, Iron);
    canvas.box({20, 6, 1, 3}, Iron);
    canvas.box({7, 8, 18, 17}, 0xFF60402A);
    canvas.box({8, 9, 16, 15}, Cloth);
}

void drawTimbers(TCanvas& canvas)
{
    constexpr QRgb Beam = 0xFF68462A;

    canvas.plank({0, 17, 32, 3}, Beam);
    canvas.plank({0, 28, 32, 4}, Beam);
    canvas.post({0, 0, 4, 32}, Beam);
}

void drawDoor(TCanvas& canvas)
{
    constexpr QRgb Boards = 0xFF8A5C32;

    for (int x = DoorLeaf.left(); x < DoorLeaf.right(); x += 4)
        canvas.post({x, DoorLeaf.top(), 4, DoorLeaf.height()}, Boards);
    for (const int y : {10, 25})
        canvas.plank({DoorLeaf.left(), y, DoorLeaf.width() - 3, 2}, shaded(Iron, 130));
    canvas.box({22, 18, 2, 2}, 0xFFF0C850);
}

/// Swung inwards, so that only its edge is seen.
void drawOpenDoor(TCanvas& canvas)
{
    canvas.post({DoorLeaf.topLeft(), QSize(3, DoorLeaf.height())});
}

void drawCaveMouth(TCanvas& canvas)
{
    constexpr QRgb Darkness = 0xFF0C0A0C;

    canvas.oval({4, 1, 24, 26}, Darkness);
    canvas.box({4, 14, 24, 18}, Darkness);
}

void drawHole(TCanvas& canvas)
{
    canvas.oval({2, 6, 28, 22}, 0xFF6E5A38);
    canvas.oval({4, 7, 24, 19}, 0xFF3C2E1E);
    canvas.oval({5, 11, 22, 15}, 0xFF0E0A08);
}

/// The daylight that falls through a hole.
void drawRopeSpot(TCanvas& canvas)
{
    canvas.oval({2, 5, 28, 22}, qRgba(255, 244, 200, 50));
    canvas.oval({7, 9, 18, 14}, qRgba(255, 244, 200, 70));
}

void drawRope(TCanvas& canvas)
{
    constexpr QRgb Hemp = 0xFFC8A468;

    canvas.setBrush(Qt::NoBrush);
    for (const int top : {14, 11, 8}) {
        for (const auto& pen : {QPen(QColor(shaded(Hemp, 30)), 4), QPen(QColor(shaded(Hemp, 130 - 3 * top)), 2)}) {
            canvas.setPen(pen);
            canvas.drawEllipse(6, top, 19, 11);
        }
    }
    canvas.post({23, 18, 3, 10}, Hemp);
}

void drawShovel(TCanvas& canvas)
{
    constexpr QRgb Steel = 0xFFB4BAC4, Outline = 0xFF1C1814;
    const QVector<QLine> handle{{25, 6, 12, 19}, {22, 3, 28, 9}};
    const QPolygon blade(QVector<QPoint>{{8, 15}, {16, 23}, {12, 29}, {3, 29}, {2, 20}});

    for (const auto& pen : {QPen(QColor(Outline), 5), QPen(QColor(Wood), 3)}) {
        canvas.setPen(pen);
        canvas.drawLines(handle);
    }
    canvas.setPen(QPen(QColor(Outline), 2));
    canvas.setBrush(QColor(Steel));
    canvas.drawPolygon(blade);
    canvas.setPen(QPen(QColor(shaded(Steel, 70)), 2));
    canvas.drawLine(11, 20, 6, 25);
}

/// In light greys, for the tables to paint.
void drawGreaves(TCanvas& canvas)
{
    constexpr QRgb Outline = 0xFF101010;

    canvas.box({7, 2, 18, 10}, Outline);
    for (const int x : {6, 16}) {
        canvas.box({x, 8, 10, 14}, Outline);
        canvas.box({x + 1, 20, 8, 10}, Outline);
        canvas.post({x + 1, 9, 8, 12}, Covering);
        canvas.post({x + 2, 21, 6, 8}, shaded(Covering, 85));
        canvas.plank({x + 2, 17, 6, 4}, shaded(Covering, 115));
    }
    canvas.post({8, 6, 16, 5}, Covering);
    canvas.plank({8, 3, 16, 3}, shaded(Covering, 55));
    canvas.box({15, 3, 2, 3}, 0xFFFFFFFF);
}

void drawRuneStone(TCanvas& canvas)
{
    constexpr QRgb Stone = 0xFFA8A49C;

    canvas.oval({6, 7, 24, 24}, Shadow);
    canvas.oval({3, 3, 25, 26}, shaded(Stone, 12));
    canvas.oval({4, 4, 23, 24}, shaded(Stone, 60));
    canvas.oval({4, 4, 22, 21}, shaded(Stone, 130));
    canvas.oval({6, 6, 20, 19}, Stone);
}

void drawPierFront(TCanvas& canvas)
{
    canvas.box({0, 4, 32, 5}, Shadow);
    canvas.plank({0, 0, 32, 4}, shaded(Wood, 60));
    for (const int x : {3, 25})
        canvas.post({x, 0, 4, 11}, shaded(Wood, 50));
}

void drawRoofTiles(TCanvas& canvas)
{
    constexpr int Tile = 8;
    constexpr int RowLight[Tile] = {116, 100, 100, 100, 100, 100, 80, 55};

    for (int y = 0; y < FieldSize; ++y) {
        for (int x = 0; x < FieldSize; ++x) {
            const int along = (x + y / Tile % 2 * Tile / 2) % FieldSize;
            // A tile that is cut by the field's border must fit every neighbour.
            const int variant = along < Tile ? 0 : canvas.number;
            const int own = 88 + scrambled(along / Tile + 4 * variant, y / Tile) % 25;
            canvas.box({x, y, 1, 1},
                       shaded(Covering, own * RowLight[y % Tile] * (along % Tile == 0 ? 78 : 100) / 10000));
        }
    }
}

void drawThatch(TCanvas& canvas)
{
    constexpr int Course = 16;

    for (int y = 0; y < FieldSize; ++y) {
        for (int x = 0; x < FieldSize; ++x) {
            const int stalk = 88 + scrambled(x, canvas.number) % 22 + scrambled(x, y / 3 + 5) % 6;
            canvas.box({x, y, 1, 1}, shaded(Covering, y % Course >= Course - 2 ? stalk * 86 / 100 : stalk));
        }
    }
}

constexpr struct {
    const char* name;
    void (*draw)(TCanvas&);
    int count = 1;
    QSize size = FieldPicture;
} Drawings[] = {
    {"nothing", [](TCanvas&) {}},
    {"lamppost", drawLamppost, 1, {32, 64}},
    {"red_awning", drawAwning<0xFFB83430>, 1, {64, 64}},
    {"blue_awning", drawAwning<0xFF3458A8>, 1, {64, 64}},
    {"green_awning", drawAwning<0xFF3A8048>, 1, {64, 64}},
    {"counter", drawCounter},
    {"bench", drawBench},
    {"fence", drawFence},
    {"side_fence", drawSideFence},
    {"anvil", drawAnvil},
    {"red_flowers", drawFlowers<0xFFD8503C>, 3},
    {"blue_flowers", drawFlowers<0xFF8C9CF0>, 3},
    {"white_flowers", drawFlowers<0xFFF2F0E0>, 3},
    {"blades", drawBlades, 2},
    {"chimney_top", drawChimneyTop},
    {"smoke", drawSmoke, 8, {64, 64}},
    {"shop_board", drawShopBoard},
    {"timbers", drawTimbers},
    {"door", drawDoor},
    {"open_door", drawOpenDoor},
    {"cave_mouth", drawCaveMouth},
    {"hole", drawHole},
    {"rope_spot", drawRopeSpot},
    {"rope", drawRope},
    {"shovel", drawShovel},
    {"greaves", drawGreaves},
    {"rune_stone", drawRuneStone},
    {"pier_front", drawPierFront},
    {"roof_tiles", drawRoofTiles, 2},
    {"thatch", drawThatch, 2},
};

}

TPictures drawing(const QString& name)
{
    for (const auto& known : Drawings) {
        if (name != QLatin1String(known.name))
            continue;
        TPictures pictures;
        for (int number = 0; number < known.count; ++number) {
            TCanvas canvas(pictures.emplace_back(transparentPicture(known.size)), number);
            known.draw(canvas);
        }
        return pictures;
    }
    throw std::out_of_range("There is no drawing " + name.toStdString());
}

}

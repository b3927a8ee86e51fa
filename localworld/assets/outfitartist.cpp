#include "outfitartist.h"

#include "artwork/villagepackage.h"
#include "outfitmask.h"
#include "picturechanges.h"

#include <optional>
#include <QPainter>

namespace localworld {

namespace {

/// In the order of an outfit's pattern.
enum ESide { North, East, South, West, SideCount };

constexpr int StepCount = 4;

/// Where a person's body lies in the picture of a field.
constexpr QPoint BodyCorner(6, 1);
/// Room above the body for those who ride.
constexpr QSize PlayerSize(FieldSize, 2 * FieldSize);

/// `draw(side, step)` gives the sprites; the step is nothing for who stands.
template <class Function>
TSpriteGrid gridOf(bool moving, Function draw)
{
    TSpriteGrid grid;
    grid.width = SideCount;
    for (int step = 0; step < (moving ? StepCount : 1); ++step) {
        for (const ESide side : {North, East, South, West})
            grid.sprites.push_back(draw(side, moving ? std::optional(step) : std::nullopt));
    }
    return grid;
}

QImage withPartMoved(const QImage& picture, const QRect& part, QPoint by)
{
    const QImage rest = withPixels(picture, [&](QRgb pixel, int x, int y) { return part.contains(x, y) ? 0 : pixel; });
    return overlaid(rest, picture.copy(part), part.topLeft() + by);
}

QImage creatureStep(const QImage& body, const QString& manner, int step)
{
    constexpr int FlightHeights[StepCount] = {0, 2, 3, 2};

    if (manner == QLatin1String("fly"))
        return moved(body, 0, -FlightHeights[step]);
    if (step % 2 == 0)
        return body;

    const QRect visible = visibleRect(body);
    const bool isLeft = step == 1;
    if (manner == QLatin1String("crawl"))
        return withPartMoved(body, visible.adjusted(0, 0, 0, -visible.height() / 2), {isLeft ? -1 : 1, 0});
    const int half = visible.width() / 2;
    const QRect foot = visible.adjusted(isLeft ? 0 : half, visible.height() * 3 / 4, isLeft ? -half : 0, 0);
    return moved(withPartMoved(body, foot, {0, -1}), 0, -1);
}

/// The package has the sides in another order, and only three steps of some people.
const QImage& bodyOf(const TPictures& person, ESide side, std::optional<int> step)
{
    constexpr std::size_t PackageSides[SideCount] = {0, 3, 1, 2};
    constexpr std::size_t ThreeSteps[StepCount] = {0, 1, 2, 1};

    if (!step)
        return person[PackageSides[side]];
    const std::size_t steps = person.size() / SideCount - 1;
    return person[SideCount + PackageSides[side] * steps +
                  (steps == StepCount ? std::size_t(*step) : ThreeSteps[*step])];
}

QImage inField(const QImage& body)
{
    return body.copy(QRect(-BodyCorner, FieldPicture));
}

QImage overShadow(const QImage& person)
{
    return overlaid(ovalShadow(person.size(), {17, person.height() - 3}, {22, 5}, 35), person);
}

QImage dyed(const QImage& body, const QImage& mask, const QColor& color)
{
    const QImage cloth = painted(readyToDye(body, mask), color);
    return withPixels(body, [&](QRgb pixel, int x, int y) { return mask.pixel(x, y) ? cloth.pixel(x, y) : pixel; });
}

QImage carriedAtSide(const QImage& addOn, ESide side)
{
    constexpr int Middles[SideCount] = {16, 11, 22, 19};
    return overlaid(transparentPicture(PlayerSize), addOn,
                    QPoint(Middles[side], FieldSize + 19) - addOn.rect().center());
}

QImage wornOnHead(const QImage& addOn, const QImage& body)
{
    constexpr int HeadRows = 8;

    const int crown = visibleRect(body).top();
    const int middle = visibleRect(body.copy(0, crown, body.width(), HeadRows)).center().x();
    return overlaid(transparentPicture(PlayerSize), addOn,
                    {middle - addOn.width() / 2, crown + HeadRows - addOn.height()});
}

/// Moves a picture of a player into the saddle. The legs part over the mount's back or reach forward.
QImage seated(const QImage& picture, ESide side, int rise)
{
    constexpr QPoint Saddle(0, 17);
    constexpr int FirstLegRow = 21, LeftLegEnd = 7, RightLegStart = 13;

    const QPoint body = BodyCorner + QPoint(0, FieldSize);
    QImage result = transparentPicture(PlayerSize);
    QPainter painter(&result);
    painter.translate(Saddle - body - QPoint(0, rise));
    const auto draw = [&](const QRect& part, QPoint by) { painter.drawImage(part.topLeft() + by, picture, part); };

    const QRect legs = picture.rect().adjusted(0, body.y() + FirstLegRow, 0, 0);
    if (side == East || side == West) {
        draw(legs, {side == East ? 1 : -1, -1});
    } else {
        draw(QRect(legs.topLeft(), QSize(body.x() + LeftLegEnd, legs.height())), {-2, -1});
        draw(legs.adjusted(body.x() + RightLegStart, 0, 0, 0), {2, -1});
    }
    draw(QRect(0, 0, picture.width(), legs.top()), {});
    painter.end();
    return result;
}

}

TSpriteGrid TOutfitArtist::draw(const TThing& outfit, bool moving) const
{
    const QString manner = outfit.manner();
    if (manner == QLatin1String("player"))
        return drawPlayer(outfit, moving);
    if (manner == QLatin1String("person"))
        return drawPerson(outfit, moving);
    if (manner == QLatin1String("mount"))
        return drawMount(outfit, moving);
    return drawCreature(outfit, moving);
}

/// The picture looks to the west. Its shadow stays where it is.
TSpriteGrid TOutfitArtist::drawCreature(const TThing& outfit, bool moving) const
{
    return gridOf(moving, [&](ESide side, std::optional<int> step) {
        const QImage picture =
            standing(source.picture(outfit.pictures()).mirrored(side == North || side == East, false));
        const QImage shadow = withPixels(picture, [](QRgb pixel, int, int) { return isShadow(pixel) ? pixel : 0; });
        return overlaid(shadow, creatureStep(withoutShadow(picture), outfit.manner(), step.value_or(0)));
    });
}

/// Each side has a standing picture and its steps.
TSpriteGrid TOutfitArtist::drawMount(const TThing& outfit, bool moving) const
{
    const TPictures pictures = source.pictures(outfit.pictures());
    return gridOf(moving, [&](ESide side, std::optional<int> step) {
        const QImage& mount = pictures.at(std::size_t(side * (StepCount + 1) + step.value_or(-1) + 1));
        const QSize shadow = side == East || side == West ? QSize(38, 9) : QSize(18, 16);
        return overlaid(ovalShadow(mount.size(), {43, 56}, shadow, 35), mount);
    });
}

TSpriteGrid TOutfitArtist::drawPerson(const TThing& outfit, bool moving) const
{
    const TPictures person = villagepackage::person(outfit.pictures());
    const QString dye = outfit.value("dye");
    return gridOf(moving, [&](ESide side, std::optional<int> step) {
        const QImage& body = bodyOf(person, side, step);
        return overShadow(inField(dye.isEmpty() ? body : dyed(body, TOutfitMask(outfit).maskOf(body), dye)));
    });
}

/// The pattern's rows are the body and the two add-ons, its depth is on foot and mounted; the second layer is the mask.
TSpriteGrid TOutfitArtist::drawPlayer(const TThing& outfit, bool moving) const
{
    constexpr int Rows = 3, Depth = 2, Layers = 2;

    const TPictures person = villagepackage::person(outfit.pictures().section(' ', 0, 0));
    const TPictures addOns = source.pictures(outfit.pictures().section(' ', 1));
    const TOutfitMask parts(outfit);
    const QImage nothing = transparentPicture(PlayerSize);

    TSpriteGrid grid{SideCount, Rows, Depth, Layers, {}};
    const auto addPose = [&](std::optional<int> step, auto place) {
        TPictures rows[Rows];
        for (const ESide side : {North, East, South, West}) {
            const QImage& plain = bodyOf(person, side, step);
            const QImage mask = parts.maskOf(plain);
            const QImage body = placedOnCanvas(inField(readyToDye(plain, mask)), PlayerSize);
            rows[0].push_back(place(body, side, true));
            rows[0].push_back(place(placedOnCanvas(inField(mask), PlayerSize), side, false));
            rows[1].insert(rows[1].end(), {place(carriedAtSide(addOns.at(0), side), side, false), nothing});
            rows[2].insert(rows[2].end(), {place(wornOnHead(addOns.at(1), body), side, false), nothing});
        }
        for (const TPictures& row : rows)
            grid.sprites.insert(grid.sprites.end(), row.begin(), row.end());
    };
    for (int step = 0; step < (moving ? StepCount : 1); ++step) {
        addPose(moving ? std::optional(step) : std::nullopt,
                [](const QImage& picture, ESide, bool isBody) { return isBody ? overShadow(picture) : picture; });
        // In the saddle nobody walks, but rises with the mount.
        addPose(std::nullopt,
                [step](const QImage& picture, ESide side, bool) { return seated(picture, side, step % 2); });
    }
    return grid;
}

}

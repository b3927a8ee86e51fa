#include "buildingpictures.h"

#include <QPainter>

namespace localworld {

namespace {

constexpr int Last = FieldSize - 1;
constexpr int EastFaceLight = 66;

enum class ESlope { North, West, South, East };

/// A field is cut along a hip, from corner to corner, where its halves differ.
struct TRoofField {
    ESlope upper, lower;
    bool hasEaves = false;
    bool hasRidge = false;
};

/// In the order of ERoofForm.
constexpr TRoofField RoofFields[] = {
    {ESlope::North, ESlope::North},
    {ESlope::West, ESlope::West},
    {ESlope::South, ESlope::South},
    {ESlope::East, ESlope::East},
    {ESlope::North, ESlope::West},
    {ESlope::North, ESlope::East},
    {ESlope::West, ESlope::South},
    {ESlope::East, ESlope::South},
    {ESlope::South, ESlope::South, true},
    {ESlope::East, ESlope::East, true},
    {ESlope::North, ESlope::East, true},
    {ESlope::West, ESlope::South, true},
    {ESlope::East, ESlope::South, true},
    {ESlope::South, ESlope::South, false, true},
    {ESlope::East, ESlope::East, false, true},
};
static_assert(std::size(RoofFields) == std::size_t(ERoofForm::Count));

/// A place of the field as one of the covering: y runs down the slope.
QPoint onSlope(ESlope slope, int x, int y)
{
    switch (slope) {
    case ESlope::North:
        return {x, Last - y};
    case ESlope::West:
        return {y, Last - x};
    case ESlope::East:
        return {y, x};
    default:
        return {x, y};
    }
}

}

QImage turnedLeft(const QImage& picture)
{
    return picture.transformed(QTransform().rotate(-90));
}

QImage cappedWall(const QImage& picture, QRgb top)
{
    constexpr int TopLight[] = {120, 100, 100, 62};
    constexpr int TopRows = int(std::size(TopLight));

    return withPixels(picture, [&](QRgb pixel, int, int y) {
        if (y < TopRows)
            return shaded(top, TopLight[y]);
        return shaded(pixel | 0xFF000000, y == TopRows ? 70 : y == Last ? 60 : y == Last - 1 ? 80 : 100);
    });
}

QImage eastFace(const QImage& southFace)
{
    return shaded(turnedLeft(southFace), EastFaceLight);
}

QImage withWindow(QImage southFace, QRgb frame)
{
    constexpr QRgb Pane = 0xFFE2C47E;

    QPainter painter(&southFace);
    painter.fillRect(8, 8, 16, 15, frame);
    painter.fillRect(10, 10, 12, 11, Pane);
    painter.fillRect(10, 10, 12, 1, shaded(Pane, 75));
    painter.fillRect(15, 10, 2, 11, frame);
    painter.fillRect(10, 15, 12, 1, frame);
    painter.fillRect(7, 23, 18, 1, shaded(frame, 135));
    painter.fillRect(7, 24, 18, 1, shaded(frame, 70));
    painter.end();
    return southFace;
}

QImage withDoorway(QImage southFace, QRgb frame)
{
    constexpr QRect Frame = DoorLeaf.adjusted(-2, -2, 2, 0);

    return withPixels(southFace, [&](QRgb pixel, int x, int y) {
        if (DoorLeaf.contains(x, y))
            return y < DoorLeaf.top() + 4 ? qRgba(0, 0, 0, 90) : 0;
        return Frame.contains(x, y) ? shaded(frame, x == Frame.left() || y == Frame.top() ? 125 : 100) : pixel;
    });
}

QImage joinedWall(const QImage& southFace, int form, bool isRock)
{
    const QImage east = isRock ? shaded(southFace, EastFaceLight) : eastFace(southFace);
    const QImage clear = transparentPicture(FieldPicture);
    const QImage& upper = form & JoinsEast ? southFace : form & JoinsNorth ? east : clear;
    const QImage& lower = form & JoinsSouth ? east : form & JoinsWest ? southFace : clear;
    return withPixels(clear, [&](QRgb, int x, int y) {
        if (x == y && &upper != &lower)
            return shaded(pixelAt(&upper == &clear ? lower : upper, x, y), 55);
        return pixelAt(x >= y ? upper : lower, x, y);
    });
}

QImage roofField(const QImage& covering, ERoofForm form)
{
    constexpr int SlopeLight[] = {112, 102, 86, 70};
    constexpr int LineLight = 128;

    const TRoofField& field = RoofFields[int(form)];
    const QRgb line = shaded(covering.scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation).pixel(0, 0), 112);
    const bool hipFalls = field.lower == ESlope::West || field.upper == ESlope::East;
    return withPixels(covering, [&](QRgb, int x, int y) {
        const int aboveHip = hipFalls ? x - y : Last - x - y;
        const ESlope slope = aboveHip >= 0 ? field.upper : field.lower;
        const QPoint place = onSlope(slope, x, y);
        if ((aboveHip == 0 && field.upper != field.lower) || (field.hasRidge && place.y() < 2))
            return shaded(line, field.hasRidge && place.y() == 1 ? 100 : LineLight);

        const QRgb pixel = shaded(covering.pixel(place), SlopeLight[int(slope)]);
        const bool isEaves =
            field.hasEaves && (slope == ESlope::South || slope == ESlope::East) && place.y() >= Last - 1;
        return isEaves ? shaded(pixel, place.y() == Last ? 45 : 70) : pixel;
    });
}

QImage houseShadow(EShadowForm form)
{
    constexpr int Width = 9;

    return withPixels(transparentPicture(FieldPicture), [form](QRgb, int x, int y) {
        using enum EShadowForm;
        const bool isNearSouth = form == East || form == EastStart || y < Width;
        const bool isNearEast = form == South || form == SouthStart || x < Width;
        const bool isCutOff = (form == SouthStart && x < y) || (form == EastStart && y < x);
        return isNearSouth && isNearEast && !isCutOff ? qRgba(0, 0, 0, 84) : 0;
    });
}

}

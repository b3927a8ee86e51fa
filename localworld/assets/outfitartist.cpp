#include "outfitartist.h"

#include <array>
#include <QPainter>

namespace localworld {

namespace {

/// Numbers of the art package for north, east, south and west; where it lacks one, the next serves.
constexpr std::array<std::array<int, 4>, 4> Directions = {{{1, 3, 7, 5}, {3, 1, 5, 7}, {5, 7, 3, 1}, {7, 1, 5, 3}}};

/// Room above the body for those who ride.
constexpr QSize PlayerSize(32, 64);
constexpr int SaddleHeight = 11;

/// The lower part of the body is two legs: one after the other is lifted, and the body sways with them.
TPictures walking(const QImage& standing)
{
    const QRect body = visibleRect(standing);
    const int legs = std::max(4, body.height() / 4);
    const auto step = [&](bool left) {
        const QRect leg(left ? body.left() : body.center().x(), body.bottom() + 1 - legs, body.width() / 2 + 1, legs);
        QImage result = moved(standing, 0, -1);
        QPainter painter(&result);
        painter.setCompositionMode(QPainter::CompositionMode_Source);
        painter.fillRect(leg.translated(0, -1), Qt::transparent);
        painter.drawImage(leg.topLeft() + QPoint(0, -3), standing, leg);
        return result;
    };
    return {step(true), standing, step(false), standing};
}

bool isSkin(QRgb pixel)
{
    return qRed(pixel) > 150 && qRed(pixel) > qGreen(pixel) && qGreen(pixel) > qBlue(pixel) &&
           qRed(pixel) - qBlue(pixel) > 40 && qRed(pixel) - qBlue(pixel) < 130;
}

bool isCloth(QRgb pixel)
{
    constexpr int Outline = 45;
    return qAlpha(pixel) == 255 && std::max({qRed(pixel), qGreen(pixel), qBlue(pixel)}) >= Outline && !isSkin(pixel);
}

std::pair<int, int> rangeOfLight(const QImage& picture)
{
    int darkest = 255, lightest = 0;
    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x) {
            const QRgb pixel = picture.pixel(x, y);
            if (isCloth(pixel)) {
                darkest = std::min(darkest, qGray(pixel));
                lightest = std::max(lightest, qGray(pixel));
            }
        }
    }
    return {darkest, lightest};
}

/// Clothes become light grey; the mask tells from top to bottom which of the player's colours they take.
struct TColorable {
    QImage body, mask;

    explicit TColorable(const QImage& picture) : body(picture), mask(transparentPicture(picture.size()))
    {
        constexpr struct {
            double end;
            QRgb mask;
        } Bands[] = {{0.28, 0xFFFFFF00}, {0.62, 0xFFFF0000}, {0.86, 0xFF00FF00}, {1.01, 0xFF0000FF}};

        const QRect visible = visibleRect(picture);
        const auto [darkest, lightest] = rangeOfLight(picture);
        for (int y = visible.top(); y <= visible.bottom(); ++y) {
            const double height = double(y - visible.top()) / visible.height();
            const auto* const band =
                std::find_if(Bands, std::end(Bands), [&](auto& band) { return height < band.end; });
            for (int x = visible.left(); x <= visible.right(); ++x) {
                const QRgb pixel = picture.pixel(x, y);
                if (!isCloth(pixel))
                    continue;
                const int grey = 110 + 145 * (qGray(pixel) - darkest) / std::max(1, lightest - darkest);
                body.setPixel(x, y, qRgb(grey, grey, grey));
                mask.setPixel(x, y, band->mask);
            }
        }
    }
};

/// The add-on alone, where the body carries it: the first at its side, the second on its head.
QImage drawAddOn(const QImage& addOn, const QImage& body, int number, std::size_t direction)
{
    constexpr std::array<int, 4> Sides = {6, 1, -6, -1};

    const QRect worn = visibleRect(addOn);
    const QRect wearer = visibleRect(body);
    const int size = number == 0 ? 12 : 11;
    const QImage small = addOn.copy(worn).scaled(size, size, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    const QPoint middle =
        number == 0 ? wearer.center() + QPoint(Sides[direction], 1) : QPoint(wearer.center().x(), wearer.top() + 2);
    QImage result = transparentPicture(body.size());
    QPainter(&result).drawImage(middle - small.rect().center(), small);
    return result;
}

}

TSpriteGrid TOutfitArtist::draw(const QString& content, bool moving) const
{
    const QStringList words = content.split(' ', Qt::SkipEmptyParts);
    if (words[0] == QLatin1String("player"))
        return drawPlayer(words.mid(1), moving);

    const std::vector<TPictures> frames = directions(content, moving);
    TSpriteGrid grid;
    grid.width = int(frames.size());
    for (std::size_t phase = 0; phase < frames[0].size(); ++phase) {
        for (const TPictures& direction : frames)
            grid.sprites.push_back(direction[phase % direction.size()]);
    }
    return grid;
}

std::vector<TPictures> TOutfitArtist::directions(const QString& recipe, bool moving) const
{
    constexpr std::size_t East = 1;
    const auto mirrored = [](const QImage& picture) { return picture.mirrored(true, false); };
    const bool isOneSided = source.framesTowards(recipe, 3).empty() && source.framesTowards(recipe, 7).empty();

    std::vector<TPictures> result;
    for (const auto& choices : Directions) {
        TPictures frames;
        for (const int direction : choices) {
            if (frames.empty())
                frames = source.framesTowards(recipe, direction);
        }
        if (frames.empty())
            throw std::out_of_range("The art package has no creature " + recipe.toStdString());
        // Who is there from one side only looks to the left.
        if (isOneSided && result.size() == East)
            std::transform(frames.begin(), frames.end(), frames.begin(), mirrored);
        if (!moving)
            frames.resize(1);
        else if (frames.size() == 1)
            frames = walking(frames[0]);
        result.push_back(frames);
    }
    return result;
}

TSpriteGrid TOutfitArtist::drawPlayer(const QStringList& parts, bool moving) const
{
    const std::vector<TPictures> bodies = directions(parts[0], moving);
    TSpriteGrid grid{int(bodies.size()), 3, 2, 2, {}};
    for (std::size_t phase = 0; phase < bodies[0].size(); ++phase) {
        for (const int height : {0, SaddleHeight}) {
            for (int row = 0; row < grid.height; ++row) {
                for (std::size_t direction = 0; direction < bodies.size(); ++direction) {
                    const TPictures& frames = bodies[direction];
                    // In the saddle nobody walks.
                    const QImage& frame = frames[height > 0 ? 0 : phase % frames.size()];
                    const QImage body = moved(placedOnCanvas(frame, PlayerSize), 0, -height);
                    const TColorable colorable(body);
                    grid.sprites.push_back(row == 0 ? colorable.body
                                                    : drawAddOn(source.picture(parts[row]), body, row - 1, direction));
                    grid.sprites.push_back(row == 0 ? colorable.mask : transparentPicture(PlayerSize));
                }
            }
        }
    }
    return grid;
}

}

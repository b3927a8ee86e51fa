#include "pictures.h"

#include <algorithm>
#include <QPainter>
#include <stdexcept>

namespace localworld {

namespace {

constexpr char FrameDigits[] = "123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";

/// "sign:x0.5:up8" as "sign" and ":x0.5:up8".
std::pair<QString, QString> splitChanges(const QString& recipe)
{
    const int colon = recipe.indexOf(':');
    return colon < 0 ? std::pair(recipe, QString()) : std::pair(recipe.left(colon), recipe.mid(colon));
}

QImage laidOver(QImage lower, const QImage& upper)
{
    QPainter painter(&lower);
    painter.drawImage((lower.width() - upper.width()) / 2, (lower.height() - upper.height()) / 2, upper);
    return lower;
}

/// What gets smaller than a field stays in its middle.
QImage scaled(const QImage& picture, double factor)
{
    constexpr int FieldSize = 32;

    const QImage result = picture.scaled(qRound(picture.width() * factor), qRound(picture.height() * factor),
                                         Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    if (result.width() >= FieldSize || result.height() >= FieldSize)
        return result;
    return laidOver(transparentPicture({FieldSize, FieldSize}), result);
}

/// Darker, or lighter above 100 percent.
QImage shaded(QImage picture, int percent)
{
    for (int y = 0; y < picture.height(); ++y) {
        auto* const line = reinterpret_cast<QRgb*>(picture.scanLine(y));
        std::transform(line, line + picture.width(), line, [percent](QRgb pixel) {
            const auto shade = [percent](int value) { return std::min(255, value * percent / 100); };
            return qRgba(shade(qRed(pixel)), shade(qGreen(pixel)), shade(qBlue(pixel)), qAlpha(pixel));
        });
    }
    return picture;
}

QImage changed(const QImage& picture, const QString& change)
{
    if (change == QLatin1String("flip"))
        return picture.mirrored(true, false);
    if (change.startsWith('#'))
        return painted(picture, QColor(change));
    if (change.startsWith('x'))
        return scaled(picture, change.midRef(1).toDouble());
    if (change.startsWith(QLatin1String("light")))
        return shaded(picture, change.midRef(5).toInt());

    static constexpr struct {
        const char* word;
        int right, down;
    } Moves[] = {{"up", 0, -1}, {"down", 0, 1}, {"left", -1, 0}, {"right", 1, 0}};
    for (const auto& move : Moves) {
        if (change.startsWith(QLatin1String(move.word))) {
            const int distance = change.mid(int(qstrlen(move.word))).toInt();
            return moved(picture, move.right * distance, move.down * distance);
        }
    }
    throw std::runtime_error("No such change of a picture: " + change.toStdString());
}

}

QImage TPictureSource::picture(const QString& recipe) const
{
    QImage result;
    for (const QString& layer : recipe.split('+')) {
        const QStringList parts = layer.split(':');
        QString name = parts[0];
        if (!name.contains('.'))
            name += art.contains(name + ".111") ? QLatin1String(".111") : QLatin1String(".x11");
        QImage picture = art.picture(name);
        for (const QString& change : parts.mid(1))
            picture = changed(picture, change);
        result = result.isNull() ? picture : laidOver(result, picture);
    }
    return result;
}

TPictures TPictureSource::frames(const QString& recipe) const
{
    const auto [name, changes] = splitChanges(recipe);
    if (!name.endsWith(QLatin1String(".*")))
        return {picture(recipe)};

    const QString base = name.chopped(1);
    for (const char* direction : {"11", "x1"}) {
        const TPictures found = numberedFrames(base + direction, changes);
        if (!found.empty())
            return found;
    }
    throw std::out_of_range("The art package has no frames of " + name.toStdString());
}

TPictures TPictureSource::framesTowards(const QString& recipe, int direction) const
{
    const auto [name, changes] = splitChanges(recipe);
    // Large things have an x here; where there are both, the other is only a sign for them.
    for (const char* size : {".x", ".1"}) {
        const TPictures found = numberedFrames(name + size + QString::number(direction), changes);
        if (!found.empty())
            return found;
    }
    return {};
}

TPictures TPictureSource::numberedFrames(const QString& nameAndDirection, const QString& changes) const
{
    TPictures result;
    for (const char digit : std::string(FrameDigits)) {
        const QString name = nameAndDirection + digit;
        if (art.contains(name))
            result.push_back(picture(name + changes));
    }
    return result;
}

QRect visibleRect(const QImage& picture)
{
    QRect result;
    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x) {
            if (qAlpha(picture.pixel(x, y)) > 0)
                result |= QRect(x, y, 1, 1);
        }
    }
    return result;
}

QImage transparentPicture(QSize size)
{
    QImage result(size, QImage::Format_ARGB32);
    result.fill(Qt::transparent);
    return result;
}

QImage placedOnCanvas(const QImage& picture, QSize size)
{
    if (picture.size() == size)
        return picture.convertToFormat(QImage::Format_ARGB32);
    QImage canvas = transparentPicture(size);
    QPainter(&canvas).drawImage(size.width() - picture.width(), size.height() - picture.height(), picture);
    return canvas;
}

QImage moved(const QImage& picture, int right, int down)
{
    QImage result = transparentPicture(picture.size());
    QPainter(&result).drawImage(right, down, picture);
    return result;
}

QImage painted(const QImage& picture, const QColor& color)
{
    QImage result = picture.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < result.height(); ++y) {
        auto* const line = reinterpret_cast<QRgb*>(result.scanLine(y));
        for (int x = 0; x < result.width(); ++x) {
            // The brightest part counts, not the mean: strong colours would come out too dark.
            const int light = std::max({qRed(line[x]), qGreen(line[x]), qBlue(line[x])});
            line[x] = qRgba(color.red() * light / 255, color.green() * light / 255, color.blue() * light / 255,
                            qAlpha(line[x]));
        }
    }
    return result;
}

}

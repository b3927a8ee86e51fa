#include "picturesource.h"

#include "artwork/villagepackage.h"
#include "drawings.h"
#include "picturechanges.h"
#include "things/spaced.h"

#include <stdexcept>

namespace localworld {

namespace {

/// Their middles lie at the same place. Where one side has fewer pictures, it repeats them.
TPictures laidOver(const TPictures& lower, const TPictures& upper)
{
    TPictures result;
    for (std::size_t i = 0; i < std::max(lower.size(), upper.size()); ++i) {
        const QImage &below = lower[i % lower.size()], &above = upper[i % upper.size()];
        result.push_back(overlaid(below, above, below.rect().center() - above.rect().center()));
    }
    return result;
}

}

TPictures TPictureSource::pictures(const QString& recipes) const
{
    if (const auto found = known.constFind(recipes); found != known.constEnd())
        return *found;

    TPictures result;
    for (const QString& recipe : recipes.split(' ', Qt::SkipEmptyParts)) {
        const TPictures part = stacked(recipe);
        result.insert(result.end(), part.begin(), part.end());
    }
    if (result.empty())
        throw std::out_of_range("A line of the tables names no picture.");
    known.insert(recipes, result);
    return result;
}

TPictures TPictureSource::stacked(const QString& recipe) const
{
    TPictures result;
    for (const QString& layer : recipe.split('+')) {
        QStringList changes = layer.split(':');
        TPictures pictures = unchanged(changes.takeFirst());
        for (QImage& picture : pictures) {
            for (const QString& change : changes)
                picture = changed(picture, change);
        }
        result = result.empty() ? pictures : laidOver(result, pictures);
    }
    return result;
}

TPictures TPictureSource::unchanged(const QString& name) const
{
    if (name.startsWith('{'))
        return pictures(things.object(spaced(name.mid(1, name.size() - 2))).pictures());
    if (name.startsWith(QLatin1String("drawn@")))
        return drawing(name.section('@', 1));
    if (name.contains('@'))
        return fromSheet(name.section('@', 0, 0), name.section('@', 1));
    if (name.contains('/'))
        return {withSoftShadow(villagepackage::object(name))};
    return fromArtPackage(name);
}

/// "x,y,width,height[,left,top][*count]"; left and top are the place in a field.
TPictures TPictureSource::fromSheet(const QString& sheet, const QString& place) const
{
    const QStringList numbers = place.section('*', 0, 0).split(',');
    const auto number = [&](int index) { return numbers.value(index).toInt(); };
    const int count = std::max(1, place.section('*', 1).toInt());
    TPictures result = sheets.cut(sheet, {number(0), number(1), number(2), number(3)}, count);
    if (numbers.size() > 4) {
        for (QImage& picture : result)
            picture = withSoftShadow(picture).copy(QRect({-number(4), -number(5)}, FieldPicture));
    }
    return result;
}

TPictures TPictureSource::fromArtPackage(const QString& name) const
{
    // Large things have an x in their number.
    const QString base = name.section('.', 0, 0);
    const QString first = base + (art.contains(base + ".111") ? ".11" : ".x1");
    if (!name.endsWith(QLatin1String(".*")))
        return {art.picture(name.contains('.') ? name : first + '1')};

    TPictures frames = {art.picture(first + '1')};
    for (const QChar digit : QStringLiteral("23456789ABCDEFGHIJKLMNOPQRSTUVWXYZ")) {
        if (art.contains(first + digit))
            frames.push_back(art.picture(first + digit));
    }
    return frames;
}

}

#include "artwork/picturesheets.h"

#include "project/projectfolders.h"

#include <algorithm>
#include <stdexcept>

namespace localworld {

namespace {

constexpr char PackageFolder[] = "/usr/share/crawl/dat/tiles/";

/// The places in the tables hold for version 0.28, which these sizes tell from others.
constexpr struct {
    const char* name;
    QSize size;
} PackageSheets[] = {
    {"main", {1024, 1000}}, {"player", {1024, 2083}}, {"feat", {1024, 608}}, {"floor", {}}, {"wall", {}}};

constexpr QRgb OwnBackground = 0xFF50703A;
constexpr int OwnGap = 2;

QImage load(const QString& file)
{
    const QImage picture(file);
    if (picture.isNull())
        throw std::runtime_error("A sheet of pictures is missing: " + file.toStdString());
    return picture.convertToFormat(QImage::Format_ARGB32);
}

}

TPictureSheets::TPictureSheets()
{
    for (const auto& [name, size] : PackageSheets) {
        const QImage picture = load(QLatin1String(PackageFolder) + name + ".png");
        if (size.isValid() && picture.size() != size)
            throw std::runtime_error("The tile package is not of version 0.28.");
        sheets[name] = {picture};
    }

    QImage own = load(velmo::project::sourcePath("localworld/artwork/drawings.png"));
    auto* const pixels = reinterpret_cast<QRgb*>(own.bits());
    std::replace(pixels, pixels + own.width() * own.height(), OwnBackground, QRgb(0));
    sheets["own"] = {own, OwnGap};
}

std::vector<QImage> TPictureSheets::cut(const QString& name, const QRect& place, int count) const
{
    const auto found = sheets.find(name);
    if (found == sheets.end())
        throw std::out_of_range("There is no sheet " + name.toStdString());

    const TSheet& sheet = found->second;
    std::vector<QImage> pictures;
    for (int i = 0; i < count; ++i)
        pictures.push_back(sheet.picture.copy(place.translated(i * (place.width() + sheet.gap), 0)));
    return pictures;
}

}

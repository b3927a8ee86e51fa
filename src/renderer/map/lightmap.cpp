#include "renderer/map/lightmap.h"

#include "renderer/projection.h"
#include "worldmap/protocolareas.h"

#include <cmath>

namespace velmo::worldmap {

using renderer::FieldPixels;
using renderer::toWorldPixel;

namespace {

struct TCloudWave {
    /// In milliseconds.
    qint64 period;
    float xFrequency;
    float yFrequency;
    float amplitude;
};

constexpr TCloudWave CloudWaves[] = {
    {15'500, 0.5f, 1.0f, 0.25f},
    {21'500, 0.25f, -0.25f, 0.5f},
    {33'500, 0.125f, 0.25f, 1.0f},
};
/// A multiple of all their periods.
constexpr qint64 CloudCycle = 44'655'500;

/// A light grows from nothing to its full strength over so many fields.
constexpr float FadingFields = 5;
/// Of 255, at the highest ambient level.
constexpr int BrightestMinimum = 127;

TLightMap::TColor channelsOf(const QColor& color)
{
    return {float(color.red()), float(color.green()), float(color.blue())};
}

QRgb toRgb(const TLightMap::TColor& color)
{
    return qRgb(qRound(color.x()), qRound(color.y()), qRound(color.z()));
}

}

void TLightMap::reset(const TWorldMapCoordinate& newOrigin, QSize fields, const TLightConditions& newConditions)
{
    origin = newOrigin;
    size = fields;
    conditions = newConditions;
    undergroundColor = getAmbientLevelColor(ELevel::Underground);
    surfaceColor = getAmbientLevelColor(ELevel::Surface);
    cells.assign(std::size_t(size.width() * size.height()),
                 getOwnLevel() == ELevel::Surface ? surfaceColor : undergroundColor);
    if (conditions.cloudFactor != 1)
        moveClouds();
}

TLightMap::ELevel TLightMap::getOwnLevel() const
{
    return origin.z <= GroundFloor ? ELevel::Surface : ELevel::Underground;
}

TLightMap::TColor* TLightMap::getColorAt(const TWorldMapCoordinate& field)
{
    const int column = field.x + field.z - origin.z - origin.x;
    const int row = field.y + field.z - origin.z - origin.y;
    return column >= 0 && column < size.width() && row >= 0 && row < size.height() ? &cell(column, row) : nullptr;
}

const TLightMap::TColor* TLightMap::getColorAt(const TWorldMapCoordinate& field) const
{
    return const_cast<TLightMap*>(this)->getColorAt(field);
}

int TLightMap::getLightnessAt(const TWorldMapCoordinate& field) const
{
    const TColor* const color = getColorAt(field);
    if (!color)
        return 0;
    const auto [darkest, brightest] = std::minmax({color->x(), color->y(), color->z()});
    return qRound((darkest + brightest) / 2);
}

float TLightMap::getInterpolatedLightness(const TWorldMapSubfieldCoordinate& point) const
{
    const TWorldMapCoordinate field = renderer::fieldOf(point);
    const auto inRow = [&](int y) {
        return std::lerp(float(getLightnessAt({field.x, y, field.z})), float(getLightnessAt({field.x + 1, y, field.z})),
                         float(point.x % FieldPixels) / FieldPixels);
    };
    return std::lerp(inRow(field.y), inRow(field.y + 1), float(point.y % FieldPixels) / FieldPixels);
}

QImage TLightMap::toImage() const
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    std::ranges::transform(cells, reinterpret_cast<QRgb*>(image.bits()), toRgb);
    return image;
}

void TLightMap::applyLevelColor(const TWorldMapCoordinate& field, ELevel level, bool openSky)
{
    if (TColor* const color = getColorAt(field))
        *color = level == ELevel::Surface ? surfaceColor * getAttenuation(field, openSky) : undergroundColor;
}

void TLightMap::applySeparator()
{
    for (TColor& color : cells)
        color *= conditions.separatorFactor;
}

void TLightMap::addLightSource(const TWorldMapLightSource& source, const std::vector<bool>& ground)
{
    const int reach = source.light.intensity;
    const TColor color = channelsOf(source.light.color);
    const QPoint pixel = toWorldPixel(source.position) - toWorldPixel(origin);
    const QPointF center = QPointF(pixel) / FieldPixels;
    const QRect around(pixel.x() / FieldPixels - reach, pixel.y() / FieldPixels - reach, 2 * reach + 1, 2 * reach + 1);
    const QRect lit = around & QRect(QPoint(), size);

    for (int row = lit.top(); row <= lit.bottom(); ++row) {
        for (int column = lit.left(); column <= lit.right(); ++column) {
            const auto dx = float(column - center.x());
            const auto dy = float(row - center.y());
            float strength = std::clamp((float(reach) - std::sqrt(dx * dx + dy * dy)) / FadingFields, 0.0f, 1.0f);
            if (!ground[std::size_t(row * size.width() + column)])
                strength *= conditions.separatorFactor;
            cell(column, row) = brighter(cell(column, row), color * strength);
        }
    }
}

void TLightMap::duplicateSecondColumn()
{
    for (int row = 0; size.width() > 1 && row < size.height(); ++row)
        cell(0, row) = cell(1, row);
}

void TLightMap::duplicateSecondRow()
{
    for (int column = 0; size.height() > 1 && column < size.width(); ++column)
        cell(column, 0) = cell(column, 1);
}

TLightMap::TColor TLightMap::getAmbientLevelColor(ELevel level) const
{
    // Darkness is lifted towards a blue of the night, or below the ground towards grey.
    const QColor tint = getOwnLevel() == ELevel::Surface ? QColor(200, 200, 255) : QColor(Qt::white);
    const QColor base = level == ELevel::Surface ? conditions.ambientColor : QColor(Qt::black);
    const int lift = int(conditions.ambientLevel * BrightestMinimum) * (255 - base.red()) / 255;
    const auto lifted = [lift](int channel, int ofTint) { return float(std::min(255, channel + ofTint * lift / 255)); };
    return {lifted(base.red(), tint.red()), lifted(base.green(), tint.green()), lifted(base.blue(), tint.blue())};
}

float TLightMap::getAttenuation(const TWorldMapCoordinate& field, bool openSky) const
{
    if (!openSky || conditions.cloudFactor == 1)
        return conditions.cloudFactor * conditions.cloudFactor;
    // A cave that gets daylight lies one field beside the clouds' area at its edge.
    const int column = std::clamp(field.x - cloudArea.left(), 0, cloudArea.width() - 1);
    const int row = std::clamp(field.y - cloudArea.top(), 0, cloudArea.height() - 1);
    return clouds[std::size_t(row * cloudArea.width() + column)];
}

void TLightMap::moveClouds()
{
    constexpr int SurfaceFloors = GroundFloor + 1;
    constexpr float FullTurn = 2 * 3.14f;

    const TWorldMapCoordinate corner = renderer::fieldAt(toWorldPixel(origin), GroundFloor);
    cloudArea = {QPoint(corner.x, corner.y), size + QSize(SurfaceFloors, SurfaceFloors)};
    clouds.assign(std::size_t(cloudArea.width() * cloudArea.height()), 0);

    const qint64 time = conditions.timestamp % CloudCycle;
    const float seconds = float(time) / 1000;
    const float left = float(corner.x) + seconds / 2 - float(time) / 950;
    const float top = float(corner.y) + 120 * std::sin(seconds / 120) - float(time) / 10'000;
    for (const TCloudWave& wave : CloudWaves) {
        const float phase = FullTurn * float(time % wave.period) / float(wave.period);
        auto sum = clouds.begin();
        for (int row = 0; row < cloudArea.height(); ++row)
            for (int column = 0; column < cloudArea.width(); ++column)
                *sum++ += wave.amplitude * std::sin(wave.xFrequency * (left + float(column)) + phase +
                                                    wave.yFrequency * (top + float(row)));
    }
    for (float& cloud : clouds)
        cloud = std::lerp(conditions.cloudFactor, 1.0f, std::clamp(1.5f * cloud, -1.0f, 0.0f) + 1);
}

}

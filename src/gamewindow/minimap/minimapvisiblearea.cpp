#include "gamewindow/minimap/minimapvisiblearea.h"

#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "minimap/minimaptile.h"
#include "worldmap/protocolareas.h"

#include <cmath>

namespace velmo::minimap {

using worldmap::TWorldMapCoordinate;

namespace {

constexpr int EndOfWorld = 65535;
constexpr float SmallestZoom = -1, LargestZoom = 2;

int scrolled(int start, int by, int length)
{
    return std::max(0, std::min(start + by, EndOfWorld - length));
}

}

void TMinimapVisibleArea::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    connections.disconnectAll();
    sidebarOptions = session ? session->getSidebarOptions() : nullptr;
    if (!sidebarOptions)
        return;
    connections.follow(sidebarOptions, &config::TSidebarOptions::sidebarPanelsOptionsChanged, this,
                       &TMinimapVisibleArea::restoreZoomLevelFromOptions);
    restoreZoomLevelFromOptions();
}

void TMinimapVisibleArea::setCenter(const TWorldMapCoordinate& center)
{
    position = center.translatedBy({-extent.x / 2, -extent.y / 2, 0});
}

void TMinimapVisibleArea::setSizeInPixels(int width, int height)
{
    pixelSize = {width, height};
    updateExtent();
}

void TMinimapVisibleArea::scrollHorizontally(int deltaFields)
{
    position.x = scrolled(position.x, deltaFields, extent.x);
}

void TMinimapVisibleArea::scrollVertically(int deltaFields)
{
    position.y = scrolled(position.y, deltaFields, extent.y);
}

void TMinimapVisibleArea::setLayer(int layer)
{
    position.z = std::clamp(layer, worldmap::HighestFloor, worldmap::DeepestFloor);
}

float TMinimapVisibleArea::getScaleFactor() const
{
    return std::exp2(zoomLevel);
}

bool TMinimapVisibleArea::isTileVisible(const TWorldMapCoordinate& tileId) const
{
    const QRect tile(tileId.x, tileId.y, TMinimapTile::Size, TMinimapTile::Size);
    return tileId.z == position.z && tile.intersects({position.x, position.y, extent.x, extent.y});
}

bool TMinimapVisibleArea::isCoordinateVisible(const TWorldMapCoordinate& field) const
{
    constexpr int Margin = 5;

    const QRect area(position.x - Margin, position.y - Margin, extent.x + 2 * Margin + 1, extent.y + 2 * Margin + 1);
    return field.z == position.z && area.contains(field.x, field.y);
}

QMatrix4x4 TMinimapVisibleArea::getTransformation() const
{
    QMatrix4x4 matrix;
    matrix.translate(QVector3D(-firstPixel()));
    matrix.scale(getScaleFactor(), getScaleFactor());
    return matrix;
}

TWorldMapCoordinate TMinimapVisibleArea::mapPixelToCoordinate(int x, int y) const
{
    const QPointF field = (QPointF(x, y) + firstPixel()) / getScaleFactor();
    return {int(std::floor(field.x())), int(std::floor(field.y())), position.z};
}

QPoint TMinimapVisibleArea::mapCoordinateToPixel(int x, int y) const
{
    // Half a pixel is rounded down: up, it would be the first pixel of the next field.
    const QPointF pixel = QPointF(x + 0.5, y + 0.5) * getScaleFactor() - firstPixel();
    return {int(std::floor(pixel.x())), int(std::floor(pixel.y()))};
}

void TMinimapVisibleArea::restoreZoomLevelFromOptions()
{
    if (!sidebarOptions)
        return;
    zoomLevel = sidebarOptions->sidebarPanelsOptions().minimapZoomLevel;
    updateExtent();
}

void TMinimapVisibleArea::setZoomLevel(float level)
{
    zoomLevel = std::clamp(level, SmallestZoom, LargestZoom);
    updateExtent();
    if (sidebarOptions) {
        auto options = sidebarOptions->sidebarPanelsOptions();
        options.minimapZoomLevel = zoomLevel;
        sidebarOptions->setSidebarPanelsOptions(options);
    }
}

void TMinimapVisibleArea::updateExtent()
{
    const TWorldMapCoordinate center = getCenter();
    const auto fields = [&](int pixels) { return int(std::lround(float(pixels) / getScaleFactor())); };
    extent = {fields(pixelSize.width()), fields(pixelSize.height()), 1};
    setCenter(center);
}

QPointF TMinimapVisibleArea::firstPixel() const
{
    const double scale = getScaleFactor();
    return {std::floor(scale * position.x), std::floor(scale * position.y)};
}

}

#include "gamewindow/minimap/minimaprenderproviders.h"

#include "gamewindow/minimap/minimapvisiblearea.h"
#include "minimap/minimaptilestorage.h"

namespace velmo::minimap {

std::vector<TMinimapRenderProvider::TVisibleTile> TMinimapRenderProvider::getVisibleTiles() const
{
    std::vector<TVisibleTile> visible;
    for (const auto& [id, tile] : tiles->getTiles()) {
        if (area->isTileVisible(id))
            visible.push_back({id, tile->getColorImage()});
    }
    return visible;
}

TMinimapMarkers TMinimapMarkerRenderProvider::getVisibleMarkers() const
{
    return markers->getMarkersInArea(*area);
}

}

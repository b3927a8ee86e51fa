#pragma once

#include "worldmap/worldmapcoordinate.h"

#include <map>
#include <memory>
#include <QDateTime>
#include <QObject>

namespace velmo::protobuf::minimap {
class MinimapMarkerFileContent;
}

namespace velmo::minimap {

/// A note that the player or the server has pinned to a field.
struct TMinimapMarker {
    static constexpr int SymbolCount = 20;

    worldmap::TWorldMapCoordinate coordinate;
    /// A cell of the strip "minimap-markers".
    quint8 symbol = 0;
    QString description;
    /// Only markers of the server have a time, by which they blink while they are new.
    QDateTime lastModified = QDateTime::fromMSecsSinceEpoch(0);
};

/// In the order of their coordinates.
using TMinimapMarkers = std::vector<std::shared_ptr<const TMinimapMarker>>;

protobuf::minimap::MinimapMarkerFileContent toMinimapMarkerFileContent(const TMinimapMarkers& markers);

/// All markers, one for a field. They belong to the installation, not to a character.
class TMinimapMarkerStorage : public QObject {
    Q_OBJECT

public:
    /// Empty for a field without one.
    std::shared_ptr<const TMinimapMarker> getMarker(const worldmap::TWorldMapCoordinate& field) const;
    TMinimapMarkers getAllMarkers() const;
    template <class TArea>
    TMinimapMarkers getMarkersInArea(const TArea& area) const;

    /// Replaces the marker of its field.
    void setMarker(const TMinimapMarker& marker);
    /// Announced once: whoever shows the markers looks at all of them each time.
    void setMarkers(const std::vector<TMinimapMarker>& newMarkers);
    void removeMarker(const worldmap::TWorldMapCoordinate& field);

    bool hasUnsavedChanges() const { return unsavedChanges; }
    void saveMarkers();

public slots:
    /// Saves the markers if they have changed, but never before the file has been read.
    void onDelayedCallback();
    /// Replaces all markers; that is no change to be saved. Only what was set before the first time stays, over what
    /// the file says.
    void setMarkersFromMinimapMarkerFile(const velmo::protobuf::minimap::MinimapMarkerFileContent& FileContent);

signals:
    /// Asks for onDelayedCallback in the next turn of the event loop, so that many changes are saved once.
    void requestDelayedCallback();
    void markersChanged();
    /// Whoever writes them makes the file's content on a thread of his own: there may be thousands.
    void startSavingMinimapMarkerFileContentToDisk(const velmo::minimap::TMinimapMarkers& Markers);

private:
    void announceChange();

    std::map<worldmap::TWorldMapCoordinate, std::shared_ptr<const TMinimapMarker>> markers;
    bool isFileRead = false;
    bool unsavedChanges = false;
};

template <class TArea>
TMinimapMarkers TMinimapMarkerStorage::getMarkersInArea(const TArea& area) const
{
    TMinimapMarkers found;
    for (const auto& [field, marker] : markers) {
        if (area.isCoordinateVisible(field))
            found.push_back(marker);
    }
    return found;
}

}

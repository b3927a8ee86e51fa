#include "minimap/minimapmarkerstorage.h"

#include "velmoprotobuf/minimapmarker.pb.h"

namespace velmo::minimap {

using protobuf::minimap::MinimapMarker;
using protobuf::minimap::MinimapMarkerFileContent;
using worldmap::TWorldMapCoordinate;

namespace {

void writeMarker(const TMinimapMarker& marker, MinimapMarker& entry)
{
    entry.mutable_coordinate()->set_x(quint32(marker.coordinate.x));
    entry.mutable_coordinate()->set_y(quint32(marker.coordinate.y));
    entry.mutable_coordinate()->set_z(quint32(marker.coordinate.z));
    entry.set_symbol(marker.symbol);
    entry.set_description(marker.description.toStdString());
    entry.set_last_modified(marker.lastModified.toMSecsSinceEpoch());
}

TMinimapMarker readMarker(const MinimapMarker& entry)
{
    const auto& field = entry.coordinate();
    return {{qint32(field.x()), qint32(field.y()), qint32(field.z())},
            quint8(entry.symbol()),
            QString::fromStdString(entry.description()),
            QDateTime::fromMSecsSinceEpoch(entry.last_modified())};
}

}

MinimapMarkerFileContent toMinimapMarkerFileContent(const TMinimapMarkers& markers)
{
    MinimapMarkerFileContent content;
    for (const auto& marker : markers)
        writeMarker(*marker, *content.add_marker());
    return content;
}

std::shared_ptr<const TMinimapMarker> TMinimapMarkerStorage::getMarker(const TWorldMapCoordinate& field) const
{
    const auto found = markers.find(field);
    return found == markers.end() ? nullptr : found->second;
}

TMinimapMarkers TMinimapMarkerStorage::getAllMarkers() const
{
    TMinimapMarkers all;
    for (const auto& [field, marker] : markers)
        all.push_back(marker);
    return all;
}

void TMinimapMarkerStorage::setMarker(const TMinimapMarker& marker)
{
    setMarkers({marker});
}

void TMinimapMarkerStorage::setMarkers(const std::vector<TMinimapMarker>& newMarkers)
{
    if (newMarkers.empty())
        return;
    for (const TMinimapMarker& marker : newMarkers)
        markers[marker.coordinate] = std::make_shared<TMinimapMarker>(marker);
    announceChange();
}

void TMinimapMarkerStorage::removeMarker(const TWorldMapCoordinate& field)
{
    markers.erase(field);
    announceChange();
}

void TMinimapMarkerStorage::saveMarkers()
{
    unsavedChanges = false;
    emit startSavingMinimapMarkerFileContentToDisk(getAllMarkers());
}

void TMinimapMarkerStorage::onDelayedCallback()
{
    if (unsavedChanges && isFileRead)
        saveMarkers();
}

void TMinimapMarkerStorage::setMarkersFromMinimapMarkerFile(const MinimapMarkerFileContent& FileContent)
{
    auto newer = std::exchange(markers, {});
    if (std::exchange(isFileRead, true))
        newer.clear();
    for (const MinimapMarker& entry : FileContent.marker()) {
        const auto marker = std::make_shared<TMinimapMarker>(readMarker(entry));
        markers[marker->coordinate] = marker;
    }
    newer.merge(markers);
    markers = std::move(newer);
    if (unsavedChanges)
        emit requestDelayedCallback();
    emit markersChanged();
}

void TMinimapMarkerStorage::announceChange()
{
    unsavedChanges = true;
    emit requestDelayedCallback();
    emit markersChanged();
}

}

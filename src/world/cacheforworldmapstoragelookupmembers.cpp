#include "world/cacheforworldmapstoragelookupmembers.h"

#include "world/worldmapstorage.h"

namespace velmo::worldmap {

TCacheForWorldmapStorageLookupMembers::TCacheForWorldmapStorageLookupMembers(
    std::shared_ptr<const TWorldMapStorage> storage, TQuestion question, std::vector<TWorldMapExtent> dependentOffsets,
    std::vector<TWorldMapExtent> dependentOffsetsFromRim)
    : storage(storage)
    , question(std::move(question))
    , dependentOffsets(std::move(dependentOffsets))
    , dependentOffsetsFromRim(std::move(dependentOffsetsFromRim))
{
    connect(storage.get(), &TWorldMapStorage::storedVolumeHasChanged, this,
            &TCacheForWorldmapStorageLookupMembers::onVolumeChanged);
    connect(storage.get(), &TWorldMapStorage::informationAtWorldMapCoordinateHasChanged, this,
            &TCacheForWorldmapStorageLookupMembers::onFieldChanged);
    onVolumeChanged(storage->getStoredVolume());
}

void TCacheForWorldmapStorageLookupMembers::onVolumeChanged(const TWorldMapCuboid& newVolume)
{
    volume = newVolume;
    answers.assign(volume.fieldCount(), std::nullopt);
    hasAnswers = false;
}

void TCacheForWorldmapStorageLookupMembers::onFieldChanged(const TWorldMapCoordinate& coordinate)
{
    if (!hasAnswers)
        return;
    forget(coordinate);
    for (const TWorldMapExtent& offset : dependentOffsets)
        forget(coordinate.translatedBy(offset));
    if (volume.contains(coordinate.translatedBy({-1, 0, 0})) && volume.contains(coordinate.translatedBy({0, -1, 0})))
        return;
    for (const TWorldMapExtent& offset : dependentOffsetsFromRim)
        forget(coordinate.translatedBy(offset));
}

void TCacheForWorldmapStorageLookupMembers::forget(const TWorldMapCoordinate& coordinate)
{
    if (const auto index = volume.indexOf(coordinate))
        answers[*index].reset();
}

}

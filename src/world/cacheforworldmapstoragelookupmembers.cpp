#include "world/cacheforworldmapstoragelookupmembers.h"

#include "world/worldmapstorage.h"

namespace velmo::worldmap {

using TCache = TCacheForWorldmapStorageLookupMembers;

TCache::TCacheForWorldmapStorageLookupMembers(std::shared_ptr<const TWorldMapStorage> storage, TQuestion question,
                                              std::vector<TWorldMapExtent> dependentOffsets,
                                              std::vector<TWorldMapExtent> dependentOffsetsFromRim)
    : storage(storage)
    , question(std::move(question))
    , dependentOffsets(std::move(dependentOffsets))
    , dependentOffsetsFromRim(std::move(dependentOffsetsFromRim))
{
    connect(storage.get(), &TWorldMapStorage::storedVolumeHasChanged, this, &TCache::onVolumeChanged);
    connect(storage.get(), &TWorldMapStorage::informationAtWorldMapCoordinateHasChanged, this, &TCache::onFieldChanged);
    onVolumeChanged(storage->getStoredVolume());
}

void TCache::onVolumeChanged(const TWorldMapCuboid& newVolume)
{
    volume = newVolume;
    answers.assign(volume.fieldCount(), std::nullopt);
    hasAnswers = false;
}

void TCache::onFieldChanged(const TWorldMapCoordinate& coordinate)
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

void TCache::forget(const TWorldMapCoordinate& coordinate)
{
    if (const auto index = volume.indexOf(coordinate))
        answers[*index].reset();
}

}

#include "world/cacheforworldmapstoragelookupmembers.h"

#include "world/worldmapstorage.h"

namespace velmo::worldmap {

using TCache = TCacheForWorldmapStorageLookupMembers;

TCache::TCacheForWorldmapStorageLookupMembers(std::shared_ptr<const TWorldMapStorage> storage, TQuestion question,
                                              std::vector<TWorldMapExtent> dependentOffsets)
    : storage(storage), question(std::move(question)), dependentOffsets(std::move(dependentOffsets))
{
    connect(storage.get(), &TWorldMapStorage::storedVolumeHasChanged, this, &TCache::onVolumeChanged);
    connect(storage.get(), &TWorldMapStorage::informationAtWorldMapCoordinateHasChanged, this, &TCache::onFieldChanged);
    onVolumeChanged(storage->getStoredVolume());
}

void TCache::onVolumeChanged(const TWorldMapCuboid& newVolume)
{
    volume = newVolume;
    answers.assign(volume.fieldCount(), std::nullopt);
}

void TCache::onFieldChanged(const TWorldMapCoordinate& coordinate)
{
    forget(coordinate);
    for (const TWorldMapExtent& offset : dependentOffsets)
        forget(coordinate.translatedBy(offset));
}

void TCache::forget(const TWorldMapCoordinate& coordinate)
{
    if (const auto index = volume.indexOf(coordinate))
        answers[*index].reset();
}

}

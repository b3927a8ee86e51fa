#include "appearances/appearanceinstancegenericstorage.h"

#include "appearances/appearanceinstance.h"

namespace velmo::appearances {

TAppearanceInstanceGenericStorage::TAppearanceInstanceGenericStorage(
    std::shared_ptr<TAppearanceInstanceFactory> factory)
    : factory(std::move(factory))
{
}

void TAppearanceInstanceGenericStorage::setInstance(std::shared_ptr<TAppearanceInstance> instance)
{
    const quint32 serial = instance->getSerial();
    instances[serial] = std::move(instance);
}

std::shared_ptr<TAppearanceInstance> TAppearanceInstanceGenericStorage::findInstance(quint32 serial) const
{
    const auto found = instances.find(serial);
    return found == instances.end() ? nullptr : found->second;
}

void TAppearanceInstanceGenericStorage::advanceToTimestamp(qint64 now)
{
    timestamp = now;
    if (!animated)
        return;

    bool changed = false;
    for (const auto& [serial, instance] : instances)
        changed |= instance->advanceToTimestamp(now);
    if (changed)
        emit appearancesUpdated();
}

TAppearanceInstanceGenericStoragesManager::TAppearanceInstanceGenericStoragesManager(
    std::shared_ptr<TAppearanceInstanceFactory> factory)
    : factory(std::move(factory))
{
}

void TAppearanceInstanceGenericStoragesManager::registerStorage(
    const std::shared_ptr<TAppearanceInstanceGenericStorage>& storage)
{
    storage->advanceToTimestamp(timestamp);
    storages.push_back(storage);
}

void TAppearanceInstanceGenericStoragesManager::advanceToTimestamp(qint64 now)
{
    timestamp = now;
    std::erase_if(storages, [](const auto& storage) { return storage.expired(); });
    // By index, so that a receiver may make a new item.
    for (std::size_t i = 0; i < storages.size(); ++i)
        if (const auto storage = storages[i].lock())
            storage->advanceToTimestamp(now);
}

}

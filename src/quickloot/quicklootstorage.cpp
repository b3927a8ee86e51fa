#include "quickloot/quicklootstorage.h"

namespace velmo::quickloot {

void TQuickLootStorage::setLootContainers(const TLootContainers& newContainers)
{
    if (newContainers == containers)
        return;
    containers = newContainers;
    emit lootContainersUpdated();
}

void TQuickLootStorage::setUseMainBackpackAsFallback(bool use)
{
    usesFallback = use;
    emit useMainBackpackAsFallbackChanged();
}

}

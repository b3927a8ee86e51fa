#include "container/objectappearanceinstanceinfostorage.h"

#include <utility>

namespace velmo::container {

TObjectKey makeObjectKey(const appearances::TAppearanceType& type, quint8 liquidType)
{
    if (type.liquidcontainer || type.liquidpool)
        return {type.id, TObjectKey::EKind::Liquid, appearances::ELiquidType(liquidType)};
    return {type.id};
}

TObjectAppearanceInstanceInfoStorage::TObjectAppearanceInstanceInfoStorage()
{
    changeTimer.setSingleShot(true);
    connect(&changeTimer, &QTimer::timeout, this, &TObjectAppearanceInstanceInfoStorage::objectInfosChanged);
}

TObjectInfo TObjectAppearanceInstanceInfoStorage::getObjectInfo(const TObjectKey& key) const
{
    const auto found = infos.find(key);
    return found == infos.end() ? TObjectInfo() : found->second;
}

void TObjectAppearanceInstanceInfoStorage::resetInventoryCounts()
{
    for (auto& [key, info] : infos)
        info.inventoryCount = 0;
    std::erase_if(infos, [](const auto& entry) { return entry.second == TObjectInfo(); });
}

template <typename Value>
void TObjectAppearanceInstanceInfoStorage::set(const TObjectKey& key, Value TObjectInfo::*member, const Value& value)
{
    if (std::exchange(infos[key].*member, value) != value)
        changeTimer.start();
}

void TObjectAppearanceInstanceInfoStorage::setInventoryCount(const TObjectKey& key, quint16 count)
{
    set(key, &TObjectInfo::inventoryCount, count);
}

void TObjectAppearanceInstanceInfoStorage::setName(const TObjectKey& key, const QString& name)
{
    set(key, &TObjectInfo::name, name);
}

void TObjectAppearanceInstanceInfoStorage::setWeight(const TObjectKey& key, qint32 weight)
{
    set(key, &TObjectInfo::weight, weight);
}

}

#include "appearances/appearanceinstancetracker.h"

#include "sprites/appearancetypespritesheetmapping.h"

#include <QDebug>

namespace velmo::appearances {

TAppearanceInstanceTracker::TAppearanceInstanceTracker(
    std::shared_ptr<const sprites::TAppearanceTypeSpritesheetMapping> mapping)
    : mapping(std::move(mapping))
{
    sprites::registerSpritesheetMetaTypes();
}

void TAppearanceInstanceTracker::increaseInstanceCount(const TAppearanceTypeKey& type)
{
    {
        const std::lock_guard lock(instanceCountsMutex);
        if (++instanceCounts[type] > 1)
            return;
    }
    for (const auto& sheet : mapping->getSpritesheetIDsOfAppearanceType(type.id, type.category))
        emit loadSpritesheetWithID(sheet);
}

void TAppearanceInstanceTracker::requestSpritesheetsForTypes(const std::set<TAppearanceTypeKey>& types)
{
    std::set<sprites::TSpritesheetID> sheets;
    for (const auto& type : types) {
        const auto& ids = mapping->getSpritesheetIDsOfAppearanceType(type.id, type.category);
        sheets.insert(ids.begin(), ids.end());
    }
    for (const auto& sheet : sheets)
        emit loadSpritesheetWithID(sheet);
}

void TAppearanceInstanceTracker::decreaseInstanceCount(const TAppearanceTypeKey& type)
{
    const std::lock_guard lock(instanceCountsMutex);
    int& count = instanceCounts[type];
    if (count > 0)
        --count;
    else
        qWarning() << "Tried to decrease instance count of " << int(type.category) << type.id << " below zero.";
}

int TAppearanceInstanceTracker::getInstanceCount(const TAppearanceTypeKey& type) const
{
    const std::lock_guard lock(instanceCountsMutex);
    const auto found = instanceCounts.find(type);
    return found == instanceCounts.end() ? 0 : found->second;
}

}

#include "world/worldmapstorage.h"

#include "creatures/creature.h"
#include "creatures/creaturemovementspeedcalculator.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "minimap/minimapdataofonefield.h"
#include "shared/time/clockservice.h"
#include "worldmap/protocolareas.h"

namespace velmo::worldmap {

using minimap::TMinimapDataOfOneField;

namespace {

TMinimapDataOfOneField minimapDataOf(const TWorldMapField& field)
{
    return {.color = field.getMinimapColor(),
            .waypointCost =
                quint8(std::min<quint16>(field.getGroundWaypoints(), TMinimapDataOfOneField::HighestWaypointCost)),
            .obstacle = field.getWalkability() != EWalkability::Free || field.isAvoided(),
            .impassable = field.hasUnpassableObject()};
}

}

TWorldMapStorage::TWorldMapStorage(std::shared_ptr<const creatures::TCreatureMovementSpeedCalculator> speedCalculator,
                                   std::shared_ptr<shared::IClockService> clock)
    : speedCalculator(std::move(speedCalculator)), clock(std::move(clock))
{
}

// The box

void TWorldMapStorage::setStoredVolume(const TWorldMapCuboid& wanted)
{
    const TWorldMapCuboid next(wanted.highestTopLeftCoordinate.translatedBy({-margins.left(), -margins.top(), 0}),
                               {wanted.extent.x + margins.left() + margins.right(),
                                wanted.extent.y + margins.top() + margins.bottom(), wanted.extent.z});
    if (next == volume)
        return;

    volume = next;
    std::vector<TFieldPointer> leftBehind;
    for (auto& field : std::exchange(fields, std::vector<TFieldPointer>(volume.fieldCount()))) {
        if (!field)
            continue;
        if (const auto index = volume.indexOf(field->getCoordinate()))
            fields[*index] = std::move(field);
        else
            leftBehind.push_back(std::move(field));
    }
    emit storedVolumeHasChanged(volume);

    for (auto& field : leftBehind) {
        const TWorldMapCoordinate coordinate = field->getCoordinate();
        std::exchange(field, nullptr)->disconnect(this);
        emit informationAtWorldMapCoordinateHasChanged(coordinate);
    }
}

void TWorldMapStorage::setHorizontalMargins(int left, int right)
{
    margins.setLeft(left);
    margins.setRight(right);
}

void TWorldMapStorage::setVerticalMargins(int top, int bottom)
{
    margins.setTop(top);
    margins.setBottom(bottom);
}

// The fields

TWorldMapStorage::TFieldPointer TWorldMapStorage::getField(const TWorldMapCoordinate& coordinate) const
{
    const auto index = volume.indexOf(coordinate);
    return index ? fields[*index] : nullptr;
}

TWorldMapStorage::TFieldPointer TWorldMapStorage::getOrCreateField(const TWorldMapCoordinate& coordinate)
{
    if (isInsideStoredVolume(coordinate) && !hasField(coordinate))
        setField(coordinate, std::make_shared<TWorldMapField>(coordinate));
    return getField(coordinate);
}

void TWorldMapStorage::setField(const TWorldMapCoordinate& coordinate, TFieldPointer field)
{
    const auto index = volume.indexOf(coordinate);
    if (!index)
        return;
    if (fields[*index])
        fields[*index]->disconnect(this);
    if (field)
        connect(field.get(), &TWorldMapField::appearanceInstancesChanged, this,
                &TWorldMapStorage::onFieldAppearanceInstancesChanged);
    fields[*index] = std::move(field);
    emit informationAtWorldMapCoordinateHasChanged(coordinate);
}

void TWorldMapStorage::onFieldAppearanceInstancesChanged(const TWorldMapField* field)
{
    emit informationAtWorldMapCoordinateHasChanged(field->getCoordinate());
}

std::vector<std::pair<TWorldMapCoordinate, TWorldMapStorage::TFieldPointer>>
TWorldMapStorage::getFieldsInside(const TWorldMapCuboid& cuboid) const
{
    std::vector<std::pair<TWorldMapCoordinate, TFieldPointer>> inside;
    forEachFieldInside(cuboid, [&](const TFieldPointer& field) { inside.emplace_back(field->getCoordinate(), field); });
    return inside;
}

TWorldMapField::TInstance TWorldMapStorage::getAppearanceInstance(const TWorldMapCoordinate& coordinate,
                                                                  quint8 stackPosition) const
{
    const TWorldMapField* field = findField(coordinate);
    return field ? field->getAppearanceInstance(stackPosition) : nullptr;
}

void TWorldMapStorage::advanceAnimations(qint64 now)
{
    for (const auto& field : fields) {
        if (field)
            field->advanceAnimations(now);
    }
}

// The creatures

std::vector<std::shared_ptr<creatures::TCreature>>
TWorldMapStorage::getCreaturesInside(const TWorldMapCuboid& cuboid) const
{
    std::vector<std::shared_ptr<creatures::TCreature>> inside;
    forEachFieldInside(cuboid, [&](const TFieldPointer& field) {
        if (!field->hasCreature())
            return;
        for (const auto& instance : field->getAppearanceInstances()) {
            if (auto creature = appearances::creatureOf(*instance))
                inside.push_back(std::move(creature));
        }
    });
    return inside;
}

TWorldMapField::TPlaceholder TWorldMapStorage::getCreatureInstance(const TWorldMapCoordinate& coordinate,
                                                                   quint8 stackPosition) const
{
    const auto placeholder = std::dynamic_pointer_cast<TWorldMapField::TPlaceholder::element_type>(
        getAppearanceInstance(coordinate, stackPosition));
    if (!placeholder)
        throw std::runtime_error("no creature found at coordinate/position");
    return placeholder;
}

void TWorldMapStorage::placeCreature(const TWorldMapField::TPlaceholder& placeholder,
                                     const TWorldMapCoordinate& coordinate)
{
    const TFieldPointer field = getField(coordinate);
    if (!field)
        throw std::runtime_error("target field not existing");
    const auto creature = placeholder->getCreature();
    if (!creature)
        throw std::runtime_error("pCreatureInstance is not linked to a creature");
    field->insertAppearanceInstanceByStackOrder(placeholder);
    creature->setPosition(coordinate);
}

void TWorldMapStorage::moveCreature(const TWorldMapCoordinate& from, quint8 stackPosition,
                                    const TWorldMapCoordinate& to)
{
    const auto placeholder = getCreatureInstance(from, stackPosition);
    const quint8 fromElevation = getElevation(from);
    const quint8 toElevation = getElevation(to);
    getField(from)->removeCreatureInstance(stackPosition);
    placeCreature(placeholder, to);

    const auto creature = placeholder->getCreature();
    creature->setLookDirection(facingAfter(directionBetween(from, to), creature->getLookDirection()));
    startCreatureMovement(*creature, from, to, fromElevation, toElevation);
}

void TWorldMapStorage::startCreatureMovement(creatures::TCreature& creature, const TWorldMapCoordinate& from,
                                             const TWorldMapCoordinate& to, quint8 fromElevation, quint8 toElevation)
{
    const ECreatureMoveDirection direction = directionBetween(from, to);
    if (!isStep(direction)) {
        creature.resetMovement();
        return;
    }
    const qint64 duration = speedCalculator->calculateStepDuration(creature, from.extentTo(to), getGroundWaypoints(to));
    const qint64 now = clock->nowMilliseconds();
    creature.startMovement(now, now + duration, from, direction, fromElevation, toElevation);
}

// What the fields tell

quint8 TWorldMapStorage::getElevation(const TWorldMapCoordinate& coordinate) const
{
    const TWorldMapField* field = findField(coordinate);
    return field ? field->getElevation() : 0;
}

quint16 TWorldMapStorage::getGroundWaypoints(const TWorldMapCoordinate& coordinate) const
{
    const TWorldMapField* field = findField(coordinate);
    return field ? field->getGroundWaypoints() : TWorldMapField::NoGroundWaypoints;
}

EWalkability TWorldMapStorage::getWalkability(const TWorldMapCoordinate& coordinate) const
{
    const TWorldMapField* field = findField(coordinate);
    return field ? field->getWalkability() : EWalkability::Blocked;
}

bool TWorldMapStorage::hasUnpassableObject(const TWorldMapCoordinate& coordinate) const
{
    const TWorldMapField* field = findField(coordinate);
    return !field || field->hasUnpassableObject();
}

bool TWorldMapStorage::hasGround(const TWorldMapCoordinate& coordinate) const
{
    const TWorldMapField* field = findField(coordinate);
    return field && field->hasGround();
}

bool TWorldMapStorage::hasTranslucentObject(const TWorldMapCoordinate& coordinate) const
{
    const TWorldMapField* field = findField(coordinate);
    return field && field->hasTranslucentObject();
}

bool TWorldMapStorage::isUnderOpenSky(const TWorldMapCoordinate& coordinate) const
{
    if (coordinate.z > GroundFloor)
        return false;
    // What is seen of a wall faces south and east, and has the light of that side.
    const TWorldMapField* field = findField(coordinate);
    const int shift = field && field->blocksView() ? 1 : 0;
    return firstCoveringFloor(coordinate.x + shift, coordinate.y + shift) >= coordinate.z;
}

/// From the sky down, where floor 0 counts only above another cover; the ground floor when nothing covers it. At the
/// rim of the volume the nearest known field answers.
int TWorldMapStorage::firstCoveringFloor(int x, int y) const
{
    const auto covers = [&](int floor) {
        const int shear = floor - volume.highestTopLeftCoordinate.z;
        const TWorldMapCoordinate& first = volume.highestTopLeftCoordinate;
        const TWorldMapCoordinate& end = volume.lowestBottomRightCoordinate;
        const TWorldMapField* field = findField({std::max(first.x, std::min(x + shear, end.x - 1)) - shear,
                                                 std::max(first.y, std::min(y + shear, end.y - 1)) - shear, floor});
        return field && field->hidesFloorsBelow();
    };
    for (int floor = 1; floor < GroundFloor; ++floor) {
        if (covers(floor))
            return covers(0) ? 0 : floor;
    }
    return GroundFloor;
}

// For the minimap

TMinimapDataOfOneField TWorldMapStorage::getMinimapDataOfField(const TWorldMapCoordinate& coordinate) const
{
    const TWorldMapField* field = findField(coordinate);
    return field ? minimapDataOf(*field) : TMinimapDataOfOneField();
}

std::map<TWorldMapCoordinate, TMinimapDataOfOneField> TWorldMapStorage::getMinimapDataOfFloor(int floor) const
{
    std::map<TWorldMapCoordinate, TMinimapDataOfOneField> data;
    forEachFieldInside(volume.getLayerCuboid(floor), [&](const TFieldPointer& field) {
        data.emplace_hint(data.end(), field->getCoordinate(), minimapDataOf(*field));
    });
    return data;
}

std::shared_ptr<minimap::TWaypointCostMap> TWorldMapStorage::createWaypointCostMap(const TWorldMapCoordinate& from,
                                                                                   const TWorldMapCoordinate& to) const
{
    const auto costs = std::make_shared<minimap::TWaypointCostMap>();
    forEachFieldInside(volume.getLayerCuboid(from.z), [&](const TFieldPointer& field) {
        const TWorldMapCoordinate& coordinate = field->getCoordinate();
        const auto cost = quint8(field->getGroundWaypoints());
        if (cost != 0 && !field->isBlocked() && (!field->isAvoided() || coordinate == from || coordinate == to))
            costs->setWaypointCostInTiles(coordinate, cost);
    });
    return costs;
}

}

#include "world/worldmapfield.h"

#include "appearances/objectappearanceinstance.h"
#include "creatures/creature.h"
#include "creatures/creatureplaceholderappearanceinstance.h"

#include <ranges>

namespace velmo::worldmap {

using namespace appearances;

namespace {

/// In the order of the stack.
enum class EStackPriority { Ground, Border, Bottom, Top, Creature, Loose };

EStackPriority priorityOf(const TWorldMapField::TInstance& instance)
{
    const TAppearanceType& type = instance->getAppearanceType();
    if (type.bank)
        return EStackPriority::Ground;
    if (type.clip)
        return EStackPriority::Border;
    if (type.bottom)
        return EStackPriority::Bottom;
    if (type.top)
        return EStackPriority::Top;
    return instance->isCreatureAppearance() ? EStackPriority::Creature : EStackPriority::Loose;
}

bool isCreatureOrLoose(const TWorldMapField::TInstance& instance)
{
    return priorityOf(instance) >= EStackPriority::Creature;
}

}

TWorldMapField::~TWorldMapField()
{
    releaseCreatures();
}

// The stack

TWorldMapField::TInstance TWorldMapField::getAppearanceInstance(quint8 stackPosition) const
{
    return stackPosition < stack.size() ? stack[stackPosition] : nullptr;
}

quint8 TWorldMapField::getStackPosition(const TInstance& instance) const
{
    const auto found = std::ranges::find(stack, instance);
    return found == stack.end() ? NoStackPosition : quint8(found - stack.begin());
}

std::vector<std::shared_ptr<creatures::TCreature>> TWorldMapField::getCreatures() const
{
    std::vector<std::shared_ptr<creatures::TCreature>> found;
    for (const auto& instance : stack) {
        if (auto creature = creatureOf(*instance))
            found.push_back(std::move(creature));
    }
    return found;
}

// Changes

void TWorldMapField::setAppearanceInstances(TInstances instances)
{
    releaseCreatures();
    stack.clear();
    stack.reserve(instances.size());
    for (auto& instance : instances)
        putIntoStack(std::move(instance), Capacity);
    onStackChanged();
}

TWorldMapField::TInstance TWorldMapField::insertAppearanceInstance(TInstance instance, quint8 stackPosition)
{
    TInstance pushedOut = putIntoStack(std::move(instance), stackPosition);
    onStackChanged();
    return pushedOut;
}

TWorldMapField::TInstance TWorldMapField::insertAppearanceInstanceByStackOrder(TInstance instance)
{
    const EStackPriority priority = priorityOf(instance);
    const auto next = std::ranges::find_if(stack, [priority](const TInstance& other) {
        return priorityOf(other) > priority || priorityOf(other) == EStackPriority::Loose;
    });
    const auto stackPosition = quint8(next - stack.begin());
    if (stackPosition >= Capacity)
        return putIntoStack(std::move(instance), stackPosition);
    return insertAppearanceInstance(std::move(instance), stackPosition);
}

TWorldMapField::TInstance TWorldMapField::replaceAppearanceInstance(TInstance instance, quint8 stackPosition)
{
    TInstance removed = takeFromStack(stackPosition);
    insertAppearanceInstance(std::move(instance), stackPosition);
    return removed;
}

TWorldMapField::TInstance TWorldMapField::removeAppearanceInstance(quint8 stackPosition)
{
    TInstance removed = takeFromStack(stackPosition);
    onStackChanged();
    return removed;
}

TWorldMapField::TPlaceholder TWorldMapField::removeCreatureInstance(quint8 stackPosition)
{
    if (stackPosition >= stack.size() || !stack[stackPosition]->isCreatureAppearance())
        return nullptr;
    return std::static_pointer_cast<TPlaceholder::element_type>(removeAppearanceInstance(stackPosition));
}

/// A creature that is pushed out stays placed: for the server it stands on the field all the same. The field forgets
/// it, though, and won't take this back.
TWorldMapField::TInstance TWorldMapField::putIntoStack(TInstance instance, std::size_t stackPosition)
{
    if (auto* placeholder = asCreaturePlaceholder(*instance))
        placeholder->enterField(*this);
    stack.insert(stack.begin() + std::ptrdiff_t(std::min(stackPosition, stack.size())), std::move(instance));
    if (stack.size() <= Capacity)
        return nullptr;
    TInstance pushedOut = std::move(stack.back());
    stack.pop_back();
    return pushedOut;
}

TWorldMapField::TInstance TWorldMapField::takeFromStack(std::size_t stackPosition)
{
    if (stackPosition >= stack.size())
        return nullptr;
    TInstance removed = std::move(stack[stackPosition]);
    stack.erase(stack.begin() + std::ptrdiff_t(stackPosition));
    if (auto* placeholder = asCreaturePlaceholder(*removed))
        placeholder->leaveField(*this);
    return removed;
}

void TWorldMapField::releaseCreatures()
{
    for (const auto& instance : stack) {
        if (auto* placeholder = asCreaturePlaceholder(*instance))
            placeholder->leaveField(*this);
    }
}

// What follows from the stack

void TWorldMapField::onStackChanged()
{
    updateDrawOrder();
    updateElevationsAndHooks();
    updateTraits();
    emit appearanceInstancesChanged(this);
}

void TWorldMapField::updateDrawOrder()
{
    drawOrder = stack;
    const auto aboveWalls = std::ranges::find_if(
        drawOrder, [](const TInstance& instance) { return priorityOf(instance) > EStackPriority::Bottom; });
    std::reverse(aboveWalls, drawOrder.end());
}

void TWorldMapField::updateElevationsAndHooks()
{
    elevation = 0;
    EHookDirection hook = EHookDirection::None;
    for (const auto& instance : drawOrder) {
        const TAppearanceType& type = instance->getAppearanceType();
        if (!type.top)
            instance->setElevation(elevation);
        elevation = quint8(std::min<int>(elevation + type.elevation, HighestElevation));

        if (type.hookDirection != EHookDirection::None)
            hook = type.hookDirection;
        if (auto* hanging = type.hang ? dynamic_cast<THangableObjectAppearanceInstance*>(instance.get()) : nullptr)
            hanging->setHookDirection(hook);
    }
}

void TWorldMapField::updateTraits()
{
    traits = {};
    for (const auto& instance : stack) {
        const TAppearanceType& type = instance->getAppearanceType();
        if (type.bank && !traits.ground)
            traits.waypoints = type.waypoints;
        traits.ground |= type.bank;
        traits.bottom |= type.bottom;
        traits.lookableGroundOrBottom |= (type.bank || type.bottom) && !type.ignoreLook;
        traits.unsight |= type.unsight;
        traits.wall |= type.bottom && type.unmove && type.unpass;
        traits.covers |= type.bank || (type.bottom && type.unsight);
        traits.dontHide |= type.dontHide;
        traits.translucent |= type.translucent;
        traits.unpass |= type.unpass;
        traits.avoid |= type.avoid;
        traits.lying |= type.lyingObject;
        traits.creature |= instance->isCreatureAppearance();
        traits.animated |= traits.creature || type.getFrameGroupSpritesInfo(EFrameGroup::ObjectInitial)->isAnimated;
    }
}

void TWorldMapField::advanceInstances(qint64 now)
{
    for (const auto& instance : stack)
        instance->advanceToTimestamp(now);
}

// What the player means

TStackedObject TWorldMapField::getTopMoveObject() const
{
    TInstance chosen;
    for (const auto& instance : drawOrder | std::views::reverse) {
        const EStackPriority priority = priorityOf(instance);
        if (priority == EStackPriority::Creature && !chosen)
            chosen = instance;
        if (priority == EStackPriority::Top || priority == EStackPriority::Creature)
            continue;
        if (priority == EStackPriority::Loose && !instance->getAppearanceType().unmove)
            chosen = instance;
        break;
    }
    return chosen ? objectAt(getStackPosition(chosen)) : TStackedObject();
}

TStackedObject TWorldMapField::getTopUseObject() const
{
    std::size_t position = 0;
    for (; position + 1 < stack.size(); ++position) {
        if (stack[position]->getAppearanceType().forceuse)
            return objectAt(position);
        if (priorityOf(stack[position]) == EStackPriority::Loose)
            break;
    }
    while (position > 0 && (stack[position]->isCreatureAppearance() || stack[position]->getAppearanceType().liquidpool))
        --position;
    return objectAt(position);
}

TStackedObject TWorldMapField::getTopMultiUseObject() const
{
    if (stack.empty())
        return {};
    std::size_t position = 0;
    while (position + 1 < stack.size() && !stack[position]->getAppearanceType().forceuse &&
           !isCreatureOrLoose(stack[position]))
        ++position;
    if (position > 0 && stack[position]->getAppearanceType().liquidpool)
        --position;
    return objectAt(position);
}

TStackedObject TWorldMapField::getTopLookObject() const
{
    if (stack.empty())
        return {};
    std::size_t chosen = 0;
    for (std::size_t position = 0; position < stack.size(); ++position) {
        if (stack[position]->getAppearanceType().ignoreLook)
            continue;
        chosen = position;
        if (isCreatureOrLoose(stack[position]))
            break;
    }
    return objectAt(chosen);
}

TStackedObject TWorldMapField::getTopCorpseContainer() const
{
    for (const auto& instance : drawOrder | std::views::reverse) {
        if (instance->getAppearanceType().corpse && instance->getAppearanceType().container)
            return objectAt(getStackPosition(instance));
    }
    return {};
}

TWorldMapField::TPlaceholder TWorldMapField::getTopCreatureInstance() const
{
    for (const auto& instance : drawOrder | std::views::reverse) {
        if (instance->isCreatureAppearance())
            return std::static_pointer_cast<TPlaceholder::element_type>(instance);
    }
    return nullptr;
}

QColor TWorldMapField::getMinimapColor() const
{
    for (const auto& instance : stack | std::views::reverse) {
        if (const QColor& color = instance->getAppearanceType().automapColor; color.isValid())
            return color;
    }
    return {};
}

// Walking

EWalkability TWorldMapField::getWalkability() const
{
    for (const auto& instance : stack) {
        if (const auto creature = creatureOf(*instance); creature && creature->isUnpassable())
            return creature->isPlayer() ? EWalkability::Restricted : EWalkability::Blocked;
        if (instance->getAppearanceType().unpass)
            return EWalkability::Blocked;
        if (instance->getAppearanceType().noMovementAnimation)
            return EWalkability::Restricted;
    }
    return hasGround() ? EWalkability::Free : EWalkability::Restricted;
}

bool TWorldMapField::isBlocked() const
{
    return hasUnpassableObject() || std::ranges::any_of(stack, [](const TInstance& instance) {
               const auto creature = creatureOf(*instance);
               return creature && !creature->isPlayerCreature() && creature->isUnpassable();
           });
}

}

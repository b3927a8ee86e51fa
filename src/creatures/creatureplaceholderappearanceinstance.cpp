#include "creatures/creatureplaceholderappearanceinstance.h"

#include "appearances/outfitappearanceinstance.h"
#include "creatures/creature.h"

namespace velmo::appearances {

using creatures::TCreature;
using namespace worldmap;

namespace {

/// In milliseconds.
constexpr qint64 WalkingGraceTime = 75;
constexpr quint16 PlaceholderTypeId = 99;

enum ELayer : quint8 { MarkLayer, MountLayer, OutfitLayer };

const TAppearanceType& placeholderType()
{
    static const TAppearanceType type = [] {
        TAppearanceType outfit;
        outfit.id = PlaceholderTypeId;
        outfit.category = EAppearanceCategory::Outfits;
        outfit.setFrameGroup(EFrameGroup::ObjectInitial, std::make_shared<TAppearanceTypeSpritesInfo>());
        outfit.completeFrameGroups();
        return outfit;
    }();
    return type;
}

}

TCreaturePlaceholderAppearanceInstance::TCreaturePlaceholderAppearanceInstance(std::weak_ptr<TCreature> creature)
    : TWorldMapAppearanceInstance(placeholderType(), 0), creature(std::move(creature))
{
}

quint8 TCreaturePlaceholderAppearanceInstance::getCurrentElevation() const
{
    const auto shown = getCreature();
    const bool isDrawnElsewhere = shown && shown->getMovementTween().getFieldOffset() != TWorldMapExtent();
    return isDrawnElsewhere ? quint8(shown->getMovementTween().getElevation()) : getElevation();
}

TWorldMapSubfieldExtent TCreaturePlaceholderAppearanceInstance::getCreatureDisplacement() const
{
    const auto shown = getCreature();
    if (!shown)
        return {};
    const bool rides = shown->isMounted() && shown->getMountInstance();
    const auto& body = rides ? shown->getMountInstance() : shown->getOutfitInstance();
    TWorldMapSubfieldExtent displacement = body ? body->getDisplacement() : TWorldMapSubfieldExtent();
    displacement.z = getCurrentElevation();
    return displacement;
}

void TCreaturePlaceholderAppearanceInstance::enterField(const TWorldMapField& entered)
{
    field = &entered;
    if (const auto shown = getCreature())
        shown->setPlaced();
}

void TCreaturePlaceholderAppearanceInstance::leaveField(const TWorldMapField& left)
{
    if (field != &left)
        return;
    field = nullptr;
    if (const auto shown = getCreature())
        shown->clearPlaced();
}

bool TCreaturePlaceholderAppearanceInstance::advanceToTimestamp(qint64 now)
{
    if (const auto shown = getCreature()) {
        shown->advanceToTimestamp(now);
        lastAdvanceTime = now;
        if (shown->isMoving()) {
            lastMovingTime = now;
            movementInterrupted = false;
        }
    }
    return true;
}

TWorldMapSubfieldExtent TCreaturePlaceholderAppearanceInstance::getSubfieldOffset() const
{
    const auto shown = getCreature();
    return shown ? shown->getMovementSubfieldOffset() : TWorldMapSubfieldExtent();
}

void TCreaturePlaceholderAppearanceInstance::appendDrawEntries(
    const TWorldMapCoordinate& coordinate, std::vector<TAppearanceInstanceSpriteDrawCommandInfo>& entries) const
{
    const auto shown = getCreature();
    if (!shown)
        return;

    // Between fields it is drawn with the one that comes last in the order of drawing.
    TWorldMapCoordinate drawnField = coordinate.translatedBy(shown->getMovementTween().getFieldOffset());
    TWorldMapSubfieldExtent offset = shown->getMovementSubfieldOffset();
    if (offset.x > 0) {
        offset.x -= SubfieldsPerField;
        ++drawnField.x;
    }
    if (offset.y > 0) {
        offset.y -= SubfieldsPerField;
        ++drawnField.y;
    }

    const TWorldMapSubfieldExtent displacement = getCreatureDisplacement();
    const auto append = [&](TSpriteInfoPointer picture, ELayer layer) {
        entries.push_back({&getAppearanceType(), std::move(picture), drawnField, displacement, offset, layer, true});
    };
    if (shown->hasVisibleMarks())
        append(markPicture(*shown), MarkLayer);

    const bool moving = looksMoving(*shown);
    if (const auto& mount = shown->getMountInstance(); mount && shown->isMounted())
        append(moving ? mount->getMovingSpriteInfo() : mount->getIdleSpriteInfo(), MountLayer);
    if (const auto& outfit = shown->getOutfitInstance())
        append(moving ? outfit->getMovingSpriteInfo() : outfit->getIdleSpriteInfo(), OutfitLayer);
}

bool TCreaturePlaceholderAppearanceInstance::looksMoving(const TCreature& shown) const
{
    if (!shown.isPlayerCreature())
        return shown.isMoving();
    const bool isBetweenSteps = walkIntentActive && lastAdvanceTime <= lastMovingTime + WalkingGraceTime;
    return (shown.isMoving() || isBetweenSteps) && !movementInterrupted;
}

TSpriteInfoPointer TCreaturePlaceholderAppearanceInstance::markPicture(const TCreature& shown) const
{
    auto colors = shown.getDrawnMarkColors();
    if (!lastMarkPicture || lastMarkPicture->getMarkColors() != colors)
        lastMarkPicture = std::make_shared<TCreatureMarkAppearanceInstanceSpriteInfo>(std::move(colors));
    return lastMarkPicture;
}

}

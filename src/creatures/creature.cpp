#include "creatures/creature.h"

#include "animation/displaydurations.h"
#include "appearances/outfitappearanceinstance.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "shared/text/texts.h"

namespace velmo::creatures {

using namespace worldmap;

namespace {
/// After standing for so many milliseconds, a creature begins its walking cycle anew.
constexpr qint64 LongestPauseInWalk = 1000;
constexpr quint8 GuildFlagsAtWar[] = {1, 2, 3, 5};
}

std::shared_ptr<TCreature> TCreature::createCreature(quint32 id)
{
    const std::shared_ptr<TCreature> creature(new TCreature(id));
    creature->placeholder = std::make_shared<appearances::TCreaturePlaceholderAppearanceInstance>(creature);
    return creature;
}

TCreature::TCreature(quint32 id) : id(id)
{
    renewVisibilityOrder();
}

void TCreature::setName(const QString& newName)
{
    name = newName;
    capitalizedName = shared::capitalizeWords(newName);
}

void TCreature::renewVisibilityOrder()
{
    static quint32 lastOrder = 0;
    visibilityOrder = ++lastOrder;
}

// Signs

void TCreature::setPlayerKillerMark(quint8 mark)
{
    if (std::exchange(playerKillerMark, mark) != mark)
        emit playerKillerMarkChanged();
}

void TCreature::setGuildFlag(quint8 flag)
{
    if (std::exchange(guildFlag, flag) != flag)
        emit playerGuildFlagChanged();
}

bool TCreature::isInGuildWar() const
{
    return std::ranges::count(GuildFlagsAtWar, guildFlag) > 0;
}

void TCreature::setPartyFlag(EPartyFlag flag)
{
    if (std::exchange(partyFlag, flag) != flag)
        emit playerPartyFlagChanged();
}

bool TCreature::isPartyLeaderOrHost() const
{
    using enum EPartyFlag;
    return partyFlag == Host || partyFlag == Leader || partyFlag == SharingLeader || partyFlag == IdleSharingLeader ||
           partyFlag == BlockedSharingLeader;
}

void TCreature::setInspectionState(quint8 state)
{
    if (std::exchange(inspectionState, state) != state)
        emit inspectionStateChanged();
}

// Position and steps

void TCreature::setPosition(const TWorldMapCoordinate& field)
{
    if (field.z != position.z)
        stopStep();
    position = field;
    emit positionWasUpdated(position);
}

void TCreature::startMovement(qint64 startTime, qint64 endTime, const TWorldMapCoordinate& origin,
                              ECreatureMoveDirection direction, quint32 originElevation, quint32 targetElevation)
{
    movementDirection = lookDirection = facingAfter(direction, movementDirection);

    const bool isToldByServer = origin != position;
    const bool confirmsForeseenStep = isToldByServer && !movement.isPositionAlreadyMoved() &&
                                      origin == movement.getOrigin() &&
                                      origin.translatedBy(extentFromDirection(direction)) == movement.getDestination();
    bool beginsWalk = false;
    if (confirmsForeseenStep) {
        movement.setPositionAlreadyMoved(true);
    } else if (isToldByServer || movement.isConfirmedStepFinished()) {
        beginsWalk = movement.getEndTime() + LongestPauseInWalk < startTime;
        movement.startStep(startTime, endTime, origin, direction, originElevation, targetElevation, isToldByServer);
    }
    applyLook(beginsWalk);

    if (outfit)
        outfit->setMovementTiming(endTime - startTime, startTime);
    if (mount)
        mount->setMovementTiming(endTime - startTime, startTime);
}

void TCreature::resetMovement()
{
    stopStep();
    emit positionWasUpdated(position);
}

void TCreature::stopStep()
{
    movement = {};
    placeholder->setMovementInterrupted(true);
    applyLook(true);
}

TWorldMapSubfieldCoordinate TCreature::getDrawnSubfieldPosition() const
{
    const TWorldMapCoordinate field = position.translatedBy(movement.getFieldOffset());
    const TWorldMapSubfieldExtent offset = movement.getSubfieldOffset();
    return {field.x * SubfieldsPerField + offset.x, field.y * SubfieldsPerField + offset.y, field.z};
}

TWorldMapSubfieldCoordinate TCreature::getDisplacedSubfieldPosition() const
{
    const TWorldMapSubfieldCoordinate drawn = getDrawnSubfieldPosition();
    const TWorldMapSubfieldExtent displacement = placeholder->getCreatureDisplacement();
    return {drawn.x - displacement.x - displacement.z, drawn.y - displacement.y - displacement.z, drawn.z};
}

bool TCreature::advanceToTimestamp(qint64 now)
{
    movement.update(now);
    if (outfit)
        outfit->advanceToTimestamp(now);
    if (mount)
        mount->advanceToTimestamp(now);
    marks.isTemporaryActive = now < marks.temporaryExpiry;
    return marks.isTemporaryActive;
}

// The look

void TCreature::setOutfitInstance(TOutfitPointer instance)
{
    if (instance == outfit)
        return;
    outfit = std::move(instance);
    applyLook(true);
}

appearances::TSpriteInfoPointer TCreature::getOutfitPortrait() const
{
    return outfit ? outfit->getPortraitSpriteInfo() : nullptr;
}

void TCreature::setMountInstance(TOutfitPointer instance)
{
    if (instance == mount)
        return;
    mount = std::move(instance);
    applyLook(true);
}

void TCreature::setMounted(bool isMounted)
{
    mounted = isMounted;
    applyLook(false);
}

void TCreature::setLookDirection(ECreatureLookDirection direction)
{
    lookDirection = direction;
    applyLook(false);
}

void TCreature::setMovementDirection(ECreatureLookDirection direction)
{
    movementDirection = direction;
    applyLook(false);
}

void TCreature::applyLook(bool force)
{
    if (outfit)
        outfit->setLook(lookDirection, movementDirection, mounted, force);
    if (mount)
        mount->setLook(lookDirection, movementDirection, false, force);
}

// Frames

void TCreature::setTemporaryMark(const QColor& color, qint64 now)
{
    marks.temporary = color;
    marks.temporaryExpiry = now + animation::displayDurations.temporaryMark;
    marks.isTemporaryActive = true;
}

std::vector<QColor> TCreature::getDrawnMarkColors() const
{
    return collectCreatureMarkColors(marks, creatureMarkOptions.highlightTarget);
}

}

#pragma once

#include "appearances/appearanceinstance.h"

namespace velmo::creatures {
class TCreature;
}
namespace velmo::worldmap {
class TWorldMapField;
}

namespace velmo::appearances {

/// Takes a creature's place in the stack of a field, and draws its marks, mount and outfit. The server may forget a
/// creature whose placeholder still lies somewhere: that one then draws nothing, but keeps the stack's count right.
class TCreaturePlaceholderAppearanceInstance final : public TWorldMapAppearanceInstance {
public:
    explicit TCreaturePlaceholderAppearanceInstance(std::weak_ptr<creatures::TCreature> creature);

    /// Empty when the creature is forgotten.
    std::shared_ptr<creatures::TCreature> getCreature() const { return creature.lock(); }
    /// Of the field on which it is drawn. Its own field keeps the height up to date; of the other one of a step it is
    /// known as it was at the start.
    quint8 getCurrentElevation() const;
    /// The shift of its mount or outfit; z is the current elevation.
    worldmap::TWorldMapSubfieldExtent getCreatureDisplacement() const;

    /// While the player wants to walk on, the legs keep moving in the short pause between two steps.
    void setWalkIntentActive(bool active) { walkIntentActive = active; }
    /// They stand still until the next step.
    void setMovementInterrupted(bool interrupted) { movementInterrupted = interrupted; }

    /// These two keep the creature's placed mark. Leaving counts for the field that was entered last only: the
    /// placeholder may still lie on one that the server no longer tells about.
    void enterField(const worldmap::TWorldMapField& entered);
    void leaveField(const worldmap::TWorldMapField& left);

    /// Always true.
    bool advanceToTimestamp(qint64 now) override;
    worldmap::TWorldMapSubfieldExtent getSubfieldOffset() const override;
    bool isCreatureAppearance() const override { return true; }
    void appendDrawEntries(const worldmap::TWorldMapCoordinate& coordinate,
                           std::vector<TAppearanceInstanceSpriteDrawCommandInfo>& entries) const override;

private:
    bool looksMoving(const creatures::TCreature& shown) const;
    TSpriteInfoPointer markPicture(const creatures::TCreature& shown) const;

    const std::weak_ptr<creatures::TCreature> creature;
    /// Only compared.
    const worldmap::TWorldMapField* field = nullptr;
    bool walkIntentActive = false;
    bool movementInterrupted = false;
    qint64 lastAdvanceTime = 0;
    qint64 lastMovingTime = 0;
    mutable std::shared_ptr<const TCreatureMarkAppearanceInstanceSpriteInfo> lastMarkPicture;
};

/// Null for an object.
inline TCreaturePlaceholderAppearanceInstance* asCreaturePlaceholder(TWorldMapAppearanceInstance& instance)
{
    return instance.isCreatureAppearance() ? static_cast<TCreaturePlaceholderAppearanceInstance*>(&instance) : nullptr;
}

/// Empty for an object and for the placeholder of a forgotten creature.
inline std::shared_ptr<creatures::TCreature> creatureOf(const TWorldMapAppearanceInstance& instance)
{
    return instance.isCreatureAppearance()
               ? static_cast<const TCreaturePlaceholderAppearanceInstance&>(instance).getCreature()
               : nullptr;
}

}

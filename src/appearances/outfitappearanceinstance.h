#pragma once

#include "appearances/appearanceinstance.h"

namespace velmo::appearances {

using worldmap::ECreatureLookDirection;

/// The look of a creature or a mount. It stands and walks at the same time, so that its owner can show either.
class TOutfitAppearanceInstance : public TAppearanceInstance {
public:
    /// Throws std::invalid_argument for a type that can't stand or walk.
    TOutfitAppearanceInstance(const TAppearanceType& type, ECreatureLookDirection direction, qint64 animationStart);

    bool advanceToTimestamp(qint64 now) override { return advanceAnimations(now, true, true); }
    bool isCreatureAppearance() const override { return true; }

    /// Does nothing when all three are as before, unless forced.
    virtual void setLook(ECreatureLookDirection idleDirection, ECreatureLookDirection movingDirection, bool mounted,
                         bool force);
    virtual TSpriteInfoPointer getIdleSpriteInfo() const { return idleSequence->getCurrentSpriteInfo(); }
    virtual TSpriteInfoPointer getMovingSpriteInfo() const { return movingSequence->getCurrentSpriteInfo(); }
    /// A still picture that looks south.
    virtual TSpriteInfoPointer getPortraitSpriteInfo() const { return portrait; }
    /// True when a picture of one of the two has changed.
    virtual bool advanceAnimations(qint64 now, bool idle, bool moving);
    virtual void setMovementTiming(qint64 millisecondsPerField, qint64 now);

protected:
    /// For an object in place of an outfit, with one picture for everything.
    TOutfitAppearanceInstance(const TAppearanceType& objectType, qint64 animationStart);

    void setSequences(std::shared_ptr<TAppearanceInstanceSpriteSequence> idle,
                      std::shared_ptr<TAppearanceInstanceSpriteSequence> moving);
    void setPortrait(TSpriteInfoPointer picture) { portrait = std::move(picture); }

private:
    ECreatureLookDirection idleDirection = ECreatureLookDirection::North;
    ECreatureLookDirection movingDirection = ECreatureLookDirection::North;
    bool mounted = false;
    std::shared_ptr<TAppearanceInstanceSpriteSequence> idleSequence;
    std::shared_ptr<TAppearanceInstanceSpriteSequence> movingSequence;
    TSpriteInfoPointer portrait;
};

/// An outfit in chosen colours and with add-ons; the type has a layer that tells what to colour.
class TCustomizableOutfitAppearanceInstance : public TOutfitAppearanceInstance {
public:
    TCustomizableOutfitAppearanceInstance(const TAppearanceType& type, ECreatureLookDirection direction,
                                          const TOutfitConfiguration& configuration, qint64 animationStart);

    virtual const TOutfitConfiguration& getOutfitConfiguration() const { return configuration; }

private:
    TOutfitConfiguration configuration;
};

/// A creature that looks like an object. It looks the same from all sides.
class TObjectOutfitAppearanceInstance : public TOutfitAppearanceInstance {
public:
    TObjectOutfitAppearanceInstance(const TAppearanceType& objectType, qint64 animationStart);

    void setLook(ECreatureLookDirection, ECreatureLookDirection, bool, bool) override {}
};

}

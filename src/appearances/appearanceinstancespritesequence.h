#pragma once

#include "appearances/appearanceinstancespriteinfo.h"

namespace velmo::animation {
class TAnimator;
}

namespace velmo::appearances {

/// The pictures of all phases of one pattern, and which of them an instance shows now.
class TAppearanceInstanceSpriteSequence {
public:
    /// A speed-driven sequence moves its phases with the steps of the creature instead of by their own durations.
    TAppearanceInstanceSpriteSequence(std::shared_ptr<const TAppearanceTypeSpritesInfo> sprites, bool speedDriven);
    virtual ~TAppearanceInstanceSpriteSequence() = default;

    /// Changes to another pattern. A walking animation goes on; the start time is for any other.
    virtual void rebuild(const TSpritePattern& pattern, qint64 startTime);
    virtual const TSpriteInfos& getSpriteInfos() const { return *spriteInfos; }
    /// Nothing is drawn when it is empty.
    virtual TSpriteInfoPointer getCurrentSpriteInfo() const;
    virtual TSpriteInfoPointer getFirstSpriteInfo() const;
    /// Empty for a still picture.
    virtual const std::shared_ptr<animation::TAnimator>& getAnimator() const { return animator; }
    /// True when another phase is shown now.
    virtual bool advanceToTimestamp(qint64 now);
    /// Only matters to a speed-driven sequence.
    virtual void setMovementTiming(qint64 millisecondsPerField, qint64 now);

protected:
    void createAnimator(qint64 startTime);

    std::shared_ptr<const TAppearanceTypeSpritesInfo> sprites;
    std::shared_ptr<const TSpriteInfos> spriteInfos;

private:
    std::shared_ptr<animation::TAnimator> animator;
    bool speedDriven;
};

/// Pictures in the colours and with the add-ons of an outfit configuration.
class TCustomizableOutfitAppearanceInstanceSpriteSequence : public TAppearanceInstanceSpriteSequence {
public:
    using TAppearanceInstanceSpriteSequence::TAppearanceInstanceSpriteSequence;

    /// Takes effect with the next rebuild.
    virtual void setOutfitConfiguration(const TOutfitConfiguration& newConfiguration)
    {
        configuration = newConfiguration;
    }
    void rebuild(const TSpritePattern& pattern, qint64 startTime) override;

private:
    TOutfitConfiguration configuration;
};

}

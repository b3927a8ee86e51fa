#pragma once

#include "animation/durationtween.h"
#include "appearances/objectappearanceinstance.h"

namespace velmo::appearances {

/// Something that shows on the map for a while. Its owner drops it when it is finished.
class TEffectInstance : public TPatternObjectAppearanceInstance {
public:
    using TPatternObjectAppearanceInstance::TPatternObjectAppearanceInstance;

    virtual worldmap::TWorldMapSubfieldCoordinate getSubfieldPosition() const = 0;
    virtual bool isFinished() const = 0;
};

/// An effect on a field. It ends with its animation.
class TFieldEffectInstance : public TEffectInstance {
public:
    /// The elevation is that of the field.
    TFieldEffectInstance(const TAppearanceType& type, const worldmap::TWorldMapCoordinate& coordinate, quint8 elevation,
                         qint64 animationStart);

    worldmap::TWorldMapSubfieldCoordinate getSubfieldPosition() const override { return position; }
    bool isFinished() const override;

private:
    worldmap::TWorldMapSubfieldCoordinate position;
};

/// Marks a field of the tutorial until somebody ends it.
class TTutorialFieldEffectInstance : public TFieldEffectInstance {
public:
    TTutorialFieldEffectInstance(const TAppearanceType& type, const worldmap::TWorldMapCoordinate& coordinate,
                                 quint8 elevation, qint64 animationStart);

    void end() { ended = true; }
    bool isFinished() const override { return ended || TFieldEffectInstance::isFinished(); }

private:
    bool ended = false;
};

/// Flies from one field to another on the first one's floor.
class TMissileEffectInstance : public TEffectInstance {
public:
    TMissileEffectInstance(const TAppearanceType& type, const worldmap::TWorldMapCoordinate& source,
                           quint8 sourceElevation, const worldmap::TWorldMapCoordinate& target, quint8 targetElevation,
                           qint64 animationStart);

    /// Always true: it moves in every frame.
    bool advanceToTimestamp(qint64 now) override;
    worldmap::TWorldMapSubfieldCoordinate getSubfieldPosition() const override { return flight.getCurrentPosition(); }
    bool isFinished() const override { return flight.isFinished(); }

private:
    animation::TWorldMapLinearMovementTween flight;
};

/// Shows another effect after a while, and nothing until then.
class TDelayedEffectInstance : public TEffectInstance {
public:
    /// In milliseconds.
    TDelayedEffectInstance(std::shared_ptr<TEffectInstance> effect, qint64 startTime, qint64 delay);

    /// An empty type while it waits.
    const TAppearanceType& getAppearanceType() const override;
    TSpriteInfoPointer getCurrentSpriteInfo() const override;
    bool advanceToTimestamp(qint64 now) override;
    void appendDrawEntries(const worldmap::TWorldMapCoordinate& coordinate,
                           std::vector<TAppearanceInstanceSpriteDrawCommandInfo>& entries) const override;
    worldmap::TWorldMapSubfieldCoordinate getSubfieldPosition() const override { return effect->getSubfieldPosition(); }
    bool isFinished() const override { return effect->isFinished(); }

private:
    bool hasStarted() const { return now > startTime + delay; }

    std::shared_ptr<TEffectInstance> effect;
    qint64 startTime;
    qint64 delay;
    qint64 now;
};

}

#pragma once

#include "worldmap/worldmapcuboid.h"

#include <map>
#include <memory>
#include <span>
#include <vector>

namespace velmo::appearances {
class TEffectInstance;
}

namespace velmo::effects {

class TNumericalEffect;

/// Effects, missiles and tutorial markers on the map in the order of their arrival, and the rising numbers by field.
/// Together they have one limit; what comes beyond it is dropped.
class TEffectStorage {
public:
    using TEffects = std::vector<std::shared_ptr<appearances::TEffectInstance>>;
    /// Of one field, the newest first. Never empty.
    using TNumericalEffects = std::vector<std::shared_ptr<TNumericalEffect>>;

    explicit TEffectStorage(quint32 maximumNumberOfEffects) : maximum(maximumNumberOfEffects) {}

    quint32 getMaximumNumberOfEffects() const { return maximum; }
    quint32 getNumberOfEffects() const { return quint32(effects.size()); }
    quint32 getNumberOfNumericalEffects() const { return numberOfNumericalEffects; }
    quint32 getTotalNumberOfEffects() const { return getNumberOfEffects() + numberOfNumericalEffects; }

    /// Moves everything on to the time of a frame, and drops what has ended by then.
    void update(qint64 frameTime);

    const TEffects& getEffects() const { return effects; }
    TEffects getEffectsInside(const worldmap::TWorldMapCuboid& cuboid) const;
    /// For those who go through getEffects() in every frame and want no copy.
    static bool isInside(const appearances::TEffectInstance& effect, const worldmap::TWorldMapCuboid& cuboid);
    void addEffect(std::shared_ptr<appearances::TEffectInstance> effect);
    /// All of that type at exactly that point.
    void removeEffect(quint16 typeId, const worldmap::TWorldMapSubfieldCoordinate& position);
    void removeEffectsOutside(const worldmap::TWorldMapCuboid& cuboid);

    void addTutorialEffect(std::shared_ptr<appearances::TEffectInstance> marker);
    void removeTutorialEffects();

    const std::map<worldmap::TWorldMapCoordinate, TNumericalEffects>& getNumericalEffects() const { return numbers; }
    std::span<const std::shared_ptr<TNumericalEffect>>
    getNumericalEffects(const worldmap::TWorldMapCoordinate& field) const;
    bool hasNumericalEffects(const worldmap::TWorldMapCoordinate& field) const { return numbers.contains(field); }
    /// Both floors are included.
    std::vector<worldmap::TWorldMapCoordinate> getNumericalEffectCoordinates(int firstFloor, int lastFloor) const;
    /// Merges it into one that is shown if it can, even at the limit.
    void addNumericalEffect(std::shared_ptr<TNumericalEffect> number);

private:
    bool isFull() const { return getTotalNumberOfEffects() >= maximum; }
    void removeFinishedEffects();
    void removeFinishedNumericalEffects();

    const quint32 maximum;
    TEffects effects;
    TEffects tutorialEffects;
    std::map<worldmap::TWorldMapCoordinate, TNumericalEffects> numbers;
    quint32 numberOfNumericalEffects = 0;
};

}

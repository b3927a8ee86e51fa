#pragma once

#include "appearances/appearanceinstancespritesequence.h"
#include "appearances/appearancetype.h"
#include "worldmap/worldmapcoordinate.h"

namespace velmo::appearances {

/// One drawable occurrence of an appearance type: an object on a field or in a window, an outfit, an effect, a missile.
/// TAppearanceInstanceFactory makes most of them; the type must outlive them.
class TAppearanceInstance {
public:
    /// Throws std::invalid_argument for a type without pictures for an object or a standing creature.
    TAppearanceInstance(const TAppearanceType& type, qint64 animationStart, const TSpritePattern& pattern = {});
    TAppearanceInstance(const TAppearanceInstance&) = delete;
    TAppearanceInstance& operator=(const TAppearanceInstance&) = delete;
    virtual ~TAppearanceInstance() = default;

    virtual const TAppearanceType& getAppearanceType() const { return *type; }
    /// Nothing is drawn when it is empty.
    virtual TSpriteInfoPointer getCurrentSpriteInfo() const { return spriteSequence->getCurrentSpriteInfo(); }
    /// True when it may look different now.
    virtual bool advanceToTimestamp(qint64 now) { return spriteSequence->advanceToTimestamp(now); }

    /// How far the instance is lifted, in subfield units.
    virtual quint8 getElevation() const { return elevation; }
    virtual void setElevation(quint8 value) { elevation = value; }
    /// To the left and up; z is the elevation, which counts for both.
    virtual worldmap::TWorldMapSubfieldExtent getDisplacement() const;
    /// Where a moving thing is, seen from its field.
    virtual worldmap::TWorldMapSubfieldExtent getSubfieldOffset() const { return {}; }
    virtual bool isCreatureAppearance() const { return false; }
    virtual void setPattern(const TSpritePattern& pattern, qint64 startTime);

    /// No other instance has the same number.
    quint32 getSerial() const { return serial; }

protected:
    const std::shared_ptr<TAppearanceInstanceSpriteSequence>& getSpriteSequence() const { return spriteSequence; }
    void setSpriteSequence(std::shared_ptr<TAppearanceInstanceSpriteSequence> sequence);
    qint64 getAnimationStart() const { return animationStart; }

private:
    const TAppearanceType* type;
    std::shared_ptr<TAppearanceInstanceSpriteSequence> spriteSequence;
    quint8 elevation = 0;
    quint32 serial;
    qint64 animationStart;
};

/// One picture that an instance wants drawn, and where.
struct TAppearanceInstanceSpriteDrawCommandInfo {
    /// Tells the class and the order of drawing.
    const TAppearanceType* type;
    TSpriteInfoPointer spriteInfo;
    worldmap::TWorldMapCoordinate coordinate;
    worldmap::TWorldMapSubfieldExtent displacement;
    worldmap::TWorldMapSubfieldExtent subfieldOffset;
    /// Order within one creature: marks, mount, outfit.
    quint8 layer;
    bool creature;

    /// The field, and how far the sprite lies from the field's own place.
    std::pair<worldmap::TWorldMapCoordinate, worldmap::TWorldMapSubfieldExtent> getDrawPosition() const
    {
        return {coordinate,
                {subfieldOffset.x - displacement.z - displacement.x, subfieldOffset.y - displacement.z - displacement.y,
                 subfieldOffset.z}};
    }
};

/// An instance that can stand on a field.
class TWorldMapAppearanceInstance : public TAppearanceInstance {
public:
    using TAppearanceInstance::TAppearanceInstance;

    virtual void appendDrawEntries(const worldmap::TWorldMapCoordinate& coordinate,
                                   std::vector<TAppearanceInstanceSpriteDrawCommandInfo>& entries) const = 0;
};

}

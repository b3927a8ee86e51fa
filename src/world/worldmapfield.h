#pragma once

#include "worldmap/walkability.h"
#include "worldmap/worldmapcoordinate.h"

#include <memory>
#include <QColor>
#include <QObject>
#include <vector>

namespace velmo::appearances {
class TCreaturePlaceholderAppearanceInstance;
class TWorldMapAppearanceInstance;
}
namespace velmo::creatures {
class TCreature;
}

namespace velmo::worldmap {

/// An object or creature with its place in the stack of its field. False when there is none.
struct TStackedObject {
    quint8 stackPosition = 0;
    std::shared_ptr<appearances::TWorldMapAppearanceInstance> instance;

    explicit operator bool() const { return instance != nullptr; }
};

/// What lies and stands on one field, in the order in which the server counts it: ground, borders, walls, what hangs
/// over everything, creatures, and then the loose objects with the newest first. Traits, elevations and the order of
/// drawing are worked out when the stack changes, so that each frame has them at once.
class TWorldMapField : public QObject {
    Q_OBJECT

public:
    using TInstance = std::shared_ptr<appearances::TWorldMapAppearanceInstance>;
    using TInstances = std::vector<TInstance>;
    using TPlaceholder = std::shared_ptr<appearances::TCreaturePlaceholderAppearanceInstance>;

    static constexpr quint8 Capacity = 10;
    static constexpr quint8 NoStackPosition = 255;
    static constexpr quint8 HighestElevation = 24;
    static constexpr quint16 NoGroundWaypoints = 255;

    explicit TWorldMapField(const TWorldMapCoordinate& coordinate) : coordinate(coordinate) {}
    ~TWorldMapField() override;

    const TWorldMapCoordinate& getCoordinate() const { return coordinate; }

    // The stack
    bool isEmpty() const { return stack.empty(); }
    const TInstances& getAppearanceInstances() const { return stack; }
    /// The lowest first.
    const TInstances& getAppearanceInstancesInDrawOrder() const { return drawOrder; }
    /// Empty beyond the stack.
    TInstance getAppearanceInstance(quint8 stackPosition) const;
    quint8 getStackPosition(const TInstance& instance) const;
    /// Only those that the client knows.
    std::vector<std::shared_ptr<creatures::TCreature>> getCreatures() const;

    // Changes. What they return has left the stack.
    /// Keeps as many as there is room for.
    void setAppearanceInstances(TInstances instances);
    TInstance insertAppearanceInstance(TInstance instance, quint8 stackPosition);
    /// Returns the instance itself when its place lies beyond a full stack.
    TInstance insertAppearanceInstanceByStackOrder(TInstance instance);
    TInstance replaceAppearanceInstance(TInstance instance, quint8 stackPosition);
    TInstance removeAppearanceInstance(quint8 stackPosition);
    /// Leaves an object where it is.
    TPlaceholder removeCreatureInstance(quint8 stackPosition);

    // What the player means by pointing at the field
    TStackedObject getTopMoveObject() const;
    /// Throws std::out_of_range for an empty stack.
    TStackedObject getTopUseObject() const;
    TStackedObject getTopMultiUseObject() const;
    TStackedObject getTopLookObject() const;
    TStackedObject getTopCorpseContainer() const;
    TPlaceholder getTopCreatureInstance() const;

    // What is on it
    bool hasGround() const { return traits.ground; }
    bool hasBottomObject() const { return traits.bottom; }
    bool hasLookableGroundOrBottom() const { return traits.lookableGroundOrBottom; }
    bool hasSightBlockingObject() const { return traits.unsight; }
    bool hasDontHideObject() const { return traits.dontHide; }
    bool hasTranslucentObject() const { return traits.translucent; }
    bool hasUnpassableObject() const { return traits.unpass; }
    bool hasLyingObject() const { return traits.lying; }
    /// Also true for the placeholder of a forgotten one.
    bool hasCreature() const { return traits.creature; }
    bool hidesFloorsBelow() const { return traits.covers && !traits.translucent; }
    bool blocksView() const { return traits.unsight || traits.wall; }
    /// Of the whole stack, in subfield units.
    quint8 getElevation() const { return elevation; }
    /// Invalid when nothing on the field has one.
    QColor getMinimapColor() const;

    // Walking
    quint16 getGroundWaypoints() const { return traits.waypoints; }
    EWalkability getWalkability() const;
    /// By an object, or by a creature other than the player's own.
    bool isBlocked() const;
    /// A way shouldn't lead over it.
    bool isAvoided() const { return traits.avoid || traits.creature; }

    void advanceAnimations(qint64 now)
    {
        if (traits.animated)
            advanceInstances(now);
    }

signals:
    void appearanceInstancesChanged(const velmo::worldmap::TWorldMapField* pWorldMapField);

private:
    /// Each is true when it is true of something in the stack.
    struct TTraits {
        bool ground = false;
        bool bottom = false;
        bool lookableGroundOrBottom = false;
        bool unsight = false;
        bool wall = false;
        bool covers = false;
        bool dontHide = false;
        bool translucent = false;
        bool unpass = false;
        bool avoid = false;
        bool lying = false;
        bool creature = false;
        bool animated = false;
        /// Of the lowest ground.
        quint16 waypoints = NoGroundWaypoints;
    };

    TStackedObject objectAt(std::size_t stackPosition) const
    {
        return {quint8(stackPosition), stack.at(stackPosition)};
    }
    TInstance putIntoStack(TInstance instance, std::size_t stackPosition);
    TInstance takeFromStack(std::size_t stackPosition);
    void releaseCreatures();
    void advanceInstances(qint64 now);

    void onStackChanged();
    void updateDrawOrder();
    void updateElevationsAndHooks();
    void updateTraits();

    const TWorldMapCoordinate coordinate;
    TInstances stack;
    TInstances drawOrder;
    TTraits traits;
    quint8 elevation = 0;
};

}

Q_DECLARE_METATYPE(const velmo::worldmap::TWorldMapField*)

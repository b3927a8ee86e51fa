#pragma once

#include "world/object.h"

namespace localworld {

struct TCreature;

struct TField {
    /// By layer; the newest loose object comes first among its like.
    TObjects objects;
    std::vector<TCreature*> creatures;

    void insert(const TObjectPointer& object);

    /// How many objects come before the creatures.
    int fixedCount() const;
    int stackSize() const { return int(objects.size() + creatures.size()); }
    /// The place in the stack, as messages count.
    int stackPosition(const TObject& object) const;
    int stackPosition(const TCreature& creature) const;
    /// Null where a creature stands, and beyond the stack.
    TObjectPointer objectAt(int stackPosition) const;

    /// Null when nothing of the name lies here.
    TObjectPointer find(const QString& name) const;
    TObjects looseObjects() const { return {objects.begin() + fixedCount(), objects.end()}; }
    /// Null where no person of the village stands.
    TCreature* person() const;
    /// Null where there is none, as in the air.
    const TObjectType* ground() const;
    bool isWater() const;
    /// Whatever the creatures on it.
    bool isWalkable() const;
    /// Walkable, or furniture that carries things.
    bool takesObjects() const;
    /// Temple and depot: nobody fights here.
    bool isProtected() const;
};

/// The fields as they are now. Each begins as the map has it. Changes that players must see go through TWorld.
class TFields {
public:
    explicit TFields(const TScenery& scenery) : scenery(scenery) {}

    TField& operator[](const TPosition& position);

    /// Whether nothing blocks the sight between two fields of a floor.
    bool isInSight(const TPosition& from, const TPosition& to);

private:
    const TScenery& scenery;
    std::map<TPosition, TField> fields;
};

}

#pragma once

#include "world/world.h"

namespace localworld {

/// How a client names an object. Where x is OffTheMap, y tells a slot, a container or a list, and z the place in it.
struct TPlace {
    static constexpr int OffTheMap = 0xFFFF;
    enum EHolder { Anywhere = 0, FoundInDepot = 32, FoundInInbox = 33, FirstContainer = 64 };

    static TPlace read(TByteReader& in) { return {TPosition::read(in), in.u16(), in.u8()}; }

    TPosition position;
    /// 0 for whatever is there.
    int typeId = 0;
    int stackPosition = 0;

    bool isOnMap() const { return position.x != OffTheMap; }
    /// A hotkey names only the type.
    bool isAnywhere() const { return !isOnMap() && position.y == Anywhere; }
};

/// Null when it isn't there, or no longer.
TObjectPointer findObject(TRequest& request, const TPlace& place);
/// Refuses what isn't there, and lets the player approach what lies further away.
TObjectPointer reachObject(TRequest& request, const TPlace& place);
bool isWithinReach(const TPlayer& player, const TObject& object);
/// Refuses an unknown type.
const TObjectType& readType(TRequest& request);

/// Takes one piece away for good, such as a bite or a potion.
void useUp(TWorld& world, TPlayer& player, TObject& object);
/// Tells the subjects of pieces that the player is about to take out of a corpse.
void noteLoot(TWorld& world, TPlayer& player, const TObject& object, int pieces);

/// Moves as many pieces as fit from a loose object onto a pile. True when none is left.
bool pileOnto(TWorld& world, TObject& pile, TObject& object);
/// Fills up piles first, and doesn't ask whether there is room.
void putInto(TWorld& world, TObject& container, const TObjectPointer& object);
/// The container itself or the nearest one in it that has room; null when none has.
TObject* roomIn(TObject* container, const TObjectType& type, int pieces);
/// Into the backpack, a bag in it or onto an empty back, else onto the ground. The player is told where to look for
/// what lies in a bag or on the ground. True when he carries all.
bool give(TWorld& world, TPlayer& player, const TObjects& objects);
bool give(TWorld& world, TPlayer& player, const TObjectPointer& object);
bool give(TWorld& world, TPlayer& player, const TObjectType& type, int pieces);
/// All of it, whatever the percentages.
bool give(TWorld& world, TPlayer& player, const std::vector<TPortion>& portions);
/// Takes up to so many pieces of a type out of the objects, but no container that holds something; returns how many it
/// took.
int takePieces(TWorld& world, const TObjects& objects, const TObjectType& type, int pieces);

/// In gold, of the coins that the player carries.
qint64 cashOf(TWorld& world, const TPlayer& player);
/// Cash first, then from the bank; refuses who hasn't enough.
void pay(TWorld& world, TPlayer& player, qint64 gold);
void earn(TWorld& world, TPlayer& player, qint64 gold);

}

#pragma once

#include "map/localmap.h"

namespace localworld {

/// The layers of a field, from its bottom. Creatures stand between the last two.
enum class ELayer { Ground, Edge, Bottom, Top, Loose };

/// The places on a player's body, as the protocol counts.
enum class ESlot : quint8 { None, Head, Neck, Back, Body, Shield, Weapon, Legs, Feet, Ring, Belt, StoreInbox };

/// Whether one has to say "are": of boots, and of 30 days of something.
bool isPlural(const QString& name);
/// As one speaks of something: "a sword", "an apple", "boots", "a loaf of bread".
QString withArticle(const QString& name);

/// What the server needs to know about a kind of object, read from its line in the tables.
struct TObjectType {
    int id = 0;
    QString name;
    const TThing* thing = nullptr;
    ELayer layer = ELayer::Loose;
    /// Its category in the market, such as "swords"; empty for none.
    QString category;
    ESlot slot = ESlot::None;
    /// Of a ground: how long a step onto it takes.
    int stepCost = 0;
    /// In hundredths of an ounce.
    int weight = 0;
    /// What it adds to the blows of who holds it, and takes from those that hit who wears it: the dearer, the more.
    int attack = 0;
    int armour = 0;
    bool isCumulative = false;
    bool isLiquid = false;
    bool isContainer = false;
    bool isMovable = false;
    bool isTakeable = false;
    bool blocksWay = false;
    bool blocksSight = false;

    bool isPlural(int amount = 1) const;
    /// "a sword", "an apple", "12 gold coins".
    QString counted(int amount = 1) const;
};

/// So many pieces of something, as the tables write it: "30% 12 gold coin".
struct TPortion {
    const TObjectType* type = nullptr;
    int amount = 1;
    int percent = 100;
};

/// All that never changes: things, the map and the rules in world/tables. It is read once for all worlds of a program.
class TScenery {
public:
    static const TScenery& instance();

    const TThingTable things;
    const TLocalMap map{things};
    const TThingTable rules{velmo::project::sourcePath("localworld/world/tables")};

    /// Throws std::out_of_range for an unknown name.
    const TObjectType& type(const QString& name) const { return types.at(things.object(name).id); }
    /// Null for what the tables don't have.
    const TObjectType* findType(int id) const;
    const TObjectType* findType(const QString& name) const;

    /// Reads a list with commas.
    std::vector<TPortion> portions(const QString& text) const;

private:
    TScenery();

    std::map<int, TObjectType> types;
};

}

#pragma once

#include "world/position.h"

#include <array>
#include <deque>
#include <optional>

namespace localworld {

struct TPlayer;
struct TThing;

/// As the protocol counts.
enum class ECreatureKind : quint8 { Player, Monster, Person, Summon };

struct TOutfit {
    int look = 0;
    /// Head, torso, legs and detail.
    std::array<quint8, 4> colours{};
    int addons = 0;

    /// Look 0 can't be seen.
    QByteArray record() const;
    QByteArray colourRecord() const
    {
        return QByteArray(reinterpret_cast<const char*>(colours.data()), colours.size());
    }
};

struct TLight {
    int intensity = 0;
    int colour = 0;

    bool operator==(const TLight&) const = default;
};

/// Whoever stands on a field: a player, a person of the village, an animal or a monster. A creature stays in memory
/// as long as its world, also while it is dead or logged out.
struct TCreature {
    /// What is no player gets a new one for each life.
    quint32 id = 0;
    ECreatureKind kind = ECreatureKind::Monster;
    QString name;
    /// Its line in the rules, if it has one.
    const TThing* rule = nullptr;

    bool isInWorld = false;
    TPosition position;
    /// Where it appears, and stays about.
    TPosition home;
    /// The race that lives there. A rarer creature may have taken its place.
    QString resident;
    /// A boss, or one of a raid: it doesn't come back to life.
    bool isVisitor = false;
    /// Thanks to gifts for its region.
    bool returnsSooner = false;
    /// Hits only who hits it.
    bool isPeaceful = false;
    /// Who has summoned it; null for all others.
    TPlayer* master = nullptr;
    EFacing facing = EFacing::South;

    TOutfit outfit;
    TOutfit mount;
    bool isMounted = false;
    /// A look that magic lends it until illusionEnd. Who has look 0 can't be seen.
    std::optional<int> illusion;
    qint64 illusionEnd = 0;
    TLight light;
    int speed = 100;
    int health = 100;
    int maxHealth = 100;

    /// The steps still to go.
    std::deque<QPoint> path;
    /// Whom it attacks or follows; never both.
    TCreature* target = nullptr;
    TCreature* followed = nullptr;
    /// In the world's time.
    qint64 nextStepTime = 0;
    qint64 nextBlowTime = 0;
    qint64 nextStrollTime = 0;

    /// Null for what is none.
    TPlayer* asPlayer();
    const TPlayer* asPlayer() const { return const_cast<TCreature*>(this)->asPlayer(); }

    /// The player who acts: itself, or its master. Null for what obeys nobody.
    TPlayer* commander() { return master ? master : asPlayer(); }
    const TPlayer* commander() const { return const_cast<TCreature*>(this)->commander(); }

    /// Clients don't let the player set out for somebody who blocks the way, so people of the village and meek animals
    /// don't: a click on one leads to him, and who wants to go on walks past him on his field. Neither do summons.
    bool blocksWay() const;
    bool isInvisible() const { return illusion == 0; }
    int healthPercent() const { return (100 * health + maxHealth - 1) / maxHealth; }
    /// A number in its line of the rules.
    int number(const QString& key, int otherwise = 0) const;
    bool isBoss() const;
    /// "a wolf", "Hadrik".
    QString called() const;
    /// The click that opens its menu with each control scheme. On the map, they differ.
    QString clickForMenu() const;
    /// Its kind, and whom a summon obeys.
    QByteArray kindRecord() const;
    /// Outfit and mount, as messages tell them.
    QByteArray lookRecord() const;
};

}

#pragma once

#include "game/spells/spelltable.h"

#include <QObject>
#include <vector>

namespace velmo::game {

/// One cooldown; it runs while something remains.
struct TCooldownInfo {
    qint64 remaining = 0;
    qint64 total = 0;
    qint64 end = 0;

    qint64 start() const { return end - total; }
    bool operator==(const TCooldownInfo&) const = default;
};

struct TCooldownListEntry {
    /// A spell or a group.
    quint8 id = 0;
    qint64 remaining = 0;
    qint64 total = 0;

    bool operator==(const TCooldownListEntry&) const = default;
};

/// How long the player must wait for spells, groups of spells and objects that are used with something. Filled by the
/// player's message handler, read by the action bars and the cooldown bar. Times are milliseconds on the session's
/// clock.
class TCooldownStorage : public QObject {
    Q_OBJECT

public:
    /// Never shortens a cooldown.
    void setSpellCooldown(ESpell spell, qint64 end);
    void setSpellGroupCooldown(ESpellGroup group, qint64 start, qint64 end);
    void setMultiUseCooldown(qint64 start, qint64 end);
    /// Once a frame.
    void removeExpiredCooldowns(qint64 now);

    /// The spells that wait, by id. Those that the table lacks are left out.
    std::vector<TCooldownListEntry> getSpellCooldowns(qint64 now) const;
    /// The seven groups that the player sees, whether they wait or not. No total is 0.
    std::vector<TCooldownListEntry> getSpellGroupCooldowns(qint64 now) const;

    /// While it runs, its total is that of the tables.
    TCooldownInfo getSpellCooldown(ESpell spell, qint64 now) const;
    TCooldownInfo getSpellGroupCooldown(ESpellGroup group, qint64 now) const;
    /// Its total is never 0.
    TCooldownInfo getMultiUseCooldown(qint64 now) const;

    // All cooldowns that hold a spell or a rune back, merged into the one that the player sees.
    TCooldownInfo getEffectiveSpellCooldown(ESpell spell, qint64 now) const;
    TCooldownInfo getEffectiveRuneCooldown(quint16 objectTypeId, qint64 now) const;

signals:
    void spellOrSpellGroupCooldownChanged();
    void multiUseCooldownChanged();

private:
    struct TSpan {
        qint64 start = 0;
        qint64 end = 0;
    };

    TCooldownInfo withCooldownsOf(TCooldownInfo cooldown, ESpell spell, const TSpellCommonInfo& groups,
                                  qint64 now) const;

    std::map<ESpell, qint64> spellEnds;
    std::map<ESpellGroup, TSpan> groupSpans;
    TSpan multiUse;
};

}

#include "game/spells/cooldownstorage.h"

#include "game/spells/runetable.h"

#include <algorithm>

namespace velmo::game {

namespace {

using enum ESpellGroup;
constexpr ESpellGroup ListedGroups[] = {Attack, Healing, Support, Special, Crippling, Focus, UltimateStrikes};

qint64 totalCooldownOf(const TSpellInfo& spell)
{
    quint16 rune = 0;
    return findRuneTypeForSpell(spell.enumId, rune) ? findRune(rune)->cooldown : spell.cooldown;
}

/// The later of two that lie apart, else one from the first start to the last end.
TCooldownInfo merged(const TCooldownInfo& a, const TCooldownInfo& b)
{
    if (b.remaining == 0)
        return a;
    if (a.remaining == 0)
        return b;

    const auto [earlier, later] = std::minmax(a, b, [](const auto& x, const auto& y) { return x.end < y.end; });
    if (earlier.end < later.start())
        return later;
    return {later.remaining, later.end - std::min(a.start(), b.start()), later.end};
}

}

void TCooldownStorage::setSpellCooldown(ESpell spell, qint64 end)
{
    qint64& storedEnd = spellEnds[spell];
    storedEnd = std::max(storedEnd, end);
    emit spellOrSpellGroupCooldownChanged();
}

void TCooldownStorage::setSpellGroupCooldown(ESpellGroup group, qint64 start, qint64 end)
{
    groupSpans[group] = {start, end};
    emit spellOrSpellGroupCooldownChanged();
}

void TCooldownStorage::setMultiUseCooldown(qint64 start, qint64 end)
{
    multiUse = {start, end};
    emit multiUseCooldownChanged();
}

void TCooldownStorage::removeExpiredCooldowns(qint64 now)
{
    const auto removed = std::erase_if(spellEnds, [now](const auto& spell) { return spell.second < now; }) +
                         std::erase_if(groupSpans, [now](const auto& group) { return group.second.end < now; });
    if (removed > 0)
        emit spellOrSpellGroupCooldownChanged();
    if (multiUse.end > 0 && multiUse.end < now)
        setMultiUseCooldown(0, 0);
}

std::vector<TCooldownListEntry> TCooldownStorage::getSpellCooldowns(qint64 now) const
{
    std::vector<TCooldownListEntry> entries;
    for (const auto& [spell, end] : spellEnds)
        if (const TCooldownInfo cooldown = getSpellCooldown(spell, now); cooldown.remaining > 0)
            entries.push_back({quint8(spell), cooldown.remaining, cooldown.total});
    return entries;
}

std::vector<TCooldownListEntry> TCooldownStorage::getSpellGroupCooldowns(qint64 now) const
{
    std::vector<TCooldownListEntry> entries;
    for (const ESpellGroup group : ListedGroups) {
        const TCooldownInfo cooldown = getSpellGroupCooldown(group, now);
        entries.push_back({quint8(group), cooldown.remaining, std::max<qint64>(cooldown.total, 1)});
    }
    return entries;
}

TCooldownInfo TCooldownStorage::getSpellCooldown(ESpell spell, qint64 now) const
{
    const auto found = spellEnds.find(spell);
    const TSpellInfo* info = found != spellEnds.end() && found->second > now ? findSpell(spell) : nullptr;
    if (!info)
        return {};
    return {found->second - now, totalCooldownOf(*info), found->second};
}

TCooldownInfo TCooldownStorage::getSpellGroupCooldown(ESpellGroup group, qint64 now) const
{
    const auto found = groupSpans.find(group);
    if (found == groupSpans.end() || found->second.end <= now)
        return {};
    const auto [start, end] = found->second;
    return {end - now, end - start, end};
}

TCooldownInfo TCooldownStorage::getMultiUseCooldown(qint64 now) const
{
    return {std::max<qint64>(multiUse.end - now, 0), std::max<qint64>(multiUse.end - multiUse.start, 1), multiUse.end};
}

TCooldownInfo TCooldownStorage::getEffectiveSpellCooldown(ESpell spell, qint64 now) const
{
    const TSpellInfo* info = findSpell(spell);
    return info ? withCooldownsOf({}, spell, *info, now) : TCooldownInfo();
}

TCooldownInfo TCooldownStorage::getEffectiveRuneCooldown(quint16 objectTypeId, qint64 now) const
{
    const TRuneInfo* rune = findRune(objectTypeId);
    return rune ? withCooldownsOf(getMultiUseCooldown(now), rune->spell, *rune, now) : getMultiUseCooldown(now);
}

TCooldownInfo TCooldownStorage::withCooldownsOf(TCooldownInfo cooldown, ESpell spell, const TSpellCommonInfo& groups,
                                                qint64 now) const
{
    cooldown = merged(cooldown, getSpellCooldown(spell, now));
    cooldown = merged(cooldown, getSpellGroupCooldown(groups.groupPrimary, now));
    return merged(cooldown, getSpellGroupCooldown(groups.groupSecondary, now));
}

}

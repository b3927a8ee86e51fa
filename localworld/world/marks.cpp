#include "world/marks.h"

#include "world/subjects/friends.h"

namespace localworld {

ESkull skullOf(const TCreature& creature)
{
    const TPlayer* const player = creature.asPlayer();
    if (player && player->unjustifiedKills >= KillsForRedSkull)
        return ESkull::Red;
    return player && player->is(EState::Outlawed) ? ESkull::White : ESkull::None;
}

ESpeechMark speechMark(const TPlayer& viewer, const TCreature& creature)
{
    if (creature.kind != ECreatureKind::Person)
        return ESpeechMark::None;
    if (const auto errand = viewer.errands.find(creature.name); errand != viewer.errands.end())
        return errand->second.mark;
    return creature.rule && creature.rule->has("trades") ? ESpeechMark::Trader : ESpeechMark::Talker;
}

EPartyMark partyMark(const TPlayer& viewer, const TCreature& creature)
{
    const TPlayer* const other = creature.asPlayer();
    if (!other)
        return EPartyMark::None;
    if (other->party.invited.contains(&viewer))
        return EPartyMark::Host;
    if (viewer.party.invited.contains(other))
        return EPartyMark::Guest;

    const TPlayer* const leader = other->party.leader;
    if (!leader)
        return EPartyMark::None;
    if (leader != viewer.party.leader)
        return EPartyMark::OtherParty;
    if (leader->party.sharesExperience)
        return other == leader ? EPartyMark::SharingLeader : EPartyMark::SharingMember;
    return other == leader ? EPartyMark::Leader : EPartyMark::Member;
}

quint8 inspectionMarks(const TPlayer& viewer, const TCreature& creature)
{
    const TPlayer* const other = creature.asPlayer();
    if (!other || other == &viewer)
        return 0;
    const auto allows = [](const TPlayer& seen, const TPlayer& inspector) {
        return seen.inspection.isOpenToAll || seen.inspection.allowed.contains(&inspector);
    };
    // Two characters of one account ask each other like strangers.
    const bool isOpenToFriend =
        other->account != viewer.account && visibilityOf(*other->account, *viewer.account).inspection;
    return (allows(viewer, *other) ? MayInspectViewer : 0) |
           (isOpenToFriend || allows(*other, viewer) ? LetsViewerInspect : 0) |
           (viewer.inspection.asking.contains(other) ? AsksToInspect : 0);
}

}

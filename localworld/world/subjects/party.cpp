#include "world/marks.h"
#include "world/subjects/condition.h"
#include "world/view.h"

namespace localworld {

namespace {

/// What an update of a creature tells.
enum class EUpdate : quint8 { Mana = 11, IsNearby = 12 };

std::vector<TPlayer*> membersOf(TWorld& world, const TPlayer& leader)
{
    std::vector<TPlayer*> members = world.players();
    std::erase_if(members, [&](const TPlayer* player) { return player->party.leader != &leader; });
    return members;
}

void tellParty(TWorld& world, const TPlayer& leader, const QString& text)
{
    for (TPlayer* member : membersOf(world, leader))
        member->tell(ETextMode::Status, text);
}

TPlayer& readOther(TRequest& request)
{
    TPlayer* const other = request.world.player(request.in.u32());
    refuseUnless(other && other != &request.player, "Nobody is there.");
    return *other;
}

void dissolveIfAlone(TWorld& world, TPlayer& leader)
{
    if (leader.party.invited.empty() && membersOf(world, leader).size() == 1)
        leader.party = {};
}

void withdrawInvitations(TWorld& world, const TPlayer& guest)
{
    for (TPlayer* host : world.players()) {
        if (host->party.invited.erase(&guest))
            dissolveIfAlone(world, *host);
    }
}

void handOver(TWorld& world, TPlayer& leader, TPlayer& heir)
{
    const std::vector<TPlayer*> members = membersOf(world, leader);
    heir.party = std::exchange(leader.party, {});
    for (TPlayer* member : members)
        member->party.leader = &heir;
    tellParty(world, heir, heir.name + " leads the party now.");
}

void invite(TRequest& request)
{
    TPlayer& host = request.player;
    TPlayer& guest = readOther(request);
    refuseUnless(!host.party.leader || host.party.leader == &host, "Only the leader invites.");
    refuseUnless(!guest.party.leader, guest.name + " has a party already.");
    host.party.leader = &host;
    host.party.invited.insert(&guest);
    guest.tell(ETextMode::Status, host.name + " asks you into a party. To join, " + host.clickForMenu());
}

void join(TRequest& request)
{
    TPlayer& guest = request.player;
    TPlayer& host = readOther(request);
    refuseUnless(host.party.invited.contains(&guest) && !guest.party.leader, "You can't join that party.");
    guest.party.leader = &host;
    withdrawInvitations(request.world, guest);
    tellParty(request.world, host, guest.name + " has joined the party.");
}

void revoke(TRequest& request)
{
    if (request.player.party.invited.erase(&readOther(request)))
        dissolveIfAlone(request.world, request.player);
}

void passLeadership(TRequest& request)
{
    TPlayer& heir = readOther(request);
    refuseUnless(heir.party.leader == &request.player);
    handOver(request.world, request.player, heir);
}

void shareExperience(TRequest& request)
{
    TPlayer& leader = request.player;
    refuseUnless(leader.party.leader == &leader, "Only the leader decides that.");
    const bool shares = request.in.u8();
    if (std::exchange(leader.party.sharesExperience, shares) != shares)
        tellParty(request.world, leader,
                  shares ? "The party shares its experience now." : "Everybody keeps their own experience now.");
}

/// It is for fights between players. Which monster to attack, everybody chooses.
void joinAggression(TRequest& request)
{
    const TPlayer& friendInNeed = readOther(request);
    const TCreature* const foe = friendInNeed.target;
    refuseUnless(foe && foe->asPlayer(), friendInNeed.name + " fights no other player.");
    request.player.tell(ETextMode::Status,
                        QString("%1 fights %2. To help, attack %2, too.").arg(friendInNeed.name, foe->name));
}

/// Members know of each other wherever they are.
void reportMember(TWorld& world, TPlayer& player, const TPlayer& member)
{
    const auto update = [&](EUpdate kind, int value) {
        player.report(message(EToClient::CreatureUpdate).u32(member.id).u8(kind).u8(value),
                      member.id << 8 | quint32(kind));
    };
    TView(world, player).introduce(member);
    player.report(message(EToClient::CreatureHealth).u32(member.id).u8(member.healthPercent()), member.id);
    update(EUpdate::Mana, 100 * member.mana / member.maxMana);
    update(EUpdate::IsNearby, isInSharingRange(player, member));
}

void reportParty(TWorld& world, TPlayer& player)
{
    for (const TPlayer* other : world.players()) {
        if (player.party.leader && other->party.leader == player.party.leader)
            reportMember(world, player, *other);
        if (player.client.knownCreatures.contains(other->id))
            player.report(message(EToClient::CreatureParty).u32(other->id).u8(partyMark(player, *other)), other->id);
    }
}

void leave(TWorld& world, TPlayer& player)
{
    if (player.party.leader == &player) {
        std::vector<TPlayer*> others = membersOf(world, player);
        std::erase(others, &player);
        if (!others.empty())
            handOver(world, player, *others.front());
    }
    TPlayer* const leader = player.party.leader;
    if (!leader)
        return;
    tellParty(world, *leader, player.name + " has left the party.");
    player.party = {};
    dissolveIfAlone(world, *leader);
    // Who leaves the world gets no later report, and is in none.
    reportParty(world, player);
    for (TPlayer* other : world.players()) {
        if (other->client.knownCreatures.contains(player.id))
            other->report(message(EToClient::CreatureParty).u32(player.id).u8(EPartyMark::None), player.id);
    }
}

}

void addParty(TWorld& world)
{
    world.on(EFromClient::InviteToParty, invite);
    world.on(EFromClient::JoinParty, join);
    world.on(EFromClient::RevokeInvitation, revoke);
    world.on(EFromClient::PassLeadership, passLeadership);
    world.on(EFromClient::LeaveParty, [](TRequest& request) { leave(request.world, request.player); });
    world.on(EFromClient::ShareExperience, shareExperience);
    world.on(EFromClient::JoinAggression, joinAggression);
    world.leaving.insert(world.leaving.end(), {leave, withdrawInvitations});
    world.reports.push_back(reportParty);
}

}

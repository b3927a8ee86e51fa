#include "world/subjects/channels.h"

#include "world/subjects/talk.h"

namespace localworld {

namespace {

enum class EChannelEvent : quint8 { Joined, Left, Invited, Excluded };

/// A player's own channel has this number plus his own.
constexpr int OwnChannels = 1000;
/// In the list of channels: one's own, as long as it isn't open.
constexpr int OwnChannelToOpen = 0xFFFF;

int ownChannel(const TPlayer& owner)
{
    return OwnChannels + int(owner.id);
}

QString ownChannelName(const TPlayer& owner)
{
    return owner.name + "'s Channel";
}

std::set<int>& joinedChannels(TPlayer& player)
{
    return player.record<TChannels>().joined;
}

/// Those that the player may join, by number.
std::map<int, QString> channelsFor(TWorld& world, const TPlayer& player)
{
    std::map<int, QString> channels;
    for (const TThing& channel : world.scenery.rules.all("channel"))
        channels[channel.id] = channel.name;
    for (TPlayer* owner : world.players()) {
        if (joinedChannels(*owner).contains(ownChannel(*owner)) &&
            (owner == &player || owner->record<TChannels>().guests.contains(&player)))
            channels[ownChannel(*owner)] = ownChannelName(*owner);
    }
    return channels;
}

std::vector<TPlayer*> membersOf(TWorld& world, int channel)
{
    std::vector<TPlayer*> members;
    for (TPlayer& player : world.characters()) {
        if (joinedChannels(player).contains(channel))
            members.push_back(&player);
    }
    return members;
}

void announce(TWorld& world, int channel, const TPlayer& player, EChannelEvent event)
{
    for (TPlayer* member : membersOf(world, channel))
        member->send(message(EToClient::ChannelEvent).u16(channel).text(player.name).u8(event));
}

void enter(TWorld& world, TPlayer& player, int channel, const QString& name)
{
    constexpr int NobodyInvited = 0;
    if (!joinedChannels(player).contains(channel))
        announce(world, channel, player, EChannelEvent::Joined);
    joinedChannels(player).insert(channel);
    const std::vector<TPlayer*> members = membersOf(world, channel);
    auto out = message(channel == ownChannel(player) ? EToClient::OpenOwnChannel : EToClient::OpenChannel);
    out.u16(channel).text(name).u16(members.size());
    for (const TPlayer* member : members)
        out.text(member->name);
    player.send(out.u16(NobodyInvited));
}

void expel(TPlayer& player, int channel)
{
    if (joinedChannels(player).erase(channel))
        player.send(message(EToClient::CloseChannel).u16(channel));
}

/// A channel goes with its owner.
void leave(TWorld& world, TPlayer& player, int channel)
{
    if (!joinedChannels(player).erase(channel))
        return;
    announce(world, channel, player, EChannelEvent::Left);
    if (channel != ownChannel(player))
        return;
    for (TPlayer* member : membersOf(world, channel))
        expel(*member, channel);
    player.record<TChannels>().guests.clear();
}

void list(TRequest& request)
{
    std::map<int, QString> channels = channelsFor(request.world, request.player);
    if (!channels.contains(ownChannel(request.player)))
        channels[OwnChannelToOpen] = "Your Own Channel";
    auto out = message(EToClient::Channels).u8(channels.size());
    for (const auto& [channel, name] : channels)
        out.u16(channel).text(name);
    request.player.send(out);
}

void join(TRequest& request)
{
    const int channel = request.in.u16();
    const std::map<int, QString> channels = channelsFor(request.world, request.player);
    refuseUnless(channels.contains(channel), "That channel is not open to you.");
    enter(request.world, request.player, channel, channels.at(channel));
}

/// Clients look for these wordings.
void setGuest(TRequest& request, bool isWelcome)
{
    TPlayer& owner = request.player;
    TPlayer* const guest = request.world.character(request.in.text());
    auto& guests = owner.record<TChannels>().guests;
    const int channel = ownChannel(owner);
    refuseUnless(guest && guest->isLoggedIn, "Nobody of that name is in the world.");
    refuseUnless(guest != &owner && joinedChannels(owner).contains(channel));
    refuseUnless(isWelcome || guests.contains(guest), guest->name + " has not been invited.");
    const QString notice = isWelcome
                               ? QString("%1 invites you to %2.").arg(owner.name, ownChannelName(owner))
                               : QString("You have been excluded from the channel %1.").arg(ownChannelName(owner));
    if (isWelcome) {
        guests.insert(guest);
    } else {
        guests.erase(guest);
        expel(*guest, channel);
    }
    guest->send(message(EToClient::Text).u8(ETextMode::ChannelInvitation).u16(channel).text(notice));
    owner.tell(ETextMode::Event, guest->name + (isWelcome ? " has been invited." : " has been excluded."));
    announce(request.world, channel, *guest, isWelcome ? EChannelEvent::Invited : EChannelEvent::Excluded);
}

}

void sayInChannel(TWorld& world, TPlayer& speaker, int channel, const QString& text)
{
    refuseUnless(joinedChannels(speaker).contains(channel), "You are not in that channel.");
    const QByteArray line = statement(world, speaker, ETextMode::ChannelStatement).u16(channel).text(text);
    for (TPlayer* member : membersOf(world, channel)) {
        member->send(line);
        for (const auto& hook : world.heard)
            hook({speaker, *member, text, ETextMode::ChannelStatement, channel});
    }
}

void addChannels(TWorld& world)
{
    world.on(EFromClient::GetChannels, list);
    world.on(EFromClient::JoinChannel, join);
    world.on(EFromClient::LeaveChannel,
             [](TRequest& request) { leave(request.world, request.player, request.in.u16()); });
    world.on(EFromClient::OpenOwnChannel, [](TRequest& request) {
        enter(request.world, request.player, ownChannel(request.player), ownChannelName(request.player));
    });
    world.on(EFromClient::InviteToChannel, [](TRequest& request) { setGuest(request, true); });
    world.on(EFromClient::ExcludeFromChannel, [](TRequest& request) { setGuest(request, false); });
    world.loggedOut.push_back([](TWorld& world, TPlayer& player) {
        for (const int channel : std::set(joinedChannels(player)))
            leave(world, player, channel);
    });
}

}

#include "world/subjects/talk.h"

#include "world/subjects/channels.h"

namespace localworld {

namespace {

/// In fields.
constexpr int ListeningRange = 4;
constexpr int YellingRange = 30;

/// The nearest hear it first. What is said only to the villagers reaches no player.
void letBystandersHear(TWorld& world, TPlayer& speaker, ETextMode mode, const QString& text)
{
    std::vector<TCreature*> listeners = world.creatures();
    std::erase_if(listeners, [&](auto* other) {
        return other == &speaker || !other->position.isNear(speaker.position, ListeningRange) ||
               (mode == ETextMode::SpeechToNpc && other->asPlayer());
    });
    std::ranges::stable_sort(listeners, {},
                             [&](auto* other) { return (other->position - speaker.position).manhattanLength(); });
    for (TCreature* listener : listeners) {
        for (const auto& hook : world.heard)
            hook({speaker, *listener, text, mode});
    }
}

TPlayer& readPartner(TRequest& request)
{
    const QString name = request.in.text();
    TPlayer* const partner = request.world.character(name);
    refuseUnless(partner != nullptr, QString("Nobody is called %1.").arg(name));
    return *partner;
}

void talkInPrivate(TRequest& request)
{
    TPlayer& partner = readPartner(request);
    refuseUnless(partner.isLoggedIn, partner.name + " is not in the world and doesn't get your message.");
    const QString text = request.in.text();
    partner.send(statement(request.world, request.player, ETextMode::PrivateMessageReceived).text(text));
    for (const auto& hook : request.world.heard)
        hook({request.player, partner, text, ETextMode::PrivateMessageSent});
}

void talk(TRequest& request)
{
    TWorld& world = request.world;
    const auto mode = ETextMode(request.in.u8());
    if (mode == ETextMode::PrivateMessageSent)
        return talkInPrivate(request);
    if (mode == ETextMode::ChannelStatement) {
        const int channel = request.in.u16();
        const QString text = request.in.text();
        if (!isDealtWith(world.magicWords, request, text))
            sayInChannel(world, request.player, channel, text);
        return;
    }
    refuseUnless(mode == ETextMode::SpeechToNpc || (mode >= ETextMode::Say && mode <= ETextMode::Yell));
    const QString text = request.in.text();
    if (isDealtWith(world.magicWords, request, text))
        return;
    if (mode != ETextMode::SpeechToNpc)
        say(world, request.player, mode, text);
    const bool isForNobody = mode == ETextMode::SpeechToNpc && !request.player.client.listener;
    letBystandersHear(world, request.player, mode, text);
    // Unless that was a greeting.
    refuseUnless(!isForNobody || request.player.client.listener,
                 "Nobody is listening. Walk up to somebody and say hi.");
}

}

TByteWriter statement(TWorld& world, const TCreature& speaker, ETextMode mode)
{
    constexpr bool WasTraded = false;
    auto out = message(EToClient::Talk);
    if (const TPlayer* const player = speaker.asPlayer())
        return out.u32(world.newStatementId()).text(speaker.name).u8(WasTraded).u16(player->level).u8(mode);
    return out.u32(0).text(speaker.name).u16(0).u8(mode);
}

void say(TWorld& world, const TCreature& speaker, ETextMode mode, const QString& text)
{
    const QByteArray head = statement(world, speaker, mode).position(speaker.position);
    for (TPlayer* player : mode == ETextMode::Yell ? world.players() : world.spectators(speaker.position)) {
        // Who drinks in a fight wants to see himself, not a text.
        if (mode == ETextMode::Potion && player == &speaker)
            continue;
        const bool isMumble = mode == ETextMode::Whisper && !player->position.isNear(speaker.position);
        if ((player->position - speaker.position).manhattanLength() <= YellingRange)
            player->send(TByteWriter().raw(head).text(isMumble ? "..." : text));
    }
}

void addTalk(TWorld& world)
{
    world.on(EFromClient::Talk, talk);
    world.on(EFromClient::PrivateChannel, [](TRequest& request) {
        request.player.send(message(EToClient::PrivateChannel).text(readPartner(request).name));
    });
}

}

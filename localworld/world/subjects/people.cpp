#include "shared/numbers.h"
#include "world/subjects/blessings.h"
#include "world/subjects/fight.h"
#include "world/subjects/shops.h"
#include "world/subjects/talk.h"
#include "world/subjects/walking.h"

#include <QRegularExpression>

namespace localworld {

namespace {

/// In fields.
constexpr int TalkingRange = 4;

/// Clients show a part for a few seconds over the person's head, and then the next one. Short sentences share a part.
QStringList partsOf(const QString& text)
{
    constexpr int LongestPart = 70;
    static const QRegularExpression Pause("(?<=[.?!;]) ");
    QStringList parts;
    for (const QString& sentence : text.split(Pause)) {
        if (!parts.isEmpty() && parts.last().size() + sentence.size() < LongestPart)
            parts.last() += ' ' + sentence;
        else
            parts.append(sentence);
    }
    return parts;
}

void answer(TWorld& world, TCreature& person, TPlayer& player, QString text)
{
    text.replace("%2", velmo::shared::formatNumberWithSeparators(player.bankBalance)).replace("%1", player.name);
    world.turn(person, facingAlong(player.position - person.position));
    QStringList parts = partsOf(text);
    player.send(statement(world, person, ETextMode::NpcSpeechBegin).position(person.position).text(parts.takeFirst()));
    for (const QString& part : parts)
        player.send(statement(world, person, ETextMode::NpcSpeechContinuation).text(part));
}

void endTalk(TPlayer& player)
{
    player.client.listener = nullptr;
    closeShop(player);
}

QString talkAbout(TWorld& world, const TCreature& person, TPlayer& player, const QString& word)
{
    for (const auto& topic : world.topics) {
        if (const QString text = topic(player, person, word); !text.isEmpty())
            return text;
    }
    return {};
}

QString greetingOf(const TCreature& person, const TPlayer& player)
{
    const QString greeting = person.rule ? person.rule->content : "Good day, %1.";
    const auto errand = player.errands.find(person.name);
    const QString word = errand == player.errands.end() ? QString() : '{' + errand->second.word + '}';
    const bool isSaid = word.isEmpty() || greeting.contains(word);
    return isSaid ? greeting : greeting + " And there is the matter of the " + word + '.';
}

void greet(TWorld& world, TCreature& person, TPlayer& player)
{
    endTalk(player);
    player.client.listener = &person;
    const QString text = talkAbout(world, person, player, "hi");
    answer(world, person, player, text.isEmpty() ? greetingOf(person, player) : text);
    if (text.isEmpty() && person.rule && person.rule->has("wordless"))
        player.client.listener = nullptr;
}

void dismiss(TWorld& world, TPlayer& player)
{
    answer(world, *player.client.listener, player, "Fare well, %1.");
    endTalk(player);
}

/// Empty when the word means nothing to the person.
QString actOn(TWorld& world, const TCreature& person, TPlayer& player, const QString& word)
{
    if (const QString text = talkAbout(world, person, player, word); !text.isEmpty())
        return text;
    const auto does = [&](const char* service) { return person.rule && person.rule->has(service); };
    if ((word == "trade" && does("trades")) || (word == "tokens" && does("tokens"))) {
        openShop(world, player);
        return "Have a look.";
    }
    if (word == "heal" && does("heals")) {
        heal(world, player, player.maxHealth);
        world.showEffect(player.position, "Healing");
        return "Be whole again.";
    }
    if (word == "bless" && does("heals"))
        return bless(world, player) ? "Go with one more blessing." : "You have all the blessings that I can give.";
    for (const QString& key : {person.name + ' ' + word, word}) {
        if (const TThing* const line = world.scenery.rules.findOrNull("answer", key))
            return line->content;
    }
    return {};
}

/// Whom a greeting is meant for: who is named in it, else the nearest person, else the one who listens already.
const TCreature* addresseeOf(TWorld& world, const TPlayer& speaker, const QStringList& words)
{
    constexpr int GreetingRange = 3;
    const TCreature* nearest = nullptr;
    const auto distance = [&](const TCreature& other) { return (other.position - speaker.position).manhattanLength(); };
    for (const TCreature* other : world.creatures()) {
        if (other == &speaker || !other->position.isNear(speaker.position, TalkingRange))
            continue;
        const QStringList names = other->name.toLower().split(' ');
        if (std::ranges::any_of(names, [&](const QString& name) { return words.contains(name); }))
            return other;
        if (other->kind == ECreatureKind::Person && other->position.isNear(speaker.position, GreetingRange) &&
            (!nearest || distance(*other) < distance(*nearest)))
            nearest = other;
    }
    return nearest ? nearest : speaker.client.listener;
}

/// Next to another real player, a whole sentence that is said aloud isn't meant for the villager who stands there.
bool isSaidToFriend(TWorld& world, const THeard& heard)
{
    return heard.mode != ETextMode::SpeechToNpc && heard.text.contains(' ') &&
           std::ranges::any_of(world.players(), [&](const TPlayer* other) {
               return other != &heard.speaker && !other->isPlayedByServer() &&
                      other->position.isNear(heard.speaker.position, TalkingRange);
           });
}

void listen(TWorld& world, const THeard& heard)
{
    TCreature& person = heard.listener;
    TPlayer& player = heard.speaker;
    if (person.kind != ECreatureKind::Person)
        return;
    const QStringList words = heard.text.toLower().split(QRegularExpression("\\W+"));
    if (words.contains("hi") || words.contains("hello")) {
        if (addresseeOf(world, player, words) == &person)
            greet(world, person, player);
        return;
    }
    if (player.client.listener != &person)
        return;
    if (words.contains("bye"))
        return dismiss(world, player);
    for (const QString& word : words) {
        if (const QString reply = actOn(world, person, player, word); !reply.isEmpty())
            return answer(world, person, player, reply);
    }
    if (!isSaidToFriend(world, heard))
        answer(world, person, player, "Ask me about my {craft}, the {village} or {work}, or say {bye}.");
}

/// Who stands further away is walked up to, wherever he strolls meanwhile.
void greetPerson(TRequest& request)
{
    TCreature* const person = request.world.creature(request.in.u32());
    refuseUnless(person && person->kind == ECreatureKind::Person, "That is nobody to talk to.");
    if (!person->position.isNear(request.player.position, TalkingRange))
        approach(request, person->position);
    greet(request.world, *person, request.player);
}

void callOut(TWorld& world, TPlayer& player)
{
    constexpr int FirstPause = 2500, Pause = 4000, Hearing = 9;
    if (!world.isLively)
        return;
    qint64 delay = FirstPause;
    for (const TThing& call : world.scenery.rules.all("call")) {
        world.after(std::exchange(delay, delay + Pause), [&world, &player, &call] {
            const TCreature* const caller = world.creature(call.name);
            // Only to him: another player nearby is called as well.
            if (caller && player.isInWorld && caller->position.isNear(player.position, Hearing))
                player.send(statement(world, *caller, ETextMode::Say)
                                .position(caller->position)
                                .text(QString(call.content).replace("%1", player.name)));
        });
    }
}

void noticeWhoLeaves(TWorld& world, TPlayer& player)
{
    if (player.client.listener && !player.client.listener->position.isNear(player.position, TalkingRange))
        dismiss(world, player);
}

}

void addPeople(TWorld& world)
{
    world.heard.push_back([&world](const THeard& heard) { listen(world, heard); });
    world.on(EFromClient::Greet, greetPerson);
    world.on(EFromClient::CloseNpcChannel, [](TRequest& request) { endTalk(request.player); });
    world.reports.push_back(noticeWhoLeaves);
    world.entered.push_back(callOut);
}

}

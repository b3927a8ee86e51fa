#include "world/subjects/blessings.h"
#include "world/subjects/fight.h"
#include "world/subjects/shops.h"
#include "world/subjects/talk.h"

#include <QLocale>
#include <QRegularExpression>

namespace localworld {

namespace {

/// In fields.
constexpr int TalkingRange = 4;

void answer(TWorld& world, TCreature& person, TPlayer& player, QString text)
{
    text.replace("%2", QLocale(QLocale::English).toString(player.bankBalance)).replace("%1", player.name);
    world.turn(person, facingAlong(player.position - person.position));
    player.send(statement(world, person, ETextMode::FromPerson).position(person.position).text(text));
}

void endTalk(TPlayer& player)
{
    player.client.listener = nullptr;
    closeShop(player);
}

void greet(TWorld& world, TCreature& person, TPlayer& player)
{
    endTalk(player);
    player.client.listener = &person;
    answer(world, person, player, person.rule ? person.rule->content : "Good day, %1.");
}

void dismiss(TWorld& world, TPlayer& player)
{
    answer(world, *player.client.listener, player, "Fare well, %1.");
    endTalk(player);
}

/// Empty when the word means nothing to the person.
QString actOn(TWorld& world, const TCreature& person, TPlayer& player, const QString& word)
{
    const auto does = [&](const char* service) { return person.rule && person.rule->has(service); };
    if (word == "trade" && does("trades")) {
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

void listen(TWorld& world, const THeard& heard)
{
    TCreature& person = heard.listener;
    TPlayer& player = heard.speaker;
    if (person.kind != ECreatureKind::Person)
        return;
    const QStringList words = heard.text.toLower().split(QRegularExpression("\\W+"));
    if (!player.client.listener && (words.contains("hi") || words.contains("hello")))
        return greet(world, person, player);
    if (player.client.listener != &person)
        return;
    if (words.contains("bye"))
        return dismiss(world, player);
    for (const QString& word : words) {
        if (const QString reply = actOn(world, person, player, word); !reply.isEmpty())
            return answer(world, person, player, reply);
    }
    answer(world, person, player, "Ask me about my {craft} or the {village}, or say {bye}.");
}

void greetByMenu(TRequest& request)
{
    TCreature* const person = request.world.creature(request.in.u32());
    refuseUnless(person && person->kind == ECreatureKind::Person);
    refuseUnless(person->position.isNear(request.player.position, TalkingRange), "That is too far away.");
    greet(request.world, *person, request.player);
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
    world.on(EFromClient::Greet, greetByMenu);
    world.on(EFromClient::CloseNpcChannel, [](TRequest& request) { endTalk(request.player); });
    world.reports.push_back(noticeWhoLeaves);
}

}

#include "world/subjects/vocations.h"

#include "world/subjects/newcomers.h"

namespace localworld {

namespace {

constexpr int FirstLevelWithVocation = 4;

struct TCalling {
    EVocation vocation;
    const char* life;
};

const std::map<QString, TCalling> Words = {
    {"knight", {EVocation::Knight, "Knights hit from near, and take the most blows."}},
    {"paladin", {EVocation::Paladin, "Paladins shoot from afar, and know some magic."}},
    {"sorcerer", {EVocation::Sorcerer, "Sorcerers burn whole packs with spells, and fall quickly."}},
    {"druid", {EVocation::Druid, "Druids heal themselves and their friends, and strike with ice and earth."}},
};

/// What he has been asked about, and would be for good.
struct TOfferedVocation {
    EVocation vocation = EVocation::None;
};

void switchPreset(TPlayer& player)
{
    player.send(message(EToClient::SwitchPreset).u32(int(player.vocation)));
}

void change(TWorld& world, TPlayer& player, EVocation vocation)
{
    player.vocation = vocation;
    player.setLevel(player.level);
    world.showHealth(player);
    world.showEffect(player.position, "Healing");
    switchPreset(player);
    showHint(player, EHint(int(EHint::Knight) + int(vocation) - int(EVocation::Knight)));
}

QString answer(TWorld& world, TPlayer& player, const TCreature& person, const QString& word)
{
    if (person.name != VocationTeacher)
        return {};
    EVocation& offered = player.record<TOfferedVocation>().vocation;
    if (const EVocation vocation = std::exchange(offered, EVocation::None);
        vocation != EVocation::None && word == "yes") {
        change(world, player, vocation);
        return QString("Then go, %1, and be a good %2.").arg("%1", player.vocationName().toLower());
    }
    const auto chosen = Words.find(word);
    if (word != "vocation" && chosen == Words.end())
        return {};
    if (player.vocation != EVocation::None)
        return QString("You are a %1, and it suits you.").arg(player.vocationName().toLower());
    if (!mayChooseVocation(player))
        return QString("Come back with level %1. First find out what you don't want to be.")
            .arg(FirstLevelWithVocation);
    if (chosen == Words.end())
        return "Will you be a {knight}, a {paladin}, a {sorcerer} or a {druid}? Name one, and I tell you of that life.";
    offered = chosen->second.vocation;
    return QString("%1 A %2, for the rest of your days? Say {yes}, or name another.").arg(chosen->second.life, word);
}

}

bool mayChooseVocation(const TPlayer& player)
{
    return player.vocation == EVocation::None && player.level >= FirstLevelWithVocation;
}

void addVocations(TWorld& world)
{
    world.topics.push_back([&world](TPlayer& player, const TCreature& person, const QString& word) {
        return answer(world, player, person, word);
    });
    // Who began without one has a preset of his own name, to which his client has just gone back.
    world.entered.push_back([](TWorld&, TPlayer& player) {
        if (player.vocation != EVocation::None && player.rule->value("vocation") == "none")
            switchPreset(player);
    });
}

}

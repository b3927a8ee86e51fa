#include "world/subjects/vocations.h"

#include "world/subjects/newcomers.h"

namespace localworld {

namespace {

constexpr int FirstLevelWithVocation = 4;

const std::map<QString, EVocation> Words = {{"knight", EVocation::Knight},
                                            {"paladin", EVocation::Paladin},
                                            {"sorcerer", EVocation::Sorcerer},
                                            {"druid", EVocation::Druid}};

/// What he has been asked about, and would be for good.
struct TOfferedVocation {
    EVocation vocation = EVocation::None;
};

void change(TWorld& world, TPlayer& player, EVocation vocation)
{
    player.vocation = vocation;
    player.setLevel(player.level);
    world.showHealth(player);
    world.showEffect(player.position, "Healing");
    player.send(message(EToClient::SwitchPreset).u32(int(vocation)));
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
        return "Will you be a {knight}, a {paladin}, a {sorcerer} or a {druid}? Think first. I only have one scroll.";
    offered = chosen->second;
    return QString("A %1, for the rest of your days? Say {yes}, or name another.").arg(word);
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
}

}

#include "world/subjects/vocations.h"

#include "world/subjects/newcomers.h"

namespace localworld {

namespace {

constexpr int FirstLevelWithVocation = 4;

const std::map<QString, EVocation> Words = {{"knight", EVocation::Knight},
                                            {"paladin", EVocation::Paladin},
                                            {"sorcerer", EVocation::Sorcerer},
                                            {"druid", EVocation::Druid}};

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
    const auto chosen = Words.find(word);
    if (person.name != VocationTeacher || (word != "vocation" && chosen == Words.end()))
        return {};
    if (player.vocation != EVocation::None)
        return QString("You are a %1, and it suits you.").arg(player.vocationName().toLower());
    if (!mayChooseVocation(player))
        return QString("Come back with level %1. First find out what you don't want to be.")
            .arg(FirstLevelWithVocation);
    if (chosen == Words.end())
        return "Will you be a {knight}, a {paladin}, a {sorcerer} or a {druid}? Think first. I only have one scroll.";
    change(world, player, chosen->second);
    return QString("Then go, %1, and be a good %2.").arg("%1", word);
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

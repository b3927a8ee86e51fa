#include "whole/localworld.h"

#include "things/thingtable.h"
#include "tutorial/tutorialplay.h"
#include "world/subjects/dailyreward.h"

namespace localworld {

namespace {

QJsonObject describe(TWorld& world, TPlayer& character)
{
    enum EReward { Collected, Waiting };
    const auto& [head, torso, legs, detail] = character.outfit.colours;
    return {{"level", character.level},
            {"vocation", character.vocationName()},
            {"ismale", !character.isFemale},
            {"outfitid", character.outfit.look},
            {"headcolor", head},
            {"torsocolor", torso},
            {"legscolor", legs},
            {"detailcolor", detail},
            {"addonsflags", character.outfit.addons},
            {"dailyrewardstate", isRewardWaiting(world, character) ? Waiting : Collected}};
}

}

TLocalWorld::TLocalWorld()
{
    for (const char* name : WorldNames)
        openWorld(name);

    web.login.describeCharacter = [this](const TAccount::TCharacter& character) {
        TWorld& world = server(character.world).world;
        return describe(world, characterNamed(world, character.name));
    };
    web.recordings = {{"tutorial.dmp", [] { return tutorial().recording; }},
                      {"tutorial-hints.json", [] { return tutorial().hints; }}};
    web.countPlayersOnline = [this] { return countPlayersOnline(); };
    const TThingTable things;
    for (const TThing& outfit : things.all("outfit"))
        if (outfit.has("race"))
            web.races.push_back(outfit.id);
}

std::shared_ptr<const TSessionRecording> TLocalWorld::record(const QString& characterName)
{
    for (const TAccount& account : web.login.accounts->all) {
        for (const TAccount::TCharacter& character : account.characters) {
            if (character.name.compare(characterName, Qt::CaseInsensitive) != 0)
                continue;
            TWorldServer& home = server(character.world);
            return home.record(characterNamed(home.world, character.name), character.world);
        }
    }
    throw std::runtime_error("No account has a character called " + characterName.toStdString() + ".");
}

void TLocalWorld::openWorld(const QString& name)
{
    using enum TWorldServer::EConnectionType;
    TWorldServer& world = servers.try_emplace(name, 1, web.login.accounts).first->second;
    if (!world.listen(Protected) || !world.listen(Unprotected))
        throw std::runtime_error("No ports for the world " + name.toStdString());
    world.world.hasOptionalPvp = world.world.hostsTournament = hasOptionalPvp(name);
    world.admits = [this, name](const QString& sessionKey, const QString& characterName) {
        return web.login.accountThatMayPlay(sessionKey, characterName, name) != nullptr;
    };
    world.world.storePicturesUrl = web.storePicturesUrl().toString();
    web.login.worlds.push_back({name, world.port(Protected), world.port(Unprotected), world.world.hasOptionalPvp});
}

int TLocalWorld::countPlayersOnline()
{
    int count = 0;
    for (auto& [name, each] : servers)
        count += int(each.world.players().size());
    return count;
}

}

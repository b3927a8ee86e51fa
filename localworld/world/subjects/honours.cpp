#include "world/subjects/honours.h"

#include "things/spaced.h"
#include "world/subjects/belongings.h"
#include "world/subjects/bestiary.h"
#include "world/subjects/characters.h"
#include "world/subjects/dailyreward.h"
#include "world/subjects/exploring.h"
#include "world/subjects/houses.h"
#include "world/subjects/looking.h"
#include "world/subjects/outfits.h"
#include "world/subjects/quests.h"

namespace localworld {

namespace {

constexpr qint64 Day = 24 * 60 * 60;
constexpr const char* AchievementKinds[] = {"found", "secret"};

struct TDeeds {
    std::map<QString, int> counts;
    std::set<QString> readTexts;
    QString district;
};

int knownRaces(TWorld& world, TPlayer& player)
{
    return int(std::ranges::count_if(world.scenery.rules.all("monster"),
                                     [&](const TThing& race) { return isKnownCompletely(player, race); }));
}

bool isRichest(TWorld& world, TPlayer& player)
{
    const auto goldOf = [&](const TPlayer& owner) { return owner.bankBalance + cashOf(world, owner); };
    const qint64 gold = goldOf(player);
    return std::ranges::none_of(world.characters(), [&](const TPlayer& other) {
        return &other != &player && homeOf(other) == homeOf(player) && goldOf(other) >= gold;
    });
}

bool ownsAllMounts(const TWorld& world, TPlayer& player)
{
    return std::ranges::all_of(outfitChoices(world.scenery, "mount"),
                               [&](const auto& mount) { return owns(player, mount.first); });
}

/// What a line of the table may ask for, with the number behind the word.
struct TCondition {
    const char* property;
    bool (*isFulfilled)(TWorld& world, TPlayer& player, int number);
};
constexpr TCondition Conditions[] = {
    {"quest", [](TWorld&, TPlayer& player, int quest) { return hasFinishedQuest(player, quest); }},
    {"knows", [](TWorld& world, TPlayer& player, int races) { return knownRaces(world, player) >= races; }},
    {"explores", [](TWorld&, TPlayer& player, int areas) { return exploredAreas(player) >= areas; }},
    {"rewards", [](TWorld& world, TPlayer& player, int count) { return collectedRewards(world, player) >= count; }},
    {"streak", [](TWorld& world, TPlayer& player, int days) { return rewardStreak(world, player) >= days; }},
    {"mounts", [](TWorld& world, TPlayer& player, int) { return ownsAllMounts(world, player); }},
    {"houses", [](TWorld&, TPlayer& player, int count) { return player.record<TTenancy>().houses >= count; }},
    {"richest", [](TWorld& world, TPlayer& player, int) { return isRichest(world, player); }},
};

bool isFulfilled(TWorld& world, TPlayer& player, const TThing& honour)
{
    if (const QString deed = spaced(honour.value("did")); !deed.isEmpty()) {
        const auto& counts = player.record<TDeeds>().counts;
        const auto done = counts.find(deed);
        return done != counts.end() && done->second >= std::max(1, honour.value("times").toInt());
    }
    return std::ranges::any_of(Conditions, [&](const TCondition& condition) {
        const QString number = honour.value(condition.property);
        return !number.isEmpty() && condition.isFulfilled(world, player, number.toInt());
    });
}

bool isEarnedBy(TWorld& world, TPlayer& player, const TThing& honour)
{
    return honour.value("by").split(',').contains(player.name.section(' ', 0, 0)) || isFulfilled(world, player, honour);
}

/// The achievements that somebody begins with were found in the months before.
void beginHonours(TWorld& world, TPlayer& player, THonours& honours)
{
    qint64 found = world.startDate;
    for (const char* kind : AchievementKinds) {
        for (const TThing& achievement : world.scenery.rules.all(kind)) {
            found -= 9 * Day;
            if (isEarnedBy(world, player, achievement))
                honours.achievements[achievement.id] = found;
        }
    }
    for (const TThing& title : world.scenery.rules.all("title")) {
        if (!isEarnedBy(world, player, title))
            continue;
        honours.titles.insert(title.id);
        if (title.has("worn"))
            honours.wornTitle = title.id;
    }
}

/// The text of an achievement that everybody knows is in the assets.
const TThing& describedAchievement(const TWorld& world, const TThing& achievement)
{
    const auto& known = world.scenery.things.all("achievement");
    const auto found = std::ranges::find(known, achievement.id, &TThing::id);
    return found == known.end() ? achievement : *found;
}

void awardAchievements(TWorld& world, TPlayer& player, THonours& honours)
{
    for (const char* kind : AchievementKinds) {
        for (const TThing& achievement : world.scenery.rules.all(kind)) {
            if (honours.achievements.contains(achievement.id) || !isFulfilled(world, player, achievement))
                continue;
            honours.achievements[achievement.id] = world.date();
            player.tell(ETextMode::Event, QString("Achievement: %1%2 %3")
                                              .arg(achievement.name, achievement.name.endsWith('?') ? "" : ".",
                                                   describedAchievement(world, achievement).content));
            player.announce(EEvent::Achievement);
        }
    }
}

void awardTitles(TWorld& world, TPlayer& player, THonours& honours)
{
    for (const TThing& title : world.scenery.rules.all("title")) {
        const bool isOwned = honours.titles.contains(title.id);
        if (isOwned && title.has("permanent"))
            continue;
        const bool isEarned = isFulfilled(world, player, title);
        if (isEarned == isOwned)
            continue;
        if (isEarned)
            honours.titles.insert(title.id);
        else
            honours.titles.erase(title.id);
        player.tell(ETextMode::Event,
                    QString(isEarned ? "You have earned the title \"%1\"." : "The title \"%1\" is no longer yours.")
                        .arg(title.name));
    }
}

// Deeds that are seen from here

void noteUse(TRequest& request, const TObject& object)
{
    constexpr int MinutesOfNight = 5 * 60;
    noteDeed(request.player, "use " + object.type->name);
    if (object.type->name == "violin" && request.world.minuteOfDay() < MinutesOfNight)
        noteDeed(request.player, "play at night");
    const QString text = object.author.isEmpty() ? inscriptionOf(object) : QString();
    if (!text.isEmpty() && request.player.record<TDeeds>().readTexts.insert(text).second)
        noteDeed(request.player, "read");
}

void noteWay(TWorld& world, TPlayer& player)
{
    const TPosition& field = player.position;
    if (world.fields[field].find("hole in the ground")) {
        noteDeed(player, "fall");
        const TObjects carried = player.carried();
        if (std::ranges::none_of(carried, [](const auto& object) { return object->type->name == "rope"; }))
            noteDeed(player, "fall without a rope");
    }
    const TMapDistrict* const district = world.scenery.map.districtAt({field.x, field.y, field.z});
    if (!district)
        return;
    const QString left = std::exchange(player.record<TDeeds>().district, district->name);
    if (left.isEmpty() || left == district->name)
        return;
    noteDeed(player, "leave " + left);
    noteDeed(player, "reach " + district->name);
}

void noteDragons(TWorld& world)
{
    // What a client shows of the map it holds.
    constexpr QRect Sight(-7, -5, 15, 11);
    for (TPlayer* const player : world.players()) {
        if (std::ranges::any_of(world.creatures(), [&](const TCreature* creature) {
                return creature->name == "Dragon" && creature->position.z == player->position.z &&
                       Sight.contains(creature->position - player->position);
            }))
            noteDeed(*player, "see a dragon");
    }
}

}

void noteDeed(TPlayer& player, const QString& deed)
{
    ++player.record<TDeeds>().counts[deed];
}

THonours& honoursOf(TWorld& world, TPlayer& player)
{
    struct TRecord {
        std::optional<THonours> honours;
    };
    auto& honours = player.record<TRecord>().honours;
    if (!honours) {
        honours.emplace();
        beginHonours(world, player, *honours);
    } else if (player.isInWorld) {
        awardAchievements(world, player, *honours);
        awardTitles(world, player, *honours);
    }
    return *honours;
}

void findAllAchievements(TWorld& world, TPlayer& player)
{
    for (const char* kind : AchievementKinds) {
        for (const TThing& achievement : world.scenery.rules.all(kind))
            honoursOf(world, player).achievements[achievement.id] = world.date();
    }
}

QString wornTitle(TWorld& world, TPlayer& player)
{
    const THonours& honours = honoursOf(world, player);
    const auto& titles = world.scenery.rules.all("title");
    const auto title = std::ranges::find(titles, honours.wornTitle, &TThing::id);
    return honours.titles.contains(honours.wornTitle) ? title->name : QString();
}

int achievementPoints(TWorld& world, TPlayer& player)
{
    int points = 0;
    const auto& found = honoursOf(world, player).achievements;
    for (const char* kind : AchievementKinds) {
        for (const TThing& achievement : world.scenery.rules.all(kind)) {
            const int grade = describedAchievement(world, achievement).value("grade").toInt();
            points += found.contains(achievement.id) ? grade * grade : 0;
        }
    }
    return points;
}

std::vector<const TThing*> badgesOf(TWorld& world, const TAccount& account)
{
    std::vector<const TThing*> badges;
    for (const TThing& badge : world.scenery.rules.all("badge")) {
        const auto isEarned = [&](const TAccount::TCharacter& character) {
            TPlayer* const owner = world.character(character.name);
            return owner && isEarnedBy(world, *owner, badge);
        };
        if (std::ranges::any_of(account.characters, isEarned))
            badges.push_back(&badge);
    }
    return badges;
}

int loyaltyOf(const TAccount& account)
{
    return account.isPremium() ? 1500 : 0;
}

QString loyaltyTitle(qint64 points)
{
    constexpr const char* Titles[] = {"", "Guest of Velm", "Regular of Velm", "Fixture of Velm"};
    return Titles[std::min<qint64>(points / 500, std::size(Titles) - 1)];
}

void addHonours(TWorld& world)
{
    constexpr int Second = 1000;
    world.every(Second, [&world] {
        noteDragons(world);
        // This awards what each has earned meanwhile, and tells him of it.
        for (TPlayer* const player : world.players())
            honoursOf(world, *player);
    });
    world.visited.push_back(noteWay);
    // Who dies or leaves hasn't come back from there.
    world.leaving.push_back([](TWorld&, TPlayer& player) { player.record<TDeeds>().district.clear(); });
    world.killed.push_back([](const TKill& kill) {
        if (kill.killer)
            noteDeed(*kill.killer, "kill " + kill.victim.name);
    });
    world.heard.push_back([](const THeard& words) { noteDeed(words.speaker, "talk to " + words.listener.name); });
    world.usedUp.push_back([&world](TPlayer& player, const TObjectType& type) {
        if (world.scenery.rules.findOrNull("potion", type.name))
            noteDeed(player, "drink");
    });
    // Before whatever happens with it, unless a quest takes it.
    world.uses.insert(world.uses.begin(), [](TRequest& request, TObject& object) {
        noteUse(request, object);
        // There is nothing else to do with them.
        return object.type->name == "well" || object.type->name == "bed";
    });
}

}

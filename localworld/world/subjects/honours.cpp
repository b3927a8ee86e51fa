#include "world/subjects/honours.h"

#include "world/subjects/quests.h"

namespace localworld {

namespace {

/// What the tables give was earned in the last months, one thing every few days.
constexpr qint64 Day = 24 * 60 * 60;

void readTables(TWorld& world, const TPlayer& player, THonours& honours)
{
    qint64 found = world.startDate;
    for (const char* kind : {"found", "secret"}) {
        for (const TThing& achievement : world.scenery.rules.all(kind)) {
            found -= 9 * Day;
            if (isEarnedBy(achievement, player.name))
                honours.achievements[achievement.id] = found;
        }
    }
    for (const TThing& title : world.scenery.rules.all("title")) {
        if (!isEarnedBy(title, player.name))
            continue;
        honours.titles.insert(title.id);
        if (title.has("worn"))
            honours.wornTitle = title.id;
    }
}

}

bool isEarnedBy(const TThing& honour, const QString& characterName)
{
    return honour.value("by").split(',').contains(characterName.section(' ', 0, 0));
}

THonours& honoursOf(TWorld& world, TPlayer& player)
{
    struct TRecord {
        std::optional<THonours> honours;
    };
    auto& honours = player.record<TRecord>().honours;
    if (!honours) {
        honours.emplace();
        readTables(world, player, *honours);
    }
    for (const TThing& title : world.scenery.rules.all("title")) {
        if (hasFinishedQuest(player, title.value("quest").toInt()))
            honours->titles.insert(title.id);
    }
    return *honours;
}

QString wornTitle(TWorld& world, TPlayer& player)
{
    const int worn = honoursOf(world, player).wornTitle;
    const auto& titles = world.scenery.rules.all("title");
    const auto title = std::ranges::find(titles, worn, &TThing::id);
    return title == titles.end() ? QString() : title->name;
}

std::vector<const TThing*> badgesOf(TWorld& world, const TPlayer& player)
{
    std::vector<const TThing*> badges;
    for (const TThing& badge : world.scenery.rules.all("badge")) {
        const auto isEarned = [&](const TAccount::TCharacter& character) { return isEarnedBy(badge, character.name); };
        if (std::ranges::any_of(player.account->characters, isEarned))
            badges.push_back(&badge);
    }
    return badges;
}

}

#include "accounts/accounts.h"
#include "world/subjects/bestiary.h"
#include "world/subjects/characters.h"
#include "world/subjects/honours.h"

#include <cmath>

namespace localworld {

namespace {

constexpr const char* Categories[] = {"Experience",     "Magic Level",  "Fist Fighting",     "Club Fighting",
                                      "Sword Fighting", "Axe Fighting", "Distance Fighting", "Shielding",
                                      "Fishing",        "Achievements", "Charm Points",      "Loyalty"};
constexpr int CategoryCount = int(std::size(Categories));
constexpr int FirstSkill = 2, LastSkill = 9, AchievementPoints = 10, CharmPoints = 11, Loyalty = 12;
/// On each list that has both, she is one place better than whoever looks.
constexpr const char* Rival = "Tova Ashdown";

struct TRanked {
    QString name;
    QString world;
    /// As messages tell it.
    int vocation = 0;
    int level = 0;
    std::array<qint64, CategoryCount> scores{};
};

/// What everybody on a page must fulfil.
struct TFilter {
    static constexpr int All = -1;

    QString world;
    int vocation = All;
    /// All if there are none. A byte for each, as messages tell them.
    QByteArray worldTypes;
    int protection = All;

    bool accepts(const TRanked& ranked) const
    {
        return acceptsWorld(ranked.world) && (vocation == All || ranked.vocation % 10 == vocation);
    }

private:
    bool acceptsWorld(const QString& name) const
    {
        constexpr char OpenPvp = 0, OptionalPvp = 1;
        constexpr int Protected = 1;
        return (world.isEmpty() || name == world) && (protection == All || protection == Protected) &&
               (worldTypes.isEmpty() || worldTypes.contains(hasOptionalPvp(name) ? OptionalPvp : OpenPvp));
    }
};

/// Ranks the characters that there are among many whom nobody meets.
class THighscores {
public:
    explicit THighscores(TWorld& world) : world(world)
    {
        for (const char* worldName : WorldNames)
            inventPeople(worldName);
        world.on(EFromClient::Highscores, [this](TRequest& request) { answer(request); });
    }

private:
    static constexpr int PeopleInEachWorld = 1500;
    static constexpr int MillisecondsOfList = 300'000;

    void inventPeople(const QString& worldName)
    {
        const std::vector<TThing>& names = world.scenery.rules.all("name");
        const int count = int(names.size());
        for (int place = 1; place <= PeopleInEachWorld; ++place) {
            // It goes on from world to world, so that nobody is in both.
            const int number = int(invented.size());
            const QString& firstName = names[size_t(number % count)].name;
            const QString& lastName = names[size_t((number + number / count) % count)].content;
            TRanked ranked{.name = firstName + ' ' + lastName, .world = worldName};
            ranked.level = std::max(8, int(220 - 5.6 * std::pow(std::log(place), 2)));
            const auto vocation = EVocation(1 + number * 7 % 4);
            ranked.vocation = int(vocation) + (ranked.level >= 50 ? 10 : 0);
            ranked.scores = scoresOf(ranked.level, vocation, number);
            invented.push_back(ranked);
        }
    }

    /// The skills are as `setSkills` makes them for characters.
    static std::array<qint64, CategoryCount> scoresOf(int level, EVocation vocation, int number)
    {
        const bool isMage = vocation >= EVocation::Sorcerer;
        std::array<qint64, CategoryCount> scores;
        scores.fill(10 + level / (isMage ? 10 : 3));
        const auto skill = [&](ESkill which) -> qint64& { return scores[FirstSkill - 1 + size_t(which)]; };
        skill(ESkill::Magic) = level / (isMage ? 2 : 6);
        if (!isMage)
            skill(vocation == EVocation::Paladin ? ESkill::Distance : ESkill::Sword) += level / 2;
        if (vocation == EVocation::Knight)
            skill(ESkill::Shielding) += level / 2;
        scores[0] = TPlayer::experienceOfLevel(level) + number % 97;
        scores[9] = level / 4;
        scores[10] = level * 10;
        scores[11] = level * (1 + number % 20);
        return scores;
    }

    TRanked rankedOf(TPlayer& player)
    {
        TRanked ranked{player.name, homeOf(player), player.vocationNumber(), player.level,
                       scoresOf(player.level, player.vocation, 0)};
        ranked.scores[0] = player.experience;
        for (size_t skill = 0; skill < player.skills.size(); ++skill)
            ranked.scores[FirstSkill - 1 + skill] = player.skills[skill].level;
        ranked.scores[AchievementPoints - 1] = achievementPoints(world, player);
        ranked.scores[CharmPoints - 1] = charmPointsOf(player);
        ranked.scores[Loyalty - 1] = loyaltyOf(*player.account);
        return ranked;
    }

    void makeAnew()
    {
        ranked = invented;
        for (TPlayer& player : world.characters())
            ranked.push_back(rankedOf(player));
        madeAt = world.now();
    }

    void answer(TRequest& request)
    {
        enum EType { Page, OwnRank };
        TByteReader& in = request.in;
        const int type = in.u8();
        const int category = std::clamp<int>(in.u8(), 1, CategoryCount);
        TFilter filter;
        filter.vocation = int(in.u32());
        filter.world = in.text();
        if (filter.world == "OWN")
            filter.world = homeOf(request.player);
        filter.worldTypes = in.raw(in.u8());
        filter.protection = qint8(in.u8());
        const int wantedPage = type == Page ? in.u16() : 1;
        const int pageSize = std::max<int>(1, in.u8());

        if (ranked.empty() || world.now() >= madeAt + MillisecondsOfList)
            makeAnew();
        std::vector<TRanked*> list;
        for (TRanked& candidate : ranked) {
            if (filter.accepts(candidate))
                list.push_back(&candidate);
        }
        std::ranges::stable_sort(list, std::greater(), [&](const TRanked* one) { return one->scores[category - 1]; });
        placeRival(list, request.player.name, category);
        const auto own = std::ranges::find(list, request.player.name, &TRanked::name);
        const int ownIndex = own == list.end() ? -1 : int(own - list.begin());
        const int pageCount = std::max(1, int((list.size() + pageSize - 1) / pageSize));
        const int page =
            type == OwnRank && ownIndex >= 0 ? ownIndex / pageSize + 1 : std::clamp(wantedPage, 1, pageCount);
        const int first = (page - 1) * pageSize;
        const int count = std::min(pageSize, int(list.size()) - first);

        constexpr int Done = 0;
        auto out = message(EToClient::Highscores).u8(Done);
        writeFilters(out, filter, category);
        out.u16(page).u16(pageCount).u8(count);
        for (int index = first; index < first + count; ++index)
            writeEntry(out, *list[size_t(index)], index + 1, category, index == ownIndex);
        const bool isOnPage = ownIndex >= first && ownIndex < first + count;
        const bool isSkill = category >= FirstSkill && category <= LastSkill;
        out.u8(quint8(isOnPage ? ownIndex - first : -1)).u8(category == Loyalty).u8(isSkill ? 0 : 1);
        request.player.send(out.u32(quint32(world.startDate + madeAt / 1000)));
    }

    static void placeRival(std::vector<TRanked*>& list, const QString& player, int category)
    {
        const auto own = std::ranges::find(list, player, &TRanked::name);
        const auto rival = std::ranges::find(list, Rival, &TRanked::name);
        if (own == list.end() || rival == list.end() || own == rival)
            return;
        (*rival)->level = (*own)->level;
        (*rival)->scores[category - 1] = (*own)->scores[category - 1];
        if (rival < own)
            std::rotate(rival, rival + 1, own);
        else
            std::rotate(own, rival, rival + 1);
    }

    static void writeFilters(TByteWriter& out, const TFilter& filter, int category)
    {
        constexpr std::pair<int, const char*> Vocations[] = {
            {TFilter::All, "All vocations"}, {0, "None"}, {1, "Knight"}, {2, "Paladin"}, {3, "Sorcerer"}, {4, "Druid"}};
        out.u8(std::size(WorldNames));
        for (const char* worldName : WorldNames)
            out.text(worldName);
        out.text(filter.world).u8(filter.worldTypes.size()).raw(filter.worldTypes);
        out.u8(quint8(filter.protection)).u8(std::size(Vocations));
        for (const auto& [id, name] : Vocations)
            out.u32(quint32(id)).text(name);
        out.u32(quint32(filter.vocation)).u8(CategoryCount);
        for (int id = 1; id <= CategoryCount; ++id)
            out.u8(id).text(Categories[id - 1]);
        out.u8(category);
    }

    static void writeEntry(TByteWriter& out, const TRanked& entry, int rank, int category, bool isOwn)
    {
        const qint64 score = entry.scores[category - 1];
        const QString title = category == Loyalty ? loyaltyTitle(score) : QString();
        out.u32(rank).text(entry.name).text(title).u8(entry.vocation);
        out.text(entry.world).u16(entry.level).u8(isOwn).u64(quint64(score));
    }

    TWorld& world;
    std::vector<TRanked> invented;
    std::vector<TRanked> ranked;
    qint64 madeAt = 0;
};

}

void addHighscores(TWorld& world)
{
    world.add<THighscores>();
}

}

#include "world/subjects/exploring.h"

#include "shared/numbers.h"
#include "world/subjects/belongings.h"
#include "world/subjects/bestiary.h"
#include "world/subjects/condition.h"

/// What the encyclopedia's map tells a player: the points that he can find, gifts that bring creatures back sooner, who
/// lives where, and ways under the ground.
namespace localworld {

namespace {

/// The kinds of a map message, as the protocol counts.
enum class EMapNews : quint8 {
    Progress = 1,
    Viewpoints = 5,
    Passage = 6,
    Creatures = 7,
    RaceSeen = 8,
    Donations = 9,
    PlayerArea = 10
};
enum class EAreaState : quint8 { Known = 1, Begun, Explored };
/// How often a race is seen in a district.
enum class EOccurrence : quint8 { Common, Rare, Visitor };

constexpr int ViewpointsPerDistrict = 7;
constexpr qint64 WantedDonation = 5000;

struct TViewpoint {
    int district = 0;
    TPosition field;
    QString text;
};

struct TPassage {
    TPosition field;
    int district = 0;
};

struct TDiscoveries {
    explicit TDiscoveries(const TPlayer& player);

    int countIn(int district) const
    {
        return int(std::ranges::count_if(found, [&](int viewpoint) { return viewpoint / 10 == district; }));
    }
    bool isComplete(int district) const { return countIn(district) == ViewpointsPerDistrict; }

    /// By their numbers, which begin with that of the district.
    std::set<int> found;
    /// The district that is being explored, or 0.
    int goal = 0;
};

TDiscoveries::TDiscoveries(const TPlayer& player)
{
    if (player.name == "Aldric")
        found = {11, 12, 13, 14, 15, 16, 17, 21, 22, 23};
}

class TExploring {
public:
    explicit TExploring(TWorld& world);

private:
    void act(TRequest& request);
    void explore(TPlayer& player, int district);
    void donate(TPlayer& player, int regionId, qint64 gold);
    void look(TPlayer& player);
    void find(TPlayer& player, int number, const TViewpoint& viewpoint);
    void remember(const TKill& kill);

    void greet(TPlayer& player);
    void report(TPlayer& player);
    QByteArray progressOf(const TDiscoveries& discoveries) const;
    QByteArray viewpointsOf(const TDiscoveries& discoveries) const;
    QByteArray creaturesFor(TPlayer& player) const;
    QByteArray donations() const;

    TWorld& world;
    const TLocalMap& map = world.scenery.map;
    std::map<int, TViewpoint> viewpoints;
    std::vector<TPassage> passages;
    /// Of each district, by numbers.
    std::map<int, std::map<int, EOccurrence>> races;
    /// Of each region.
    std::map<int, qint64> donated;
};

TByteWriter news(EMapNews kind)
{
    return message(EToClient::CyclopediaMapData).u8(kind);
}

TExploring::TExploring(TWorld& world) : world(world)
{
    const auto fieldOf = [&](const TThing& line) {
        const QStringList numbers = line.name.split(',');
        return TPosition{map.area().x() + numbers.value(0).toInt(), map.area().y() + numbers.value(1).toInt(),
                         numbers.value(2).toInt()};
    };
    for (const TThing& line : world.scenery.rules.all("viewpoint"))
        viewpoints[line.id] = {line.id / 10, fieldOf(line), line.content};
    for (const TThing& line : world.scenery.rules.all("passage"))
        passages.push_back({fieldOf(line), line.content.toInt()});
    for (const TThing& race : world.scenery.rules.all("monster")) {
        for (const TMapDistrict& district : map.districts()) {
            for (const auto& [property, occurrence] : {std::pair("lives", EOccurrence::Common),
                                                       {"rare", EOccurrence::Rare},
                                                       {"visits", EOccurrence::Visitor}}) {
                if (listed(race, property).contains(district.name))
                    races[district.id][race.id] = occurrence;
            }
        }
    }

    world.on(EFromClient::CyclopediaMapAction, "Map", [this](TRequest& request) { act(request); });
    world.entered.push_back([this](TWorld&, TPlayer& player) { greet(player); });
    world.visited.push_back([this](TWorld&, TPlayer& player) { look(player); });
    world.reports.push_back([this](TWorld&, TPlayer& player) { report(player); });
    world.killed.push_back([this](const TKill& kill) { remember(kill); });
}

void TExploring::act(TRequest& request)
{
    enum { Explore, Donate };
    const int action = request.in.u8();
    const int place = request.in.u16();
    if (action == Explore)
        explore(request.player, place);
    else if (action == Donate)
        donate(request.player, place, request.in.u32());
}

void TExploring::explore(TPlayer& player, int district)
{
    auto& discoveries = player.record<TDiscoveries>();
    refuseUnless(viewpoints.contains(10 * district + 1), "There is nothing to find.");
    refuseUnless(!discoveries.isComplete(district), "You have found everything there.");
    std::erase_if(discoveries.found, [&](int viewpoint) { return viewpoint / 10 == discoveries.goal; });
    discoveries.goal = district;
    look(player);
}

void TExploring::donate(TPlayer& player, int regionId, qint64 gold)
{
    constexpr int HourOfLuck = 3600 * 1000;
    const auto region = std::ranges::find(map.regions(), regionId, &TMapRegion::id);
    refuseUnless(region != map.regions().end() && region->takesGold, "Nobody there knows what to do with gold.");
    qint64& sum = donated[regionId];
    const qint64 accepted = std::min(gold, WantedDonation - sum);
    refuseUnless(accepted > 0, "They have all that they need.");
    pay(world, player, accepted);
    sum += accepted;
    player.tell(
        ETextMode::Event,
        QString("%1 thanks you for %2 gold.").arg(region->name, velmo::shared::formatNumberWithSeparators(accepted)));
    if (sum == WantedDonation)
        world.after(HourOfLuck, [&sum] { sum = 0; });
}

void TExploring::look(TPlayer& player)
{
    constexpr int Sight = 2;
    const auto& discoveries = player.record<TDiscoveries>();
    for (const auto& [number, viewpoint] : viewpoints) {
        if (viewpoint.district == discoveries.goal && !discoveries.found.contains(number) &&
            player.position.isNear(viewpoint.field, Sight))
            find(player, number, viewpoint);
    }
}

void TExploring::find(TPlayer& player, int number, const TViewpoint& viewpoint)
{
    constexpr int ExperiencePerLevel = 50, Reward = 100;
    auto& discoveries = player.record<TDiscoveries>();
    discoveries.found.insert(number);
    const int count = discoveries.countIn(viewpoint.district);
    player.tell(ETextMode::Event, QString("%1 (%2 of %3)").arg(viewpoint.text).arg(count).arg(ViewpointsPerDistrict));
    if (count < ViewpointsPerDistrict)
        return;
    discoveries.goal = 0;
    earnExperience(world, player, ExperiencePerLevel * player.level);
    earn(world, player, Reward);
}

void TExploring::remember(const TKill& kill)
{
    const TPosition& home = kill.victim.home;
    if (const TMapDistrict* const district = map.districtAt({home.x, home.y, home.z}))
        kill.victim.returnsSooner = donated[district->region] == WantedDonation;
    const TThing* const race = world.scenery.rules.findOrNull("monster", kill.victim.name);
    if (kill.killer && race && killsOf(*kill.killer, race->id) == 1)
        kill.killer->send(news(EMapNews::RaceSeen).u16(quint16(race->id)).u8(true));
}

void TExploring::greet(TPlayer& player)
{
    for (const TPassage& passage : passages)
        player.send(news(EMapNews::Passage).position(passage.field).u8(1).u16(quint16(passage.district)));
    player.send(creaturesFor(player));
}

void TExploring::report(TPlayer& player)
{
    const auto tell = [&](EMapNews kind, const QByteArray& text) { player.report(text, quint32(kind)); };
    const auto& discoveries = player.record<TDiscoveries>();
    tell(EMapNews::Progress, progressOf(discoveries));
    tell(EMapNews::Viewpoints, viewpointsOf(discoveries));
    tell(EMapNews::Donations, donations());
    if (const TMapDistrict* const district = map.districtAt({player.position.x, player.position.y, player.position.z}))
        tell(EMapNews::PlayerArea, news(EMapNews::PlayerArea).u16(quint16(district->region)));
}

QByteArray TExploring::progressOf(const TDiscoveries& discoveries) const
{
    std::vector<int> explored, unlockable;
    std::map<int, std::pair<int, int>> foundOfAll;
    for (const TMapDistrict& district : map.districts()) {
        if (!viewpoints.contains(10 * district.id + 1))
            continue;
        (discoveries.isComplete(district.id) ? explored : unlockable).push_back(district.id);
        auto& [found, all] = foundOfAll[district.region];
        found += discoveries.countIn(district.id);
        all += ViewpointsPerDistrict;
    }

    auto out = news(EMapNews::Progress).u16(quint16(foundOfAll.size()));
    for (const auto& [region, counts] : foundOfAll) {
        const auto [found, all] = counts;
        const EAreaState state = found == all ? EAreaState::Explored
                                 : found > 0  ? EAreaState::Begun
                                              : EAreaState::Known;
        out.u16(quint16(region)).u8(state).u8(quint8(100 * found / all));
    }
    for (const auto& districts : {explored, unlockable}) {
        out.u16(quint16(districts.size()));
        for (const int district : districts)
            out.u16(quint16(district));
    }
    return out;
}

QByteArray TExploring::viewpointsOf(const TDiscoveries& discoveries) const
{
    auto out = news(EMapNews::Viewpoints).u16(quint16(discoveries.goal));
    const quint8 count = discoveries.goal ? ViewpointsPerDistrict : 0;
    out.u8(count).u8(count);
    for (const auto& [number, viewpoint] : viewpoints) {
        if (viewpoint.district == discoveries.goal)
            out.position(viewpoint.field).u8(discoveries.found.contains(number));
    }
    return out;
}

QByteArray TExploring::creaturesFor(TPlayer& player) const
{
    auto out = news(EMapNews::Creatures).u8(quint8(races.size()));
    for (const auto& [district, inhabitants] : races) {
        out.u16(quint16(district)).u8(quint8(inhabitants.size()));
        for (const auto& [race, occurrence] : inhabitants)
            out.u16(quint16(race)).u8(killsOf(player, race) > 0).u8(occurrence);
    }
    return out;
}

QByteArray TExploring::donations() const
{
    auto out = news(EMapNews::Donations).u64(WantedDonation);
    const auto takesGold = [](const TMapRegion& region) { return region.takesGold; };
    out.u8(quint8(std::ranges::count_if(map.regions(), takesGold)));
    for (const TMapRegion& region : map.regions()) {
        if (!region.takesGold)
            continue;
        const auto sum = donated.find(region.id);
        const qint64 gold = sum == donated.end() ? 0 : sum->second;
        out.u16(quint16(region.id)).u8(gold == WantedDonation).u64(quint64(gold));
    }
    return out;
}

}

int exploredAreas(TPlayer& player)
{
    const auto& discoveries = player.record<TDiscoveries>();
    const auto& districts = TScenery::instance().map.districts();
    return int(std::ranges::count_if(
        districts, [&](const TMapDistrict& district) { return discoveries.isComplete(district.id); }));
}

void addExploring(TWorld& world)
{
    world.add<TExploring>();
}

}

#include "world/subjects/bestiary.h"

#include "shared/numbers.h"
#include "things/spaced.h"
#include "world/subjects/belongings.h"
#include "world/subjects/condition.h"
#include "world/subjects/fight.h"
#include "world/subjects/purchases.h"

#include <QScopedValueRollback>

namespace localworld {

namespace {

/// How well a player knows a race. Each of the three stages takes more kills.
enum class EKnowledge : quint8 { None, Seen, FirstStage, SecondStage, Complete };
enum class ELootRarity : quint8 { Common, Uncommon, SemiRare, Rare, VeryRare };
enum class EDropCount : quint8 { One, Several };
enum class EMonsterRequest { OfClass, OfRaces };
enum class ECharmAction { Unlock, Assign, Remove };

struct TDifficulty {
    const char* name;
    std::array<int, 3> kills;
    int charmPoints;
};
constexpr TDifficulty Difficulties[] = {
    {"harmless", {1, 3, 5}, 5}, {"trivial", {2, 6, 10}, 10}, {"easy", {3, 8, 15}, 15},
    {"medium", {2, 6, 12}, 25}, {"hard", {1, 4, 8}, 40},     {"challenging", {1, 2, 3}, 80},
};

const QStringList Occurrences = {"common", "uncommon", "rare", "very_rare"};
const QStringList Attacks = {"melee", "ranged", "none"};
/// In the order of the tables and of the protocol.
constexpr const char* ElementNames[] = {"force", "fire", "earth", "energy", "ice", "holy", "death"};

int difficultyOf(const TThing& race)
{
    const auto found = std::ranges::find(Difficulties, race.value("difficulty"), &TDifficulty::name);
    return found == std::end(Difficulties) ? 0 : int(found - Difficulties);
}

QStringList damageTakenBy(const TThing& race)
{
    const QString percents = race.value("takes");
    return (percents.isEmpty() ? "100,100,100,100,100,100,100" : percents).split(',');
}

ELootRarity rarityOf(const TPortion& loot)
{
    return loot.percent >= 40   ? ELootRarity::Common
           : loot.percent >= 20 ? ELootRarity::Uncommon
           : loot.percent >= 10 ? ELootRarity::SemiRare
           : loot.percent >= 3  ? ELootRarity::Rare
                                : ELootRarity::VeryRare;
}

struct TCharm {
    bool isUnlocked = false;
    /// 0 for none.
    int race = 0;
};

/// What a player has found out, and what he has made of it. Everybody but Aldric begins with what his level lets him
/// beat.
struct TBestiaryRecord {
    explicit TBestiaryRecord(const TPlayer& player)
    {
        for (const TThing& race : TScenery::instance().rules.all("monster")) {
            const int difficulty = difficultyOf(race);
            const int all = Difficulties[difficulty].kills.back();
            kills[race.id] = std::min(all, all * player.level / (30 * (difficulty + 1)));
            if (kills[race.id] == all)
                points += Difficulties[difficulty].charmPoints;
        }
        if (player.name == "Aldric")
            beginAsAldric();
    }

    void beginAsAldric()
    {
        const TThingTable& rules = TScenery::instance().rules;
        for (auto& [race, count] : kills)
            count = 0;
        for (const auto& [knowledge, names] :
             {std::pair(EKnowledge::Complete, "Sheep,Pig,Chicken,Dog,Giant Rat,Bat,Wolf,Goblin"),
              {EKnowledge::SecondStage, "Kobold,Bear,Restless Bones"},
              {EKnowledge::FirstStage, "Ghost,Snake"}}) {
            for (const QString& name : QString(names).split(',')) {
                const TThing& race = rules.find("monster", name);
                kills[race.id] = Difficulties[difficultyOf(race)].kills[size_t(knowledge) - 2];
            }
        }
        charms[rules.find("charm", "Thornbite").id] = {true, rules.find("monster", "Wolf").id};
        charms[rules.find("charm", "Deep Cut").id] = {true};
        points = 55;
    }

    EKnowledge knowledgeOf(const TThing& race) const
    {
        const int count = kills.at(race.id);
        const auto& steps = Difficulties[difficultyOf(race)].kills;
        const auto reached = std::ranges::count_if(steps, [&](int step) { return count >= step; });
        return count == 0 ? EKnowledge::None : EKnowledge(reached + 1);
    }

    /// By race.
    std::map<int, int> kills;
    std::map<int, TCharm> charms;
    int points = 0;
    std::vector<int> tracked;
};

class TBestiary {
public:
    explicit TBestiary(TWorld& world) : world(world)
    {
        const auto answer = [&](EFromClient type, void (TBestiary::*operation)(TRequest&)) {
            world.on(type, [this, operation](TRequest& request) { (this->*operation)(request); });
        };
        answer(EFromClient::OpenMonsterCyclopedia, &TBestiary::tellClasses);
        answer(EFromClient::OpenMonsterCyclopediaMonsters, &TBestiary::tellRaces);
        answer(EFromClient::OpenMonsterCyclopediaRace, &TBestiary::tellRace);
        answer(EFromClient::MonsterBonusEffectAction, &TBestiary::changeCharm);
        answer(EFromClient::TrackBestiaryRace, &TBestiary::track);
        world.killed.push_back([this](const TKill& kill) { count(kill); });
        world.damageFactors.push_back(damageTaken);
        world.hurt.push_back([this](const TBlow& blow) { letCharmWork(blow); });
        world.lootFactors.push_back([this](const TPlayer& killer, const TCreature& monster) {
            const TThing* const charm = charmAgainst(const_cast<TPlayer&>(killer), monster);
            return charm && charm->has("lucky") ? 1.5 : 1.0;
        });
        world.reports.push_back([this](TWorld&, TPlayer& player) { reportProgress(player); });
    }

private:
    const std::vector<TThing>& races() const { return world.scenery.rules.all("monster"); }

    const TThing& raceWithId(int id) const
    {
        const auto found = std::ranges::find(races(), id, &TThing::id);
        refuseUnless(found != races().end(), "Nobody has ever seen such a creature.");
        return *found;
    }

    static double damageTaken(const TBlow& blow)
    {
        const QString element = blow.element.name == std::string_view("poison") ? "earth" : blow.element.name;
        const auto* const found = std::ranges::find(ElementNames, element);
        if (!blow.victim.rule || blow.victim.kind != ECreatureKind::Monster || found == std::end(ElementNames))
            return 1;
        return damageTakenBy(*blow.victim.rule)[int(found - ElementNames)].toInt() / 100.0;
    }

    void count(const TKill& kill)
    {
        if (!kill.killer || !kill.victim.rule || kill.victim.rule->kind != "monster")
            return;
        const TThing& race = *kill.victim.rule;
        auto& record = kill.killer->record<TBestiaryRecord>();
        const EKnowledge before = record.knowledgeOf(race);
        ++record.kills[race.id];
        const EKnowledge now = record.knowledgeOf(race);
        if (now == before)
            return;
        kill.killer->send(message(EToClient::MonsterCyclopediaNewDetails).u16(race.id));
        kill.killer->tell(ETextMode::LogText,
                          QString("You have found out more about the %1.").arg(race.name.toLower()));
        if (now == EKnowledge::Complete) {
            record.points += Difficulties[difficultyOf(race)].charmPoints;
            kill.killer->announce(EEvent::BestiaryComplete);
        } else {
            kill.killer->announce(EEvent::BestiaryDetails);
        }
    }

    void tellClasses(TRequest& request)
    {
        const auto& record = request.player.record<TBestiaryRecord>();
        // Of all races, and of those that the player knows.
        std::map<QString, std::pair<int, int>> classes;
        for (const TThing& race : races()) {
            auto& [total, known] = classes[spaced(race.value("class"))];
            ++total;
            known += record.knowledgeOf(race) != EKnowledge::None;
        }
        auto out = message(EToClient::MonsterCyclopedia).u16(classes.size());
        for (const auto& [name, counts] : classes)
            out.text(name).u16(counts.first).u16(counts.second);
        request.player.send(out);
        tellCharms(request.player);
    }

    void tellRaces(TRequest& request)
    {
        const auto& record = request.player.record<TBestiaryRecord>();
        std::vector<const TThing*> listed;
        QString className;
        if (EMonsterRequest(request.in.u8()) == EMonsterRequest::OfClass) {
            className = request.in.text();
            for (const TThing& race : races()) {
                if (spaced(race.value("class")) == className)
                    listed.push_back(&race);
            }
        } else {
            for (int count = request.in.u16(); count > 0; --count)
                listed.push_back(&raceWithId(request.in.u16()));
        }
        std::ranges::stable_sort(listed, {},
                                 [&](const TThing* race) { return record.knowledgeOf(*race) == EKnowledge::None; });
        auto out = message(EToClient::MonsterCyclopediaMonsters).text(className).u16(listed.size());
        for (const TThing* const race : listed) {
            const EKnowledge knowledge = record.knowledgeOf(*race);
            out.u16(race->id).u8(knowledge);
            if (knowledge != EKnowledge::None)
                out.u8(Occurrences.indexOf(race->value("occurrence")));
        }
        request.player.send(out);
    }

    void tellRace(TRequest& request)
    {
        const TThing& race = raceWithId(request.in.u16());
        auto& record = request.player.record<TBestiaryRecord>();
        const EKnowledge knowledge = record.knowledgeOf(race);
        const TDifficulty& difficulty = Difficulties[difficultyOf(race)];
        auto out = message(EToClient::MonsterCyclopediaRace).u16(race.id).text(spaced(race.value("class")));
        out.u8(knowledge).u32(record.kills[race.id]);
        for (const int kills : difficulty.kills)
            out.u16(kills);
        if (knowledge >= EKnowledge::Seen)
            out.u8(&difficulty - Difficulties)
                .u8(Occurrences.indexOf(race.value("occurrence")))
                .raw(loot(race, knowledge));
        if (knowledge >= EKnowledge::FirstStage)
            out.raw(strength(race, difficulty));
        if (knowledge >= EKnowledge::SecondStage)
            out.raw(weaknesses(race));
        if (knowledge == EKnowledge::Complete)
            out.raw(charmOf(request.player, race));
        request.player.send(out);
    }

    /// The rarest things stay a secret for long.
    QByteArray loot(const TThing& race, EKnowledge knowledge) const
    {
        constexpr bool IsOfEvent = false;
        const std::vector<TPortion> portions = world.scenery.portions(race.content);
        TByteWriter out;
        out.u8(portions.size());
        for (const TPortion& portion : portions) {
            const ELootRarity rarity = rarityOf(portion);
            const bool isSecret = rarity == ELootRarity::VeryRare && knowledge < EKnowledge::Complete;
            out.u16(isSecret ? 0 : portion.type->id).u8(rarity).u8(IsOfEvent);
            if (!isSecret)
                out.text(portion.type->name).u8(portion.amount > 1 ? EDropCount::Several : EDropCount::One);
        }
        return out;
    }

    static QByteArray strength(const TThing& race, const TDifficulty& difficulty)
    {
        TByteWriter out;
        out.u16(difficulty.charmPoints).u8(Attacks.indexOf(race.value("attack"))).u8(race.has("casts"));
        out.u32(race.value("health").toInt()).u32(race.value("experience").toInt());
        return out.u16(race.value("speed").toInt()).u16(race.value("armour").toInt());
    }

    static QByteArray weaknesses(const TThing& race)
    {
        constexpr quint8 Healing = 7;
        TByteWriter out;
        const QStringList percents = damageTakenBy(race);
        out.u8(percents.size() + 1);
        for (int element = 0; element < percents.size(); ++element)
            out.u8(element).u16(percents[element].toInt());
        out.u8(Healing).u16(100);
        const QStringList places = listed(race, "lives") + listed(race, "rare") + listed(race, "visits");
        out.u16(places.size());
        for (const QString& place : places)
            out.text(place);
        return out;
    }

    // Charms

    static int removalCost(const TPlayer& player) { return 60 * player.level; }

    static QByteArray charmOf(TPlayer& player, const TThing& race)
    {
        const auto& charms = player.record<TBestiaryRecord>().charms;
        const auto found = std::ranges::find(charms, race.id, [](const auto& charm) { return charm.second.race; });
        if (found != charms.end())
            return TByteWriter().u8(true).u8(found->first).u32(removalCost(player));
        return TByteWriter().u8(false).u8(remainingAssignments(player) > 0);
    }

    static int remainingAssignments(TPlayer& player)
    {
        const auto& charms = player.record<TBestiaryRecord>().charms;
        const int limit = player.account->record<TPurchases>().count(CharmExpansion) ? int(charms.size())
                          : player.account->isPremium()                              ? 4
                                                                                     : 1;
        return limit - int(std::ranges::count_if(charms, [](const auto& charm) { return charm.second.race != 0; }));
    }

    void tellCharms(TPlayer& player) const
    {
        auto& record = player.record<TBestiaryRecord>();
        const std::vector<TThing>& charms = world.scenery.rules.all("charm");
        auto out = message(EToClient::MonsterCyclopediaBonusEffects).u32(record.points).u8(charms.size());
        std::set<int> taken;
        for (const TThing& charm : charms) {
            const TCharm& own = record.charms[charm.id];
            // Clients hear the price only with an assigned charm, and it concerns who is about to assign one.
            const QString price = own.isUnlocked && own.race == 0
                                      ? QString(" Taking it back from a creature costs %1 gold.")
                                            .arg(velmo::shared::formatNumberWithSeparators(removalCost(player)))
                                      : QString();
            out.u8(charm.id).text(charm.name).text(charm.content + price).u8(charm.value("kind").toInt());
            out.u16(charm.value("points").toInt()).u8(own.isUnlocked).u8(own.race != 0);
            if (own.race != 0)
                out.u16(own.race).u32(removalCost(player));
            taken.insert(own.race);
        }
        out.u8(std::max(0, remainingAssignments(player)));
        std::vector<int> free;
        for (const TThing& race : races()) {
            if (record.knowledgeOf(race) == EKnowledge::Complete && !taken.contains(race.id))
                free.push_back(race.id);
        }
        out.u16(free.size());
        for (const int race : free)
            out.u16(race);
        player.send(out);
    }

    void changeCharm(TRequest& request)
    {
        TPlayer& player = request.player;
        auto& record = player.record<TBestiaryRecord>();
        const int id = request.in.u8();
        const std::vector<TThing>& charms = world.scenery.rules.all("charm");
        const auto charm = std::ranges::find(charms, id, &TThing::id);
        refuseUnless(charm != charms.end());
        TCharm& own = record.charms[id];
        switch (ECharmAction(request.in.u8())) {
        case ECharmAction::Unlock: {
            const int points = charm->value("points").toInt();
            refuseUnless(!own.isUnlocked && record.points >= points, "You don't have enough charm points.");
            record.points -= points;
            own.isUnlocked = true;
            break;
        }
        case ECharmAction::Assign: {
            const TThing& race = raceWithId(request.in.u16());
            refuseUnless(own.isUnlocked && own.race == 0 && record.knowledgeOf(race) == EKnowledge::Complete);
            refuseUnless(remainingAssignments(player) > 0, "You can't use more charms at once.");
            own.race = race.id;
            break;
        }
        case ECharmAction::Remove:
            refuseUnless(own.race != 0);
            pay(world, player, removalCost(player));
            own.race = 0;
            break;
        }
        tellCharms(player);
    }

    const TThing* charmAgainst(TPlayer& player, const TCreature& monster) const
    {
        if (!monster.rule || monster.rule->kind != "monster")
            return nullptr;
        const auto& charms = player.record<TBestiaryRecord>().charms;
        const auto own =
            std::ranges::find(charms, monster.rule->id, [](const auto& entry) { return entry.second.race; });
        return own == charms.end() ? nullptr
                                   : &*std::ranges::find(world.scenery.rules.all("charm"), own->first, &TThing::id);
    }

    /// What a charm does can hurt, too, but sets off no charm again.
    void letCharmWork(const TBlow& blow)
    {
        if (!blow.attacker || isCharmAtWork)
            return;
        const QScopedValueRollback atWork(isCharmAtWork, true);
        TPlayer* const attacker = blow.attacker->asPlayer();
        TPlayer* const victim = blow.victim.asPlayer();
        if (attacker && !victim)
            strikeWithCharm(*attacker, blow);
        else if (victim && !attacker)
            defendWithCharm(*victim, blow);
    }

    void strikeWithCharm(TPlayer& player, const TBlow& blow)
    {
        const TThing* const charm = charmAgainst(player, blow.victim);
        if (!charm)
            return;
        const int share = (blow.damage * CharmPercent + 99) / 100;
        if (charm->has("heals"))
            heal(world, player, share);
        else if (charm->has("refreshes"))
            restoreMana(player, share);
        else if (const QString element = charm->value("element"); !element.isEmpty() && isCharmsTurn())
            hurt(world, blow.victim, std::max(1, blow.victim.maxHealth * CharmPercent / 100), &player,
                 TElement::named(element));
    }

    void defendWithCharm(TPlayer& player, const TBlow& blow)
    {
        constexpr int SecondsOfHaste = 5;
        const TThing* const charm = charmAgainst(player, *blow.attacker);
        if (charm && charm->has("reflects") && isCharmsTurn())
            hurt(world, *blow.attacker, blow.damage, &player, blow.element);
        else if (charm && charm->has("hastes") && isCharmsTurn())
            beginState(world, player, EState::Hasted, SecondsOfHaste);
    }

    /// One blow in eight.
    bool isCharmsTurn() { return world.between(1, 8) == 1; }

    // The tracker

    void track(TRequest& request)
    {
        constexpr int MostTracked = 50;
        const int race = raceWithId(request.in.u16()).id;
        std::vector<int>& tracked = request.player.record<TBestiaryRecord>().tracked;
        std::erase(tracked, race);
        if (request.in.u8() && tracked.size() < MostTracked)
            tracked.push_back(race);
    }

    void reportProgress(TPlayer& player) const
    {
        constexpr quint8 BonusPoints = 30;
        const auto& record = player.record<TBestiaryRecord>();
        player.report(message(EToClient::ResourceBalance).u8(BonusPoints).u32(record.points), BonusPoints);
        auto out = message(EToClient::BestiaryTracker).u8(record.tracked.size());
        for (const int id : record.tracked) {
            const TThing& race = raceWithId(id);
            out.u16(id).u32(record.kills.at(id));
            for (const int kills : Difficulties[difficultyOf(race)].kills)
                out.u16(kills);
            out.u8(record.knowledgeOf(race) == EKnowledge::Complete);
        }
        player.report(out);
    }

    static constexpr int CharmPercent = 4;

    TWorld& world;
    bool isCharmAtWork = false;
};

}

bool isKnownCompletely(TPlayer& player, const TThing& race)
{
    return player.record<TBestiaryRecord>().knowledgeOf(race) == EKnowledge::Complete;
}

int charmPointsOf(TPlayer& player)
{
    return player.record<TBestiaryRecord>().points;
}

int killsOf(TPlayer& player, int race)
{
    const auto& kills = player.record<TBestiaryRecord>().kills;
    const auto found = kills.find(race);
    return found == kills.end() ? 0 : found->second;
}

QStringList listed(const TThing& thing, const QString& property)
{
    QStringList words = thing.value(property).split(',', Qt::SkipEmptyParts);
    for (QString& word : words)
        word = spaced(word);
    return words;
}

void addBestiary(TWorld& world)
{
    world.add<TBestiary>();
}

}

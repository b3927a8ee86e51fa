#include "world/subjects/hunting.h"

namespace localworld {

namespace {

enum class EPreyState : quint8 { Locked, Inactive, Active, ChooseCreature, ChangeCreature, ChooseRace, ChangeRace };
enum class EPreyAction { NewList, NewBonus, ChooseFromList, AnyCreature, ChooseRace, ChangeExtension };
/// What happens at the end of a bonus.
enum class EExtension : quint8 { None, NewBonus, SameBonus };
enum EPreyBonus { Damage, Protection, Experience, Loot, PreyBonusCount };
enum class EHuntingResource : quint8 { Wildcards = 10, Tokens = 50 };

constexpr int NewBonusPrice = 2;
constexpr int HuntingSeconds = 120 * 60;
constexpr int MostStars = 10;

/// A race and what the hunt for it brings. Without a race the player has yet to choose.
struct TPrey {
    const TThing* race = nullptr;
    int bonus = Damage;
    int stars = 0;
    /// They pass only in fights.
    int secondsLeft = 0;
    EExtension extension = EExtension::None;
    TOfferedRaces offered = {};
    /// Paid for: the player chooses from all races.
    bool offersAll = false;
    /// He has asked for a new list, and has yet to choose.
    bool isChanging = false;
};

struct TPreys {
    std::array<TPrey, HuntingSlotCount> all;
    bool areReady = false;
    /// As the client was told.
    bool isLastUnlocked = false;
};

class TPreySubject {
public:
    explicit TPreySubject(TWorld& world) : world(world)
    {
        world.entered.push_back([this](TWorld&, TPlayer& player) { showAll(player); });
        world.on(EFromClient::PreyAction, HuntingBox, [this](TRequest& request) { act(request); });
        world.reports.push_back([this](TWorld&, TPlayer& player) { report(player); });
        world.every(1000, [this] { passTime(); });
        world.damageFactors.push_back([this](const TBlow& blow) {
            const double more = blow.attacker ? factor(*blow.attacker, blow.victim, Damage) : 1;
            const double less = blow.attacker ? factor(blow.victim, *blow.attacker, Protection) : 1;
            return more * (2 - less);
        });
        world.experienceFactors.push_back(
            [this](const TPlayer& killer, const TCreature& monster) { return factor(killer, monster, Experience); });
        world.lootFactors.push_back(
            [this](const TPlayer& killer, const TCreature& monster) { return factor(killer, monster, Loot); });
    }

private:
    static TPreys& preysOf(const TCreature& creature)
    {
        return const_cast<TPlayer*>(creature.asPlayer())->record<TPreys>();
    }

    /// In percent.
    int valueOf(const TPrey& prey) const
    {
        const TThing& bonus = world.scenery.rules.all("preybonus")[size_t(prey.bonus)];
        return bonus.value("first").toInt() + (prey.stars - 1) * bonus.value("further").toInt();
    }

    double factor(const TCreature& hunter, const TCreature& hunted, int bonus) const
    {
        double result = 1;
        if (hunter.asPlayer()) {
            for (const TPrey& prey : preysOf(hunter).all) {
                if (prey.race && prey.race == hunted.rule && prey.bonus == bonus)
                    result += valueOf(prey) / 100.0;
            }
        }
        return result;
    }

    void prepare(TPlayer& player)
    {
        TPreys& preys = preysOf(player);
        if (std::exchange(preys.areReady, true))
            return;
        for (const TThing& first : world.scenery.rules.all("firstprey")) {
            if (first.content != player.name)
                continue;
            TPrey& prey = preys.all[size_t(first.id)];
            prey.race = &world.scenery.rules.find("monster", first.name);
            prey.bonus = first.value("bonus").toInt();
            prey.stars = first.value("stars").toInt();
            prey.secondsLeft = first.value("minutes").toInt() * 60;
        }
        for (TPrey& prey : preys.all) {
            if (!prey.race)
                prey.offered.fill(world, player, takenFrom(prey.offered, preys.all));
        }
    }

    void showAll(TPlayer& player)
    {
        prepare(player);
        for (int slot = 0; slot < HuntingSlotCount; ++slot)
            show(player, slot);
    }

    static EPreyState stateOf(const TPlayer& player, int slot, const TPrey& prey)
    {
        using enum EPreyState;
        if (!isUnlocked(player, "prey", slot))
            return Locked;
        if (prey.offersAll)
            return prey.race ? ChangeRace : ChooseRace;
        if (!prey.race)
            return ChooseCreature;
        return prey.isChanging ? ChangeCreature : Active;
    }

    void show(TPlayer& player, int slot) const
    {
        using enum EPreyState;
        constexpr quint8 PremiumOrStore = 0;
        TPreys& preys = preysOf(player);
        const TPrey& prey = preys.all[size_t(slot)];
        const EPreyState state = stateOf(player, slot, prey);
        if (slot == HuntingSlotCount - 1)
            preys.isLastUnlocked = state != Locked;
        const auto creature = [&](const TThing& race) {
            const int look = world.scenery.things.find("outfit", race.name).id;
            return TByteWriter().text(race.name).raw(TOutfit{look}.record());
        };

        auto out = message(EToClient::PreyData).u8(slot).u8(state);
        if (state == Locked)
            out.u8(PremiumOrStore);
        if (state == Active)
            out.raw(creature(*prey.race));
        if (state == Active || state == ChangeCreature || state == ChangeRace)
            out.u8(prey.bonus).u16(valueOf(prey)).u8(prey.stars);
        if (state == Active)
            out.u16(prey.secondsLeft);
        if (state == ChooseCreature || state == ChangeCreature) {
            out.u8(prey.offered.races.size());
            for (const TThing* race : prey.offered.races)
                out.raw(creature(*race));
        }
        if (state == ChooseRace || state == ChangeRace) {
            const std::vector<const TThing*> races = huntedRaces(world.scenery);
            out.u16(races.size());
            for (const TThing* race : races)
                out.u16(race->id);
        }
        player.send(out.u32(prey.offered.secondsUntilFree(world)).u8(prey.extension));
    }

    void report(TPlayer& player) const
    {
        auto prices = message(EToClient::PreyPrices).u32(priceOfNewList(player)).u8(NewBonusPrice).u8(AnyCreaturePrice);
        prices.u32(priceOfNewList(player)).u32(priceOfNewList(player)).u8(AnyCreaturePrice);
        player.report(prices.u8(NewBonusPrice));

        const TPreys& preys = preysOf(player);
        const int last = HuntingSlotCount - 1;
        if (preys.areReady && isUnlocked(player, "prey", last) != preys.isLastUnlocked)
            show(player, last);

        const TPreyPurse& purse = player.account->record<TPreyPurse>();
        for (const auto& [resource, amount] :
             {std::pair(EHuntingResource::Wildcards, purse.wildcards), {EHuntingResource::Tokens, purse.tokens}})
            player.report(message(EToClient::ResourceBalance).u8(resource).u64(quint64(amount)), quint32(resource));
    }

    void act(TRequest& request)
    {
        TPlayer& player = request.player;
        const int slot = request.in.u8();
        refuseUnless(slot < HuntingSlotCount && isUnlocked(player, "prey", slot), "This prey is locked.");
        TPrey& prey = preysOf(player).all[size_t(slot)];
        const auto action = EPreyAction(request.in.u8());
        switch (action) {
        case EPreyAction::NewList:
            prey.offered.buy(world, player, takenFrom(prey.offered, preysOf(player).all));
            prey.offersAll = false;
            prey.isChanging = true;
            break;
        case EPreyAction::NewBonus:
            refuseUnless(prey.race && !prey.isChanging, "Choose a creature first.");
            payWildcards(player, NewBonusPrice);
            renewBonus(prey);
            break;
        case EPreyAction::ChooseFromList: {
            const size_t index = request.in.u8();
            refuseUnless(stateOf(player, slot, prey) != EPreyState::Active && index < prey.offered.races.size());
            choose(player, slot, *prey.offered.races[index]);
            break;
        }
        case EPreyAction::AnyCreature:
            refuseUnless(!prey.offersAll, AllAreOffered);
            payWildcards(player, AnyCreaturePrice);
            prey.offersAll = true;
            break;
        case EPreyAction::ChooseRace:
            refuseUnless(prey.offersAll);
            choose(player, slot, readRace(request));
            break;
        case EPreyAction::ChangeExtension:
            prey.extension = EExtension(std::min<int>(request.in.u8(), int(EExtension::SameBonus)));
            break;
        }
        show(player, slot);
    }

    void choose(TPlayer& player, int slot, const TThing& race)
    {
        auto& preys = preysOf(player).all;
        TPrey& prey = preys[size_t(slot)];
        refuseUnless(&race == prey.race || std::ranges::find(preys, &race, &TPrey::race) == preys.end(),
                     "That creature is your prey already.");
        const bool isFirst = !prey.race;
        prey.race = &race;
        prey.offered.races.clear();
        for (int other = 0; other < HuntingSlotCount; ++other) {
            if (std::erase(preys[size_t(other)].offered.races, &race) > 0)
                show(player, other);
        }
        prey.offersAll = prey.isChanging = false;
        if (isFirst)
            renewBonus(prey);
    }

    /// Each next one of a prey has more stars, up to ten.
    void renewBonus(TPrey& prey)
    {
        constexpr int MostStarsAtFirst = 5;
        prey.bonus = world.between(0, PreyBonusCount - 1);
        prey.stars = prey.stars == 0 ? world.between(1, MostStarsAtFirst)
                                     : std::min(MostStars, prey.stars + world.between(1, 2));
        prey.secondsLeft = HuntingSeconds;
    }

    void passTime()
    {
        for (TPlayer* player : world.players()) {
            for (int slot = 0; slot < HuntingSlotCount && player->is(EState::Fighting); ++slot) {
                TPrey& prey = preysOf(*player).all[size_t(slot)];
                if (!prey.race)
                    continue;
                if (--prey.secondsLeft <= 0)
                    end(*player, slot);
                else if (prey.secondsLeft % 60 == 0)
                    player->send(message(EToClient::PreyTimeLeft).u8(slot).u16(prey.secondsLeft));
            }
        }
    }

    void end(TPlayer& player, int slot)
    {
        TPrey& prey = preysOf(player).all[size_t(slot)];
        const int price = prey.extension == EExtension::SameBonus ? AnyCreaturePrice : NewBonusPrice;
        if (prey.extension != EExtension::None && player.account->record<TPreyPurse>().wildcards >= price) {
            payWildcards(player, price);
            if (prey.extension == EExtension::NewBonus)
                renewBonus(prey);
            prey.secondsLeft = HuntingSeconds;
        } else {
            player.tell(ETextMode::Event, QString("%1 is no longer your prey.").arg(prey.race->name));
            prey = {.offered = {.nextFreeTime = prey.offered.nextFreeTime}};
            prey.offered.fill(world, player, takenFrom(prey.offered, preysOf(player).all));
        }
        show(player, slot);
    }

    TWorld& world;
};

}

void addPrey(TWorld& world)
{
    world.add<TPreySubject>();
}

}

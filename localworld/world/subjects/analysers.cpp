#include "world/subjects/fight.h"

namespace localworld {

struct TPartyHunt {
    /// What one member has brought to it.
    struct TShare {
        quint64 loot = 0;
        quint64 supplies = 0;
        quint64 damage = 0;
        quint64 healing = 0;
    };

    qint64 start = 0;
    /// Counts by his own prices, as long as he leads the party; else the market's count.
    const TPlayer* appraiser = nullptr;
    std::map<int, int> ownPrices;
    std::map<TPlayer*, TShare> shares;
    QByteArray lastTold;
};

namespace {

enum class EImpact : quint8 { HealingDone, DamageDealt, DamageReceived };
enum class EPartyHuntAction : quint8 { StartAnew, ChangePrices, TellPrices };

/// By the numbers that messages have for them.
constexpr const char* DamageTypes[] = {"force", "fire", "earth", "energy", "ice", "holy", "death"};
constexpr int Earth = 2;

int numberOf(const TElement& element)
{
    const auto found = std::ranges::find(DamageTypes, QString(element.name));
    return found == std::end(DamageTypes) ? Earth : int(found - std::begin(DamageTypes));
}

/// Tells the clients what the hunting analysers count, and counts for the parties.
class TAnalysers {
public:
    explicit TAnalysers(TWorld& world) : world(world)
    {
        world.hurt.push_back([this](const TBlow& blow) { noteBlow(blow); });
        world.healed.push_back([this](TCreature& creature, int points) { noteHealing(creature, points); });
        world.killed.push_back([](const TKill& kill) { tellOfKill(kill); });
        world.looted.push_back(
            [this](TPlayer& player, const TObjectType& type, int pieces) { noteLoot(player, type, pieces); });
        world.usedUp.push_back([this](TPlayer& player, const TObjectType& type) { noteSupply(player, type); });
        world.on(EFromClient::MarketStatistics, [this](TRequest& request) { tellPrices(request.player); });
        world.on(EFromClient::PartyHuntAnalyser, [this](TRequest& request) { changeHunt(request); });
        world.every(1000, [this] { tellParties(); });
        world.every(SecondsOfCompanion * 1000, [this] { letCompanionsHunt(); });
    }

private:
    static constexpr int SecondsOfCompanion = 30;
    using TShare = TPartyHunt::TShare;

    TPartyHunt& huntOf(TPlayer& leader) const
    {
        std::shared_ptr<TPartyHunt>& hunt = leader.party.hunt;
        if (!hunt) {
            hunt = std::make_shared<TPartyHunt>();
            hunt->start = world.now();
        }
        return *hunt;
    }

    /// Where somebody's deeds count; null outside of a party.
    TShare* shareOf(TPlayer* player)
    {
        return player && player->party.leader ? &huntOf(*player->party.leader).shares[player] : nullptr;
    }

    int marketPriceOf(const TObjectType& type) const
    {
        if (type.name.endsWith(" coin"))
            return type.name == "gold coin" ? 1 : type.name == "platinum coin" ? 100 : 10'000;
        const TThing* const goods = world.scenery.rules.findOrNull("goods", type.name);
        return goods ? goods->value("price").toInt() : 0;
    }

    quint64 valueFor(const TPlayer& player, const TObjectType& type)
    {
        const TPartyHunt& hunt = huntOf(*player.party.leader);
        const auto own = hunt.ownPrices.find(type.id);
        return hunt.appraiser == player.party.leader && own != hunt.ownPrices.end() ? own->second : marketPriceOf(type);
    }

    void noteBlow(const TBlow& blow)
    {
        const auto tell = [&](TPlayer* player, EImpact kind) {
            auto out = message(EToClient::ImpactTracking).u8(kind).u32(blow.damage).u8(numberOf(blow.element));
            if (kind == EImpact::DamageReceived)
                out.text(blow.attacker ? blow.attacker->name : QString());
            player->send(out);
        };
        if (TPlayer* const victim = blow.victim.asPlayer())
            tell(victim, EImpact::DamageReceived);
        TPlayer* const attacker = blow.attacker ? blow.attacker->asPlayer() : nullptr;
        if (!attacker)
            return;
        tell(attacker, EImpact::DamageDealt);
        if (TShare* const share = shareOf(attacker)) {
            share->damage += blow.damage;
            for (TPlayer* companion : companionsOf(*attacker))
                shareOf(companion)->damage += blow.damage / 2;
        }
    }

    void noteHealing(TCreature& creature, int points)
    {
        TPlayer* const player = creature.asPlayer();
        if (!player)
            return;
        player->send(message(EToClient::ImpactTracking).u8(EImpact::HealingDone).u32(points));
        if (TShare* const share = shareOf(player))
            share->healing += points;
    }

    static void tellOfKill(const TKill& kill)
    {
        if (!kill.killer)
            return;
        auto out = message(EToClient::KillTracking).text(kill.victim.name).raw(kill.victim.outfit.record());
        out.u8(int(kill.loot.size()));
        for (const TObjectPointer& object : kill.loot)
            out.raw(object->record());
        kill.killer->send(out);
    }

    void noteLoot(TPlayer& player, const TObjectType& type, int pieces)
    {
        player.send(message(EToClient::ItemLooted).raw(TObject::make(type, pieces)->record()).text(type.name));
        if (TShare* const share = shareOf(&player))
            share->loot += pieces * valueFor(player, type);
    }

    void noteSupply(TPlayer& player, const TObjectType& type)
    {
        player.send(message(EToClient::ItemWasted).u16(type.id));
        if (TShare* const share = shareOf(&player))
            share->supplies += valueFor(player, type);
    }

    void tellPrices(TPlayer& player) const
    {
        const std::vector<TThing>& allGoods = world.scenery.rules.all("goods");
        auto out = message(EToClient::MarketStatistics).u16(int(allGoods.size()));
        for (const TThing& goods : allGoods)
            out.u16(goods.id).u32(goods.value("price").toInt());
        player.send(out);
    }

    void changeHunt(TRequest& request)
    {
        TPlayer& leader = request.player;
        refuseUnless(leader.party.leader == &leader, "Only the leader decides that.");
        TPartyHunt& hunt = huntOf(leader);
        switch (EPartyHuntAction(request.in.u8())) {
        case EPartyHuntAction::StartAnew:
            hunt.start = world.now();
            hunt.shares.clear();
            break;
        case EPartyHuntAction::ChangePrices:
            hunt.appraiser = request.in.u8() ? &leader : nullptr;
            break;
        case EPartyHuntAction::TellPrices:
            for (int count = request.in.u16(); count > 0; --count) {
                const int type = request.in.u16();
                hunt.ownPrices[type] = int(request.in.u32());
            }
            break;
        }
    }

    void tellParties()
    {
        for (TPlayer* player : world.players()) {
            if (player->party.leader)
                shareOf(player);
        }
        for (TPlayer* leader : world.players()) {
            if (leader->party.leader != leader)
                continue;
            TPartyHunt& hunt = huntOf(*leader);
            const QByteArray shares = sharesRecord(*leader, hunt);
            if (std::exchange(hunt.lastTold, shares) == shares)
                continue;
            const auto out = message(EToClient::PartyHuntAnalyser).u32(quint32((world.now() - hunt.start) / 1000));
            for (TPlayer* player : world.players()) {
                if (player->party.leader == leader)
                    player->send(TByteWriter(out).raw(shares));
            }
        }
    }

    /// All but the time.
    static QByteArray sharesRecord(const TPlayer& leader, const TPartyHunt& hunt)
    {
        constexpr bool HasNames = true;
        auto out = TByteWriter().u32(leader.id).u8(hunt.appraiser == &leader).u8(int(hunt.shares.size()));
        for (const auto& [player, share] : hunt.shares) {
            out.u32(player->id).u8(player->party.leader == &leader);
            out.u64(share.loot).u64(share.supplies).u64(share.damage).u64(share.healing);
        }
        out.u8(HasNames).u8(int(hunt.shares.size()));
        for (const auto& [player, share] : hunt.shares)
            out.u32(player->id).text(player->name);
        return out;
    }

    /// Those in the party that have no client: they hunt along with whoever fights.
    std::vector<TPlayer*> companionsOf(const TPlayer& player)
    {
        std::vector<TPlayer*> companions = world.players();
        std::erase_if(companions, [&](const TPlayer* other) {
            return other->party.leader != player.party.leader || !other->rule->has("companion");
        });
        return companions;
    }

    void letCompanionsHunt()
    {
        for (TPlayer* player : world.players()) {
            if (!player->party.leader || !player->is(EState::Fighting) || player->rule->has("companion"))
                continue;
            for (TPlayer* companion : companionsOf(*player)) {
                shareOf(companion)->loot += world.between(150, 450);
                shareOf(companion)->supplies += valueFor(*companion, world.scenery.type("health potion"));
            }
        }
    }

    TWorld& world;
};

}

void addAnalysers(TWorld& world)
{
    world.add<TAnalysers>();
}

}

#include "world/subjects/fight.h"

#include "shared/numbers.h"
#include "world/marks.h"
#include "world/subjects/belongings.h"
#include "world/subjects/condition.h"
#include "world/subjects/death.h"
#include "world/subjects/walking.h"

namespace localworld {

namespace {

constexpr TElement Elements[] = {
    {"force", "Pebble", "Blood", 187},        {"fire", "Fire", "Fire Burst", 204},
    {"ice", "Ice", "Frost Burst", 107},       {"earth", "Earth", "Stone Spikes", 96},
    {"energy", "Energy", "Energy Arcs", 161}, {"holy", "Holy", "Bright Flash", 214},
    {"death", "Death", "Death's Head", 75},   {"poison", "Poison", "Poison Cloud", 96},
};

/// States that go on hurting.
struct TAilment {
    const char* name;
    EState state;
    const char* element;
};
constexpr TAilment Ailments[] = {{"poisoned", EState::Poisoned, "poison"}, {"burning", EState::Burning, "fire"}};

struct TWeapon {
    const char* category;
    ESkill skill;
    int range;
    const char* effect;
};
constexpr TWeapon Weapons[] = {
    {"", ESkill::Fist, 1, "Blunt Blow"},
    {"swords", ESkill::Sword, 1, "Blade Stroke"},
    {"axes", ESkill::Axe, 1, "Heavy Blow"},
    {"clubs", ESkill::Club, 1, "Blunt Blow"},
    {"distance_weapons", ESkill::Distance, 6, nullptr},
    {"wands_rods", ESkill::Magic, 4, nullptr},
};

constexpr int BlowMilliseconds = 2000;
constexpr int SecondsOfFight = 15;
/// In fields: how far a target may get away, how far a monster sees, and how far it leaves its home.
constexpr int SightOfPlayers = 8;
constexpr int SightOfMonsters = 4;
constexpr int Leash = 8;

const TWeapon& weaponOf(const TPlayer& player)
{
    const TObjectPointer held = player.worn(ESlot::Weapon);
    const auto found = std::ranges::find(Weapons, held ? held->type->category : QString(), &TWeapon::category);
    return found == std::end(Weapons) ? Weapons[0] : *found;
}

const char* woundOf(const TCreature& victim)
{
    const QString blood = victim.rule ? victim.rule->value("blood") : QString();
    return blood == "green" ? "Green Blood" : blood == "none" ? "Bone Chips" : "Blood";
}

void tellOfDamage(TWorld& world, const TCreature& victim, const TCreature* attacker, int damage,
                  const TElement& element, int colour)
{
    for (TPlayer* spectator : world.spectators(victim.position)) {
        const bool isVictim = spectator == &victim;
        const bool isAttacker = spectator == attacker;
        const ETextMode mode = isVictim     ? ETextMode::DamageReceived
                               : isAttacker ? ETextMode::DamageDealt
                                            : ETextMode::DamageOfOthers;
        QString text = QString("%1 %2 damage")
                           .arg(isVictim ? "You take" : victim.called() + " takes",
                                velmo::shared::formatNumberWithSeparators(damage));
        text += " from " + (isAttacker ? "you" : attacker ? attacker->called() : element.name);
        text[0] = text[0].toUpper();
        spectator->send(message(EToClient::Text)
                            .u8(mode)
                            .position(victim.position)
                            .u32(damage)
                            .u8(colour)
                            .u32(0)
                            .u8(0)
                            .text(text + '.'));
    }
}

void noteAttack(TWorld& world, TCreature& attacker, TCreature& victim)
{
    constexpr int BriefFrame = 1, Black = 0;
    TPlayer* const attackingPlayer = attacker.asPlayer();
    TPlayer* const attackedPlayer = victim.asPlayer();
    if (attackingPlayer)
        beginState(world, *attackingPlayer, EState::Fighting, SecondsOfFight);
    if (attackedPlayer) {
        beginState(world, *attackedPlayer, EState::Fighting, SecondsOfFight);
        attackedPlayer->send(message(EToClient::CreatureMarks).u32(attacker.id).u8(BriefFrame).u8(Black));
    } else if (!victim.target && !(victim.rule && victim.rule->has("meek"))) {
        victim.target = &attacker;
    }
    if (TPlayer* const culprit = attacker.commander(); culprit && attackedPlayer && skullOf(victim) == ESkull::None)
        beginState(world, *culprit, EState::Outlawed, 4 * SecondsOfFight);
}

/// What the weapon shoots; empty when it is thrown, or does without.
QString missileOf(const TPlayer& player)
{
    const TObjectPointer held = player.worn(ESlot::Weapon);
    const QString name = held ? held->type->name : QString();
    return name.endsWith("crossbow") ? "bolt" : name.endsWith("bow") ? "arrow" : "";
}

/// False when there is none left.
bool spendMissile(TWorld& world, TPlayer& player, const QString& missile)
{
    for (const TObjectPointer& object : player.carried()) {
        if (object->type->category == "ammunition" && object->type->name.endsWith(missile)) {
            useUp(world, player, *object);
            return true;
        }
    }
    return false;
}

void dropTarget(TPlayer& player, quint32 id)
{
    player.target = player.followed = nullptr;
    player.send(message(EToClient::ClearTarget).u32(id));
}

void strikeAsPlayer(TWorld& world, TPlayer& player, TCreature& victim)
{
    if (const QString missile = missileOf(player); !missile.isEmpty() && !spendMissile(world, player, missile)) {
        dropTarget(player, victim.id);
        return player.tell(ETextMode::Refusal, QString("You have no %1s.").arg(missile));
    }
    const TWeapon& weapon = weaponOf(player);
    const int percent = player.tactics.stance == EStance::Offensive  ? 125
                        : player.tactics.stance == EStance::Balanced ? 100
                                                                     : 60;
    const int skill = player.levelOf(player.skill(weapon.skill));
    const int most = (attackOf(player) + skill / 2 + player.level / 5) * percent / 100;
    const TElement& element = TElement::named(weapon.skill == ESkill::Magic ? "energy" : "force");
    if (weapon.effect)
        world.showEffect(victim.position, weapon.effect);
    else
        world.showMissile(player.position, victim.position, weapon.skill == ESkill::Magic ? element.missile : "Arrow");
    practise(world, player, weapon.skill);
    hurt(world, victim, world.between(most / 2, most), &player, element);
}

/// How much of a blow gets through what the victim wears.
double throughArmour(const TBlow& blow)
{
    const TPlayer* const player = blow.victim.asPlayer();
    const bool isSoftened = player && blow.attacker && &blow.element == Elements;
    return isSoftened ? 100.0 / (100 + armourOf(*player)) : 1;
}

void strikeAsMonster(TWorld& world, TCreature& monster, TCreature& victim)
{
    TPlayer* const player = victim.asPlayer();
    if (player && player->worn(ESlot::Shield) && world.chance(player->tactics.stance == EStance::Defensive ? 45 : 20)) {
        noteAttack(world, monster, victim);
        practise(world, *player, ESkill::Shielding);
        return world.showEffect(victim.position, "Blocked");
    }
    const bool isRanged = !monster.position.isNear(victim.position);
    const TElement& element = TElement::named(isRanged ? monster.rule->value("element") : QString());
    if (isRanged)
        world.showMissile(monster.position, victim.position, element.missile);
    else
        world.showEffect(victim.position, "Claw Marks");
    for (const TAilment& ailment : Ailments) {
        if (player && monster.rule && monster.rule->value("leaves") == ailment.name)
            beginState(world, *player, ailment.state, 12);
    }
    hurt(world, victim, world.between(1, monster.number("damage", 8)), &monster, element);
}

bool isInReach(TWorld& world, const TCreature& attacker, const TCreature& victim)
{
    const TPlayer* const player = attacker.asPlayer();
    const bool hurls = attacker.rule && !attacker.rule->value("element").isEmpty();
    const int range = player ? weaponOf(*player).range : hurls ? SightOfMonsters : 1;
    return attacker.position.isNear(victim.position, range) &&
           world.fields.isInSight(attacker.position, victim.position);
}

void strike(TWorld& world, TCreature& attacker)
{
    TCreature& victim = *attacker.target;
    if (world.now() < attacker.nextBlowTime || !isInReach(world, attacker, victim))
        return;
    attacker.nextBlowTime = world.now() + BlowMilliseconds;
    if (TPlayer* const player = attacker.asPlayer())
        return strikeAsPlayer(world, *player, victim);
    world.turn(attacker, facingAlong(victim.position - attacker.position));
    strikeAsMonster(world, attacker, victim);
}

/// One step at a time, since the other moves too. False when there is no way.
bool pursue(TWorld& world, TCreature& creature, const TCreature& other)
{
    const bool isIdle = creature.path.empty() && world.now() >= creature.nextStepTime;
    if (!isIdle || creature.position.isNear(other.position))
        return true;
    if (!walkTowards(world, creature, other.position))
        return false;
    creature.path.resize(1);
    walkOn(world, creature);
    return true;
}

const TCreature* aimOf(const TPlayer& player)
{
    return player.target ? player.target : player.followed;
}

/// Tells whoever attacks from where he can't hit why he doesn't go there.
void explainDistance(TWorld& world, TPlayer& player, const TCreature& target, bool isStuck)
{
    if (isInReach(world, player, target))
        return;
    TClientState& client = player.client;
    if (isStuck && !std::exchange(client.knowsThatNoWayLeads, true))
        player.tell(ETextMode::Refusal, "No way leads there.");
    if (!player.tactics.chases && !std::exchange(client.knowsThatHeStands, true))
        player.tell(ETextMode::Refusal,
                    QString("You stand your ground, %1. \"Chase your target\" changes that.")
                        .arg(world.fields.isInSight(player.position, target.position) ? "too far away to hit"
                                                                                      : "with something in the way"));
}

void act(TWorld& world, TPlayer& player)
{
    const TCreature* const other = aimOf(player);
    if (!other)
        return;
    if (other->isInWorld && !player.position.isNear(other->position, SightOfPlayers)) {
        player.tell(ETextMode::Refusal, other->name + " is out of sight.");
        return dropTarget(player, other->id);
    }
    if (!other->isInWorld || (player.target && !mayAttack(world, player, *other)))
        return dropTarget(player, other->id);
    const bool wantsToWalk = player.followed || player.tactics.chases;
    const bool isStuck = wantsToWalk && !pursue(world, player, *other);
    if (player.target) {
        explainDistance(world, player, *other, isStuck);
        strike(world, player);
    } else if (isStuck) {
        player.tell(ETextMode::Refusal, "No way leads there.");
        dropTarget(player, other->id);
    }
}

void hunt(TWorld& world, TCreature& monster, const std::vector<TPlayer*>& players)
{
    const auto isPrey = [&](const TCreature* other, int sight) {
        return other->isInWorld && !other->isInvisible() && other->position.isNear(monster.position, sight) &&
               other->position.isNear(monster.home, Leash) && mayAttack(world, monster, *other);
    };
    if (monster.target && !isPrey(monster.target, SightOfPlayers))
        monster.target = nullptr;
    for (TPlayer* player : players) {
        if (!monster.target && !monster.isPeaceful && isPrey(player, SightOfMonsters) && monster.rule &&
            monster.rule->has("hostile"))
            monster.target = player;
    }
    if (monster.target) {
        pursue(world, monster, *monster.target);
        strike(world, monster);
    }
}

/// A summoned creature stays with its master, and fights whom he attacks.
void serve(TWorld& world, TCreature& creature)
{
    TCreature& master = *creature.master;
    const bool fights = master.target && mayAttack(world, creature, *master.target);
    creature.target = fights ? master.target : nullptr;
    if (!creature.position.isNear(master.position, SightOfPlayers))
        teleport(world, creature, master.position);
    pursue(world, creature, fights ? *creature.target : master);
    if (fights)
        strike(world, creature);
}

void letFight(TWorld& world)
{
    const std::vector<TPlayer*> players = world.players();
    for (TCreature* creature : world.creatures()) {
        if (TPlayer* const player = creature->asPlayer())
            act(world, *player);
        else if (creature->isInWorld && creature->master)
            serve(world, *creature);
        else if (creature->isInWorld && creature->kind == ECreatureKind::Monster && !world.isStill)
            hunt(world, *creature, players);
    }
}

void letSuffer(TWorld& world)
{
    for (TPlayer* player : world.players()) {
        for (const TAilment& ailment : Ailments) {
            if (player->is(ailment.state))
                hurt(world, *player, world.between(2, 6), nullptr, TElement::named(ailment.element));
        }
    }
}

QString whyNotFollow(const TPlayer& player, const TCreature& other)
{
    return other.position.z == player.position.z ? QString() : other.name + " is on another floor.";
}

void aim(TRequest& request, TCreature* TCreature::*role)
{
    TPlayer& player = request.player;
    const quint32 id = request.in.u32();
    // The message was on its way while the player died.
    if (!player.isInWorld)
        return dropTarget(player, id);
    TCreature* const other = request.world.creature(id);
    player.target = player.followed = nullptr;
    player.client.sought = nullptr;
    player.client.knowsThatNoWayLeads = false;
    if (id == 0)
        return;
    const QString refusal = !other                         ? "Nobody is there."
                            : other == &player             ? "That is you."
                            : role == &TCreature::followed ? whyNotFollow(player, *other)
                                                           : whyNotAttack(request.world, player, *other);
    if (!refusal.isEmpty()) {
        dropTarget(player, id);
        // With some control schemes, the click that opens the menu elsewhere attacks on the map.
        const bool mayMeanMenu = role == &TCreature::target && other && other != &player && other->asPlayer();
        throw TRefusal{mayMeanMenu ? refusal + " For the menu, " + other->clickForMenu() : refusal};
    }
    player.*role = other;
    act(request.world, player);
}

void cancel(TRequest& request)
{
    TPlayer& player = request.player;
    player.target = player.followed = nullptr;
    player.client.errand.clear();
    player.client.sought = nullptr;
    player.path.clear();
    player.send(message(EToClient::Stop));
}

void setTactics(TRequest& request)
{
    TByteReader& in = request.in;
    const TTactics tactics{EStance(in.u8()), in.u8() != 0, in.u8() != 0, in.u8()};
    refuseUnless(tactics.stance >= EStance::Offensive && tactics.stance <= EStance::Defensive);
    if (tactics.chases)
        request.player.client.knowsThatHeStands = false;
    request.player.tactics = tactics;
}

void reportTactics(TWorld&, TPlayer& player)
{
    const auto& [stance, chases, sparesPlayers, pvpMode] = player.tactics;
    player.report(message(EToClient::SetTactics).u8(stance).u8(chases).u8(sparesPlayers).u8(pvpMode));
}

void reportGuilt(TWorld& world, TPlayer& player)
{
    for (const TPlayer* other : world.players()) {
        if (player.client.knownCreatures.contains(other->id))
            player.report(message(EToClient::CreatureSkull).u32(other->id).u8(skullOf(*other)), other->id);
    }
    // For a day, a week and a month.
    auto out = message(EToClient::UnjustifiedPoints);
    for (const int limit : {KillsForRedSkull, 2 * KillsForRedSkull, 4 * KillsForRedSkull})
        out.u8(std::min(100, 100 * player.unjustifiedKills / limit)).u8(std::max(0, limit - player.unjustifiedKills));
    player.report(out.u8(skullOf(player) == ESkull::Red ? 7 : 0));
    player.report(message(EToClient::PvpSituations).u8(player.is(EState::Outlawed)));
}

/// Null stands for a creature that obeys no player. Secure mode protects only players without a skull.
bool isSpared(const TWorld& world, const TPlayer* attacker, const TPlayer* victim)
{
    return attacker && victim &&
           (victim == attacker || world.hasOptionalPvp ||
            (attacker->tactics.sparesPlayers && skullOf(*victim) == ESkull::None));
}

}

const TElement& TElement::named(const QString& name)
{
    const auto found = std::ranges::find(Elements, name, &TElement::name);
    return found == std::end(Elements) ? Elements[0] : *found;
}

int attackOf(const TPlayer& player)
{
    constexpr int Fists = 4;
    const TObjectPointer held = player.worn(ESlot::Weapon);
    return std::max(Fists, held ? held->type->attack : 0);
}

int armourOf(const TPlayer& player)
{
    int armour = 0;
    for (const auto& [slot, object] : player.equipment)
        armour += object->type->armour;
    return armour;
}

QString whyNotAttack(TWorld& world, const TPlayer& player, const TCreature& victim)
{
    if (mayAttack(world, player, victim))
        return {};
    if (&victim == &player)
        return "That is you.";
    if (victim.master == &player)
        return victim.name + " is on your side.";
    if (victim.kind == ECreatureKind::Person)
        return victim.name + " doesn't fight.";
    if (!isSpared(world, &player, victim.commander()))
        return "Nobody fights here.";
    return world.hasOptionalPvp ? "Players don't fight each other in this world."
                                : "Your secure mode protects unmarked players.";
}

bool mayAttack(TWorld& world, const TCreature& attacker, const TCreature& victim)
{
    const bool isOutOfReach = attacker.kind == ECreatureKind::Monster && isKeptOut(world, attacker, victim.position);
    return &victim != &attacker && victim.kind != ECreatureKind::Person &&
           !isSpared(world, attacker.commander(), victim.commander()) && !isOutOfReach &&
           !world.fields[attacker.position].isProtected() && !world.fields[victim.position].isProtected();
}

void hurt(TWorld& world, TCreature& victim, int damage, TCreature* attacker, const TElement& element)
{
    constexpr int ManaColour = 11;
    // A charm adds its damage after a blow, which may have killed.
    if (victim.health == 0)
        return;
    if (attacker)
        noteAttack(world, *attacker, victim);
    damage = int(std::lround(damage * product(world.damageFactors, TBlow{victim, attacker, damage, element})));
    TPlayer* const player = victim.asPlayer();
    if (player && player->is(EState::ManaShield) && player->mana >= damage) {
        player->mana -= damage;
        world.showEffect(victim.position, "Protection");
        return tellOfDamage(world, victim, attacker, damage, element, ManaColour);
    }

    damage = std::min(damage, victim.health);
    victim.health -= damage;
    world.showEffect(victim.position, &element == Elements ? woundOf(victim) : element.effect);
    world.showHealth(victim);
    tellOfDamage(world, victim, attacker, damage, element, element.colour);
    for (const auto& hook : world.hurt)
        hook({victim, attacker, damage, element});
    if (victim.health == 0)
        kill(world, victim, attacker);
}

void heal(TWorld& world, TCreature& creature, int points)
{
    constexpr int Green = 66;
    points = std::min(points, creature.maxHealth - creature.health);
    if (points == 0)
        return;
    creature.health += points;
    world.showHealth(creature);
    for (const auto& hook : world.healed)
        hook(creature, points);
    for (TPlayer* spectator : world.spectators(creature.position)) {
        const bool isOwn = spectator == &creature;
        auto out = message(EToClient::Text).u8(isOwn ? ETextMode::Healing : ETextMode::HealingOfOthers);
        out.position(creature.position).u32(points).u8(Green);
        spectator->send(out.text(QString("%1 %2 hit point%3.")
                                     .arg(isOwn ? "You regain" : creature.name + " regains",
                                          velmo::shared::formatNumberWithSeparators(points), points == 1 ? "" : "s")));
    }
}

void restoreMana(TPlayer& player, int points)
{
    constexpr int Blue = 23;
    points = std::min(points, player.maxMana - player.mana);
    player.mana += points;
    if (points > 0)
        player.send(message(EToClient::Text)
                        .u8(ETextMode::Mana)
                        .position(player.position)
                        .u32(points)
                        .u8(Blue)
                        .text(QString("You regain %1 mana.").arg(velmo::shared::formatNumberWithSeparators(points))));
}

void addFight(TWorld& world)
{
    world.on(EFromClient::Attack, [](TRequest& request) { aim(request, &TCreature::target); });
    world.on(EFromClient::Follow, [](TRequest& request) { aim(request, &TCreature::followed); });
    world.on(EFromClient::Cancel, cancel);
    world.leaving.push_back([](TWorld&, TPlayer& player) {
        if (const TCreature* const other = aimOf(player))
            dropTarget(player, other->id);
    });
    world.damageFactors.push_back(throughArmour);
    world.reports.push_back(reportTactics);
    world.on(EFromClient::SetTactics, setTactics);
    world.reports.push_back(reportGuilt);
    world.every(TWorld::Beat, [&world] { letFight(world); });
    world.every(BlowMilliseconds, [&world] { letSuffer(world); });
}

}

#include "game/spells/runetable.h"
#include "world/subjects/belongings.h"
#include "world/subjects/condition.h"
#include "world/subjects/fight.h"
#include "world/subjects/outfits.h"
#include "world/subjects/searchoptions.h"
#include "world/subjects/summons.h"
#include "world/subjects/talk.h"
#include "world/subjects/using.h"

#include <QRegularExpression>

// Levels and cooldowns are taken from the client's tables, with which a server must agree. What a spell does follows
// from its group and its words, and how much it does from the level that it takes.
namespace localworld {

using namespace velmo::game;

namespace {

constexpr std::pair<const char*, const char*> ElementWords[] = {
    {"flam", "fire"}, {"frigo", "ice"},  {"tera", "earth"}, {"vis", "energy"},
    {"san", "holy"},  {"mort", "death"}, {"pox", "poison"},
};

struct TCasting {
    TWorld& world;
    TPlayer& caster;
    const TSpellInfo& spell;
    QString parameter;
    /// Whom it favours, if it doesn't attack.
    TPlayer* receiver = &caster;

    bool has(const char* word) const { return spell.formulaRaw.split(' ').contains(word); }
    /// Twice as much for a spell of level 30 as for one that everybody can.
    int power() const
    {
        const int magic = caster.levelOf(caster.skill(ESkill::Magic));
        return (caster.level / 3 + magic + 15) * (30 + spell.minimumCasterLevel) / 30;
    }
    int roll() const { return world.between(power() * 2 / 3, power()); }
};

std::vector<TPosition> circle(const TPosition& middle, int radius)
{
    std::vector<TPosition> fields;
    for (int y = -radius; y <= radius; ++y) {
        for (int x = -radius; x <= radius; ++x) {
            if (x * x + y * y <= radius * radius + 1)
                fields.push_back(middle + QPoint(x, y));
        }
    }
    return fields;
}

std::vector<TPosition> wave(const TCreature& caster, int length, bool widens)
{
    const QPoint ahead = Steps[size_t(caster.facing)];
    std::vector<TPosition> fields;
    for (int distance = 1; distance <= length; ++distance) {
        const int width = widens ? distance / 2 : 0;
        for (int side = -width; side <= width; ++side)
            fields.push_back(caster.position + (ahead * distance + ahead.transposed() * side));
    }
    return fields;
}

const TElement& elementOf(const TCasting& casting)
{
    const auto found = std::ranges::find_if(ElementWords, [&](const auto& entry) { return casting.has(entry.first); });
    return TElement::named(found == std::end(ElementWords) ? "" : found->second);
}

void blast(const TCasting& casting, const std::vector<TPosition>& fields)
{
    TWorld& world = casting.world;
    const TElement& element = elementOf(casting);
    for (const TPosition& field : fields) {
        if (field == casting.caster.position || !world.fields[field].ground() ||
            !world.fields.isInSight(casting.caster.position, field))
            continue;
        const std::vector<TCreature*>& creatures = world.fields[field].creatures;
        if (!creatures.empty() && mayAttack(world, casting.caster, *creatures.back()))
            hurt(world, *creatures.back(), casting.roll(), &casting.caster, element);
        else
            world.showEffect(field, &element == &TElement::named({}) ? "Dust" : element.effect);
    }
}

/// What flies to one field must get there.
void refuseUnlessSeen(const TCasting& casting, const TPosition& field)
{
    refuseUnless(casting.world.fields.isInSight(casting.caster.position, field), "Something is in the way.");
}

/// Empty for a blow, which reaches only the next field.
QString missileOf(const TCasting& casting)
{
    const TElement& element = elementOf(casting);
    if (&element != &TElement::named({}))
        return element.missile;
    return casting.has("con") ? "Arrow" : casting.has("hur") ? "Flying Knife" : "";
}

void hurl(const TCasting& casting, const TPosition& field, int radius)
{
    if (const QString missile = missileOf(casting); !missile.isEmpty())
        casting.world.showMissile(casting.caster.position, field, missile);
    blast(casting, radius > 0 ? circle(field, radius) : std::vector{field});
}

void attack(const TCasting& casting)
{
    const TPlayer& caster = casting.caster;
    const bool isWhirl = QStringList{"exori", "exori gran", "exori min"}.contains(casting.spell.formulaRaw);
    if (casting.has("mas") || isWhirl)
        return blast(casting, circle(caster.position, isWhirl ? 1 : 3));
    if (casting.has("exevo"))
        return blast(casting, wave(caster, casting.has("gran") ? 7 : 5, casting.has("hur")));
    const TPosition field = caster.target ? caster.target->position : caster.position + Steps[size_t(caster.facing)];
    refuseUnlessSeen(casting, field);
    refuseUnless(!casting.world.fields[field].creatures.empty(), "Nobody is there to hit.");
    refuseUnless(field.isNear(caster.position) || !missileOf(casting).isEmpty(), "That is too far away.");
    hurl(casting, field, 0);
}

void mend(const TCasting& casting, TCreature& patient)
{
    heal(casting.world, patient, 2 * casting.roll());
}

TPlayer& namedPlayer(const TCasting& casting)
{
    TPlayer* const player = casting.world.character(QString(casting.parameter).remove('"').trimmed());
    refuseUnless(player && player->isInWorld, "Nobody of that name is here.");
    return *player;
}

/// Null when this world has none.
const TObjectType* runeOf(const TWorld& world, const TSpellInfo& spell)
{
    quint16 typeId = 0;
    findRuneTypeForSpell(spell.enumId, typeId);
    const TObjectType* const rune = world.scenery.findType(typeId);
    return rune && rune->category == "runes" ? rune : nullptr;
}

void conjureRune(const TCasting& casting)
{
    TWorld& world = casting.world;
    const TObjectType* const rune = runeOf(world, casting.spell);
    refuseUnless(rune, "This world has no such rune.");
    refuseUnless(takePieces(world, casting.caster.carried(), world.scenery.type("blank rune"), 1) == 1,
                 "You need a blank rune.");
    give(world, casting.caster, *rune, 3);
    world.showEffect(casting.caster.position, "Summoning");
}

/// In any case of the letters.
const TThing& namedRace(const TCasting& casting)
{
    const QString name = QString(casting.parameter).remove('"').trimmed();
    const std::vector<TThing>& races = casting.world.scenery.rules.all("monster");
    const auto found = std::ranges::find_if(
        races, [&](const TThing& race) { return race.name.compare(name, Qt::CaseInsensitive) == 0; });
    refuseUnless(found != races.end(),
                 "Name a creature behind the words, such as: " + casting.spell.formulaRaw + " wolf");
    return *found;
}

/// The stronger the creature, the more mana it takes.
void summonRace(const TCasting& casting)
{
    const TThing& race = namedRace(casting);
    const int mana = race.value("health").toInt();
    refuseUnless(casting.caster.mana >= mana, QString("That takes %1 mana.").arg(mana));
    summon(casting.world, casting.caster, race.name);
    casting.caster.mana -= mana;
}

/// It is as tough as its master, and stays for a while.
void summonCompanion(const TCasting& casting)
{
    constexpr int Stay = 15 * 60 * 1000;
    TWorld& world = casting.world;
    const std::map<int, QString> choices = outfitChoices(world.scenery, "summon");
    const auto chosen = choices.find(casting.caster.summonLook);
    TCreature& companion =
        summon(world, casting.caster, chosen == choices.end() ? choices.begin()->second : chosen->second);
    companion.health = companion.maxHealth = casting.caster.maxHealth;
    world.after(Stay, [&world, &companion] { dismiss(world, companion); });
}

void conjure(const TCasting& casting, const char* thing, int pieces)
{
    give(casting.world, casting.caster, casting.world.scenery.type(thing), pieces);
}

template <EState State>
void enchant(const TCasting& casting)
{
    beginState(casting.world, *casting.receiver, State, 30 + casting.spell.minimumCasterLevel);
}

template <EState State>
void dispel(const TCasting& casting)
{
    casting.receiver->states.erase(State);
}

/// All that neither attacks nor makes runes.
struct TSupport {
    /// A pattern of words; the first that fits counts.
    const char* words;
    const char* effect;
    void (*work)(const TCasting&);
};

constexpr TSupport Supports[] = {
    {"^(exura|utura)", "Healing", [](const TCasting& casting) { mend(casting, *casting.receiver); }},
    {"^exana pox", "Healing", dispel<EState::Poisoned>},
    {"^exana flam", "Healing", dispel<EState::Burning>},
    {"^exana vita", "Weakness", dispel<EState::ManaShield>},
    {"^(utani|utamo tempo san)", "Haste", enchant<EState::Hasted>},
    {"^utamo", "Protection", enchant<EState::ManaShield>},
    {"^ut(ito|ori)", "Strength", enchant<EState::Strengthened>},
    {"lux$", "Light",
     [](const TCasting& casting) {
         casting.caster.magicLight = {7 + casting.spell.minimumCasterLevel / 8, 215};
         casting.caster.magicLightEnd = casting.world.now() + 300'000;
     }},
    {"^utana vid", "Smoke", [](const TCasting& casting) { disguise(casting.world, casting.caster, 0, 30); }},
    {"^utevo res ina", "Smoke",
     [](const TCasting& casting) {
         const int look = casting.world.scenery.things.find("outfit", namedRace(casting).name).id;
         disguise(casting.world, casting.caster, look, 180);
     }},
    {"^utevo res", "Summoning", summonRace},
    {"^utevo gran res", "Summoning", summonCompanion},
    {"^exiva", "Whirlwind", [](const TCasting& casting) { search(casting.caster, namedPlayer(casting)); }},
    {"^exani tera", "Arrival",
     [](const TCasting& casting) {
         refuseUnless(climbOut(casting.world, casting.caster, TPosition(casting.caster.position)),
                      "No hole is above you.");
     }},
    {"^exevo pan", "Summoning", [](const TCasting& casting) { conjure(casting, "bread", 2); }},
    {"^exevo infir con", "Summoning", [](const TCasting& casting) { conjure(casting, "arrow", 5); }},
    {"^exevo con flam", "Summoning", [](const TCasting& casting) { conjure(casting, "burning arrow", 10); }},
    {"^exevo con", "Summoning", [](const TCasting& casting) { conjure(casting, "arrow", 10); }},
};

/// Null when the spell has no power in this world.
const TSupport* supportOf(const TSpellInfo& spell)
{
    const auto found = std::ranges::find_if(
        Supports, [&](const TSupport& row) { return spell.formulaRaw.contains(QRegularExpression(row.words)); });
    return found == std::end(Supports) ? nullptr : found;
}

/// Himself, a friend whom he names, or those of his party who see him.
std::vector<TPlayer*> receiversOf(const TCasting& casting)
{
    TPlayer& caster = casting.caster;
    if (!casting.has("mas"))
        return {casting.has("sio") ? &namedPlayer(casting) : &caster};
    std::vector<TPlayer*> players = casting.world.spectators(caster.position);
    std::erase_if(players, [&](const TPlayer* player) {
        return player != &caster && (!caster.party.leader || player->party.leader != caster.party.leader);
    });
    return players;
}

void support(TCasting casting)
{
    const TSupport* const found = supportOf(casting.spell);
    refuseUnless(found, "That spell has no power in this world.");
    for (TPlayer* receiver : receiversOf(casting)) {
        casting.receiver = receiver;
        found->work(casting);
        casting.world.showEffect(receiver->position, found->effect);
    }
}

bool isLearnt(const TPlayer& player, const TSpellCommonInfo& needs)
{
    return (needs.allowedProfessions >> int(player.vocation) & 1) && player.level >= needs.minimumCasterLevel;
}

bool worksIn(const TWorld& world, const TSpellInfo& spell)
{
    return spell.type == RuneSpell ? runeOf(world, spell) != nullptr
                                   : spell.groupPrimary == ESpellGroup::Attack || supportOf(spell) != nullptr;
}

bool isPaidFor(const TPlayer& player, const TSpellInfo& spell)
{
    return !spell.premiumOnly || player.account->isPremium();
}

std::map<ESpell, TSpellInfo> spellsThatWorkIn(const TWorld& world)
{
    std::map<ESpell, TSpellInfo> spells = getSpellTable();
    std::erase_if(spells, [&](const auto& entry) { return !worksIn(world, entry.second); });
    return spells;
}

void reportSpells(const std::map<ESpell, TSpellInfo>& taught, TPlayer& player)
{
    constexpr bool HasLeftTheStart = true;
    QByteArray known;
    for (const auto& [id, spell] : taught) {
        if (isLearnt(player, spell) && isPaidFor(player, spell))
            known += char(id);
    }
    auto out = message(EToClient::PlayerDataBasic)
                   .u8(player.account->isPremium())
                   .u32(player.account->premiumUntil.value_or(0))
                   .u8(player.vocationNumber());
    player.report(out.u8(HasLeftTheStart).string(known).u8(player.vocation >= EVocation::Sorcerer));
}

class TSpells {
public:
    explicit TSpells(TWorld& world) : world(world)
    {
        world.magicWords.push_back(
            [this](TRequest& request, const QString& words) { return cast(request.player, words); });
        world.usesOn.push_back([this](TRequest& request, TObject& object, const TPosition& field) {
            return useRune(request.player, object, field);
        });
        world.reports.push_back(
            [taught = spellsThatWorkIn(world)](TWorld&, TPlayer& player) { reportSpells(taught, player); });
    }

private:
    /// The message that tells of it, and the spell or the group.
    using TCooldown = std::pair<EToClient, quint8>;

    static std::map<TCooldown, qint64> cooldownsOf(ESpell id, const TSpellCommonInfo& needs)
    {
        std::map<TCooldown, qint64> cooldowns = {
            {{EToClient::SpellDelay, quint8(id)}, needs.cooldown},
            {{EToClient::SpellGroupDelay, quint8(needs.groupPrimary)}, needs.cooldownPrimaryGroup},
            {{EToClient::SpellGroupDelay, quint8(needs.groupSecondary)}, needs.cooldownSecondaryGroup},
        };
        std::erase_if(cooldowns, [](const auto& entry) { return entry.second == 0; });
        return cooldowns;
    }

    void check(TPlayer& player, ESpell id, const TSpellCommonInfo& needs)
    {
        refuseUnless(isLearnt(player, needs), "That is beyond your vocation or your level.");
        refuseUnless(player.mana >= needs.manaCost, "You lack the mana.");
        refuseUnless(needs.groupPrimary != ESpellGroup::Attack || !player.is(EState::Protected),
                     "Nobody fights in this place.");
        for (const auto& [cooldown, duration] : cooldownsOf(id, needs))
            refuseUnless(world.now() >= cooldownEnds[&player][cooldown], "You need a moment's rest.");
    }

    void charge(TPlayer& player, ESpell id, const TSpellCommonInfo& needs)
    {
        player.mana -= std::min<int>(player.mana, needs.manaCost);
        practise(world, player, ESkill::Magic);
        for (const auto& [cooldown, duration] : cooldownsOf(id, needs)) {
            cooldownEnds[&player][cooldown] = world.now() + duration;
            player.send(message(cooldown.first).u8(cooldown.second).u32(duration));
        }
    }

    bool cast(TPlayer& player, const QString& words)
    {
        const TSpellWordsMatch match = findSpellByWords(words);
        const TSpellInfo* const spell = findSpell(match.spell);
        if (!spell)
            return false;
        // Runes share the cooldown of their spell, and are not held back by the making of new ones.
        TSpellCommonInfo needs = *spell;
        if (spell->type == RuneSpell)
            needs.cooldown = 0;
        check(player, match.spell, needs);
        refuseUnless(isPaidFor(player, *spell), "That spell needs premium.");
        refuseUnless(player.soul >= spell->soulPointsCost, "You lack the soul points.");
        const TCasting casting{world, player, *spell, match.parameters};
        if (spell->groupPrimary == ESpellGroup::Attack)
            attack(casting);
        else if (spell->type == RuneSpell)
            conjureRune(casting);
        else
            support(casting);
        player.soul -= spell->soulPointsCost;
        charge(player, match.spell, needs);
        say(world, player, ETextMode::Spell, words);
        return true;
    }

    bool useRune(TPlayer& player, TObject& object, const TPosition& field)
    {
        const TRuneInfo* const rune = object.type->category == "runes" ? findRune(quint16(object.type->id)) : nullptr;
        const TSpellInfo* const spell = rune ? findSpell(rune->spell) : nullptr;
        if (!spell)
            return false;
        check(player, rune->spell, *rune);
        refuseUnless(player.levelOf(player.skill(ESkill::Magic)) >= rune->minimumMagicLevel,
                     "Your magic is too weak for it.");
        const TCasting casting{world, player, *spell, {}};
        refuseUnlessSeen(casting, field);
        const std::vector<TCreature*>& creatures = world.fields[field].creatures;
        const bool isForMany = casting.has("mas"), heals = rune->groupPrimary == ESpellGroup::Healing;
        refuseUnless(isForMany || !creatures.empty(), "This rune needs somebody to work on.");
        const QString obstacle = isForMany || heals ? QString() : whyNotAttack(world, player, *creatures.back());
        refuseUnless(obstacle.isEmpty(), obstacle);
        beginUseDelay(world, player);
        useUp(world, player, object);
        if (heals) {
            mend(casting, *creatures.back());
            world.showEffect(field, "Healing");
        } else {
            hurl(casting, field, isForMany ? 2 : 0);
        }
        charge(player, rune->spell, *rune);
        return true;
    }

    TWorld& world;
    std::map<const TPlayer*, std::map<TCooldown, qint64>> cooldownEnds;
};

}

void addSpells(TWorld& world)
{
    world.add<TSpells>();
}

}

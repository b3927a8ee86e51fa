#include "world/subjects/characters.h"

namespace localworld {

namespace {

const QStringList VocationWords = {"none", "knight", "paladin", "sorcerer", "druid"};

/// The first container goes onto the back and takes all that finds no free slot.
void equip(TWorld& world, TPlayer& player)
{
    const QString& belongings = player.rule->content;
    for (const TPortion& portion : world.scenery.portions(belongings.section(';', 0, 0))) {
        const TObjectPointer object = TObject::make(*portion.type, portion.amount);
        const ESlot slot = portion.type->slot;
        if (slot != ESlot::None && !player.worn(slot))
            player.wear(slot, object);
        else
            player.worn(ESlot::Back)->put(object);
    }
    for (const TPortion& portion : world.scenery.portions(belongings.section(';', 1)))
        bagOf(player)->put(TObject::make(*portion.type, portion.amount));
    player.wear(ESlot::StoreInbox, TObject::makeCompartment(world.scenery.type("present"), "store inbox"));
}

void setSkills(TWorld& world, TPlayer& player)
{
    const bool isMage = player.vocation >= EVocation::Sorcerer;
    for (TSkill& skill : player.skills)
        skill = {10 + player.level / (isMage ? 10 : 3), world.between(0, 99)};
    player.skill(ESkill::Magic).level = player.level / (isMage ? 2 : 6);
    if (!isMage)
        player.skill(player.vocation == EVocation::Paladin ? ESkill::Distance : ESkill::Sword).level +=
            player.level / 2;
    if (player.vocation == EVocation::Knight)
        player.skill(ESkill::Shielding).level += player.level / 2;
}

TPlayer& makeCharacter(TWorld& world, const QString& name, const TThing& rule)
{
    TPlayer& player = world.addCharacter(name);
    player.rule = &rule;
    player.vocation = EVocation(VocationWords.indexOf(rule.value("vocation")));
    player.isFemale = rule.has("female");
    player.setLevel(player.number("level"));
    player.experience = TPlayer::experienceOfLevel(player.level) + player.level * player.level * 10 - 10;
    player.speed = player.baseSpeed();
    player.bankBalance = player.number("bank");
    player.blessings = quint16(player.number("blessings"));
    player.foodSeconds = 600;
    // A beginner wonders why nothing happens when he attacks from afar.
    player.tactics.chases = player.vocation == EVocation::None;
    player.position = player.home = TPosition::of(world.scenery.map.start());
    player.outfit.look = world.scenery.things.find("outfit", rule.value("outfit")).id;
    player.outfit.addons = player.number("addons");
    std::ranges::transform(rule.value("colours").split(','), player.outfit.colours.begin(),
                           [](const QString& colour) { return quint8(colour.toInt()); });
    player.mount.look = world.scenery.things.find("outfit", "Brown Horse").id;
    setSkills(world, player);
    equip(world, player);
    return player;
}

}

TObjectPointer bagOf(const TPlayer& player)
{
    const TObjectPointer backpack = player.worn(ESlot::Back);
    const TObjects content = backpack ? backpack->content : TObjects();
    const auto bag = std::ranges::find_if(content, [](const auto& object) { return object->type->isContainer; });
    return bag == content.end() ? nullptr : *bag;
}

QString homeOf(const TPlayer& player)
{
    const QString home = player.rule->value("home");
    const auto& characters = player.account->characters;
    const auto listed = std::ranges::find(characters, player.name, &TAccount::TCharacter::name);
    return home.isEmpty() && listed != characters.end() ? listed->world : home;
}

TPlayer& characterNamed(TWorld& world, const QString& name)
{
    TPlayer* const known = world.character(name);
    return known ? *known : makeCharacter(world, name, world.scenery.rules.find("character", "Stranger"));
}

void addCharacters(TWorld& world)
{
    for (const TThing& rule : world.scenery.rules.all("character")) {
        if (!rule.has("pattern"))
            makeCharacter(world, rule.name, rule);
    }
}

}

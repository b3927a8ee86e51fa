#include "world/scenery.h"

#include "shared/numbers.h"

#include <cmath>
#include <QRegularExpression>

namespace localworld {

namespace {

constexpr ESlot Protecting[] = {ESlot::Head, ESlot::Body, ESlot::Shield, ESlot::Legs, ESlot::Feet};

/// The last words of names that take no article.
constexpr const char* Materials[] = {"armour", "cobblestone", "dirt",   "earth", "grass", "ice",  "marble", "marsh",
                                     "mud",    "paving",      "rubble", "sand",  "smoke", "snow", "water"};

/// By names in small letters; creatures have no plural.
constexpr struct {
    const char* name;
    const char* one;
    const char* many;
} Irregular[] = {
    {"bread", "a loaf of bread", "loaves of bread"},
    {"cyclops", "a cyclops", ""},
    {"dead cyclops", "a dead cyclops", ""},
    {"dice", "a pair of dice", "pairs of dice"},
    {"ectoplasm", "a drop of ectoplasm", "drops of ectoplasm"},
    {"fish", "a fish", "fish"},
    {"flint and steel", "flint and steel", "sets of flint and steel"},
    {"grapes", "grapes", "grapes"},
    {"lockpicks", "lockpicks", "sets of lockpicks"},
    {"meat", "a piece of meat", "pieces of meat"},
    {"mint leaf", "a mint leaf", "mint leaves"},
    {"restless bones", "a set of restless bones", ""},
    {"throwing knife", "a throwing knife", "throwing knives"},
    {"tooth", "a tooth", "teeth"},
};

const auto* irregular(const QString& name)
{
    const auto* const found = std::ranges::find(Irregular, name, [](const auto& row) { return row.name; });
    return found == std::end(Irregular) ? nullptr : found;
}

QString pluralOf(const QString& name)
{
    if (const auto* const row = irregular(name))
        return row->many;
    if (isPlural(name))
        return "pairs of " + name;
    if (name.endsWith(" armour"))
        return "suits of " + name;
    static const QRegularExpression ChangesY("[^aeiou]y$"), TakesE("(o|x|ch|sh|ss)$");
    const QString head = name.section(" of ", 0, 0);
    const QString heads =
        head.contains(ChangesY) ? head.chopped(1) + "ies" : head + (head.contains(TakesE) ? "es" : "s");
    return heads + name.mid(head.size());
}

ELayer layerOf(const TThing& thing)
{
    if (!thing.value("bank").isEmpty())
        return ELayer::Ground;
    if (thing.has("clip"))
        return ELayer::Edge;
    if (thing.has("bottom"))
        return ELayer::Bottom;
    return thing.has("top") ? ELayer::Top : ELayer::Loose;
}

int strengthOf(const TThing& thing, const TThingTable& rules)
{
    const TThing* const goods = rules.findOrNull("goods", thing.name);
    return goods ? int(std::lround(3 * std::log2(std::max(1, goods->value("price").toInt())))) : 0;
}

TObjectType typeOf(const TThing& thing, const TThingTable& rules)
{
    TObjectType type;
    type.name = thing.name;
    type.thing = &thing;
    type.layer = layerOf(thing);
    type.category = thing.value("market");
    // What takes both hands is worn where all weapons are.
    type.slot = thing.value("clothes") == "0" ? ESlot::Weapon : ESlot(thing.value("clothes").toInt());
    if (type.slot == ESlot::Weapon)
        type.attack = strengthOf(thing, rules);
    else if (std::ranges::count(Protecting, type.slot))
        type.armour = strengthOf(thing, rules);
    type.stepCost = thing.value("bank").toInt();
    type.isCumulative = thing.has("cumulative");
    type.isLiquid = thing.has("liquidcontainer") || thing.has("liquidpool");
    type.isContainer = thing.has("container");
    type.isMovable = type.layer == ELayer::Loose && !thing.has("unmove");
    type.isTakeable = thing.has("take");
    type.blocksWay = thing.blocksWay();
    type.blocksSight = thing.has("unsight");
    const TThing* const category = rules.findOrNull("category", type.category);
    const char* const untraded = type.isCumulative ? "valuables" : "others";
    type.weight = (category ? *category : rules.find("category", untraded)).value("weight").toInt();
    if (type.isCumulative)
        type.weight = std::min(type.weight, rules.find("category", "runes").value("weight").toInt());
    return type;
}

}

bool isPlural(const QString& name)
{
    static const QRegularExpression Rest(" (of .*|up|down)$");
    const QString head = name.section(Rest, 0, 0);
    return head.endsWith('s') && !head.endsWith("ss");
}

QString withArticle(const QString& name)
{
    static const QRegularExpression TakesAn("^([aeio]|u(?!ni))");
    if (const auto* const row = irregular(name))
        return row->one;
    const bool isMaterial = !name.contains(" of ") && std::ranges::count(Materials, name.section(' ', -1)) > 0;
    if (isPlural(name) || isMaterial)
        return name;
    return (name.contains(TakesAn) ? "an " : "a ") + name;
}

bool TObjectType::isPlural(int amount) const
{
    return amount > 1 || localworld::isPlural(name);
}

QString TObjectType::counted(int amount) const
{
    if (amount > 1)
        return velmo::shared::formatNumberWithSeparators(amount) + ' ' + pluralOf(name);
    // The map has some things from several sides, and with an edge.
    static const QRegularExpression Form("^top of |side |( short)? edge$| from (behind|the left|the right)$");
    return withArticle(QString(name).remove(Form));
}

const TScenery& TScenery::instance()
{
    static const TScenery scenery;
    return scenery;
}

TScenery::TScenery()
{
    for (const TThing& thing : things.all("object")) {
        TObjectType type = typeOf(thing, rules);
        for (type.id = thing.id; type.id < thing.id + thing.objectCount(); ++type.id)
            types[type.id] = type;
    }
}

const TObjectType* TScenery::findType(int id) const
{
    const auto found = types.find(id);
    return found == types.end() ? nullptr : &found->second;
}

const TObjectType* TScenery::findType(const QString& name) const
{
    const TThing* const thing = things.findOrNull("object", name);
    return thing ? findType(thing->id) : nullptr;
}

std::vector<TPortion> TScenery::portions(const QString& text) const
{
    static const QRegularExpression Portion(R"(^\s*(?:(?<percent>\d+)% )?(?:(?<amount>\d+) )?(?<name>.+)$)");
    std::vector<TPortion> result;
    for (const QString& part : text.split(',', Qt::SkipEmptyParts)) {
        const auto match = Portion.match(part);
        const int percent = match.captured("percent").toInt();
        result.push_back({&type(match.captured("name")), std::max(1, match.captured("amount").toInt()),
                          percent > 0 ? percent : 100});
    }
    return result;
}

}

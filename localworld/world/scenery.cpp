#include "world/scenery.h"

#include "shared/numbers.h"

#include <cmath>
#include <QRegularExpression>

namespace localworld {

namespace {

constexpr ESlot Protecting[] = {ESlot::Head, ESlot::Body, ESlot::Shield, ESlot::Legs, ESlot::Feet};

/// What nobody counts by itself.
constexpr struct {
    const char* name;
    const char* one;
    const char* many;
} Measures[] = {{"bread", "loaf", "loaves"}, {"ectoplasm", "drop", "drops"}, {"meat", "piece", "pieces"}};

QString pluralOf(const QString& name)
{
    static const QRegularExpression ChangesY("[^aeiou]y$"), TakesE("(o|x|ch|sh)$");
    if (name.endsWith("fish"))
        return name;
    if (name.endsWith("tooth"))
        return name.chopped(4) + "eeth";
    if (name.endsWith("leaf"))
        return name.chopped(1) + "ves";
    return name.contains(ChangesY) ? name.chopped(1) + "ies" : name + (name.contains(TakesE) ? "es" : "s");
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
    type.slot = ESlot(thing.value("clothes").toInt());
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

bool TObjectType::isPlural(int amount) const
{
    return (isCumulative && amount > 1) || localworld::isPlural(name);
}

QString TObjectType::counted(int amount) const
{
    const bool areMany = isCumulative && amount > 1;
    const QString number = velmo::shared::formatNumberWithSeparators(amount);
    for (const auto& [uncounted, one, many] : Measures) {
        if (name == uncounted)
            return QString("%1 %2 of %3").arg(areMany ? number : "a", areMany ? many : one, name);
    }
    if (areMany) {
        const QString head = name.section(" of ", 0, 0);
        return number + ' ' + (isPlural() ? head : pluralOf(head)) + name.mid(head.size());
    }
    // Grounds are materials, but for piers and roofs.
    static const QRegularExpression Countable("(pier|roof)$");
    const bool isMaterial = layer == ELayer::Ground && !name.contains(Countable);
    if (isPlural() || isMaterial || name.endsWith("armour"))
        return name;
    return (QString("aeiou").contains(name.front()) ? "an " : "a ") + name;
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

#include "world/scenery.h"

#include "shared/numbers.h"

#include <QRegularExpression>

namespace localworld {

namespace {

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

TObjectType typeOf(const TThing& thing, const TThingTable& rules)
{
    TObjectType type;
    type.name = thing.name;
    type.thing = &thing;
    type.layer = layerOf(thing);
    type.category = thing.value("market");
    type.slot = ESlot(thing.value("clothes").toInt());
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
    const QString head = name.section(" of ", 0, 0);
    return head.endsWith('s') && !head.endsWith("ss");
}

bool TObjectType::isPlural(int amount) const
{
    return (isCumulative && amount > 1) || localworld::isPlural(name);
}

QString TObjectType::counted(int amount) const
{
    if (isCumulative && amount > 1) {
        const QString head = name.section(" of ", 0, 0);
        return QString("%1 %2%3%4")
            .arg(velmo::shared::formatNumberWithSeparators(amount), head, isPlural() ? "" : "s", name.mid(head.size()));
    }
    if (isPlural() || layer <= ELayer::Edge)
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

#include "tutorial/hintswriter.h"

#include "world/creature.h"

#include <QJsonDocument>

namespace localworld {

namespace {

/// For a place that is no field of the map.
constexpr int OffTheMap = 0xFFFF;
constexpr int FirstWindow = 64;

QJsonObject outfit(const TScenery& scenery, const char* name, int head, int torso, int legs, int detail)
{
    return {{"id", scenery.things.find("outfit", name).id},
            {"head", head},
            {"torso", torso},
            {"legs", legs},
            {"detail", detail},
            {"addons", 0}};
}

}

QJsonObject THintsWriter::placeOf(const TPosition& field)
{
    return {{"x", field.x}, {"y", field.y}, {"z", field.z}};
}

QJsonObject THintsWriter::placeOf(const TPosition& field, int stackPosition)
{
    QJsonObject place = placeOf(field);
    place["stackposition"] = stackPosition;
    return place;
}

QJsonObject THintsWriter::placeOf(const TWindowSlot& slot)
{
    return {{"x", OffTheMap}, {"y", FirstWindow + slot.window}, {"z", slot.slot}};
}

void THintsWriter::askToWalk(qint64 time, const TPosition& field, const TTexts& texts)
{
    ask(time, "AUTOWALK", {{"coordinate", placeOf(field)}}, texts);
}

void THintsWriter::askToAttack(qint64 time, const TCreature& victim, const TTexts& texts)
{
    ask(time, "ATTACK", {{"creatureid", qint64(victim.id)}}, texts);
}

void THintsWriter::askToSay(qint64 time, const char* word, const TTexts& texts)
{
    ask(time, "TALK", {{"text", word}}, texts);
}

void THintsWriter::askToOpen(qint64 time, const QJsonObject& place, const TObjectType& type, const TTexts& texts)
{
    ask(time, "OPEN_IN_NEW_WINDOW", {{"usetypeid", type.id}, {"coordinate", place}}, texts);
}

void THintsWriter::askToUse(qint64 time, const QJsonObject& place, const TObjectType& type, const TTexts& texts)
{
    ask(time, "USE", {{"usetypeid", type.id}, {"coordinate", place}}, texts);
}

void THintsWriter::askToMove(qint64 time, const QJsonObject& from, const TObjectType& type, int pieces,
                             const QJsonObject& to, const TTexts& texts)
{
    ask(time, "MOVE", {{"objecttypeid", type.id}, {"amount", pieces}, {"source", from}, {"destination", to}}, texts);
}

void THintsWriter::askToUseWith(qint64 time, const QJsonObject& place, const TObjectType& type,
                                const QJsonObject& target, const TObjectType& targetType, const TTexts& texts)
{
    ask(time, "USE_WITH",
        {{"objecttypeid", type.id}, {"targettypeid", targetType.id}, {"coordinate", place}, {"multiusetarget", target}},
        texts);
}

void THintsWriter::reportProgress(qint64 time, const char* progress)
{
    add(time, {{"type", "TUTORIAL_PROGRESS"}, {"tutorialprogress", progress}});
}

QByteArray THintsWriter::document() const
{
    const TScenery& scenery = TScenery::instance();
    const QJsonObject outfits{{"male", outfit(scenery, "Citizen", 40, 44, 115, 20)},
                              {"female", outfit(scenery, "Lady", 58, 43, 95, 20)}};
    return QJsonDocument({{"outfit", outfits}, {"actions", actions}}).toJson();
}

void THintsWriter::ask(qint64 time, const char* condition, QJsonObject data, const TTexts& texts)
{
    data["texthint"] = QJsonObject{{"text", texts.first}, {"textanchor", texts.anchor}};
    if (texts.second)
        data["destinationtexthint"] = QJsonObject{{"text", texts.second}, {"textanchor", texts.secondAnchor}};
    add(time, {{"type", "CONDITION"}, {"conditiontype", condition}, {"conditiondata", data}});
}

void THintsWriter::add(qint64 time, const QJsonObject& hint)
{
    const QString key = QString::number(time);
    QJsonArray hints = actions[key].toArray();
    hints.append(hint);
    actions[key] = hints;
}

}

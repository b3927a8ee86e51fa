#include "world/subjects/questbook.h"

#include "world/scenery.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace localworld {

namespace {

/// "58,71,7" counts from the corner of the map.
TPosition readPlace(const QString& text)
{
    const QStringList numbers = text.split(',');
    const QPoint corner = TScenery::instance().map.area().topLeft();
    return {corner.x() + numbers.at(0).toInt(), corner.y() + numbers.at(1).toInt(), numbers.at(2).toInt()};
}

QStringList readNames(const QJsonValue& names)
{
    QStringList result;
    for (const QJsonValue& name : names.toArray())
        result += name.toString();
    return result;
}

TQuestGoal readGoal(const QJsonObject& goal)
{
    TQuestGoal result{.person = goal["to"].toString(),
                      .killed = readNames(goal["kill"]),
                      .visited = readNames(goal["beside"]),
                      .district = goal["in"].toString(),
                      .tool = goal["use"].toString(),
                      .radius = goal["within"].toInt(),
                      .count = goal["count"].toInt(1),
                      .price = goal["takes"].toString(),
                      .text = goal["text"].toString()};
    if (goal.contains("at"))
        result.place = readPlace(goal["at"].toString());
    const QJsonObject answers = goal["say"].toObject();
    for (const QString& word : answers.keys())
        result.answers[word] = answers[word].toString();
    return result;
}

TQuestStep readStep(const QJsonObject& step)
{
    TQuestStep result{.id = step["flag"].toInt(),
                      .name = step["name"].toString(),
                      .description = step["log"].toString(),
                      .instruction = step["tracker"].toString(),
                      .goal = readGoal(step["until"].toObject()),
                      .reward = step["gives"].toString(),
                      .experience = step["experience"].toInt(),
                      .explainsControls = step["explainsControls"].toBool()};
    const QJsonArray way = step["way"].toArray();
    for (const QJsonValue& landmark : way)
        result.way.push_back(readPlace(landmark.toString()));
    const QJsonObject creatures = step["brings"].toObject();
    for (const QString& race : creatures.keys())
        result.creatures[race] = readPlace(creatures[race].toString());
    return result;
}

TQuest readQuest(const QJsonObject& quest)
{
    TQuest result{.id = quest["id"].toInt(),
                  .name = quest["name"].toString(),
                  .level = quest["level"].toInt(),
                  .predecessor = quest["after"].toInt(),
                  .rumour = quest["about"].toString(),
                  .begunBy = readNames(quest["begunBy"]),
                  .finishedBy = readNames(quest["finishedBy"])};
    for (const QJsonValue& step : quest["steps"].toArray())
        result.steps.push_back(readStep(step.toObject()));
    return result;
}

std::vector<TQuest> readQuests()
{
    QFile file(velmo::project::sourcePath("localworld/world/tables/quests.json"));
    if (!file.open(QIODevice::ReadOnly))
        throw std::runtime_error("Not readable: " + file.fileName().toStdString());
    std::vector<TQuest> quests;
    for (const QJsonValue& quest : QJsonDocument::fromJson(file.readAll()).array())
        quests.push_back(readQuest(quest.toObject()));
    std::ranges::stable_sort(quests, {}, &TQuest::level);
    return quests;
}

}

const std::vector<TQuest>& allQuests()
{
    static const std::vector<TQuest> quests = readQuests();
    return quests;
}

}

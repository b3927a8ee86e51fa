#include "web/newsservice.h"

#include "project/projectfolders.h"

#include <algorithm>
#include <map>
#include <QDateTime>
#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>

namespace localworld {

namespace {

QByteArray contentOf(const QString& fileName)
{
    QFile file(fileName);
    file.open(QIODevice::ReadOnly);
    return file.readAll();
}

qint64 publishDate(const QJsonObject& entry)
{
    return QDate::currentDate().addDays(-entry["daysOld"].toInt()).startOfDay().toSecsSinceEpoch();
}

QString textOf(const QJsonObject& entry)
{
    const QByteArray picture =
        contentOf(velmo::project::buildPath(QString("worldpictures/news/%1.png").arg(entry["id"].toInt())));
    const QString text = entry["text"].toString();
    return picture.isEmpty() ? text : "<p><img src=\"data:image/png;base64," + picture.toBase64() + "\"></p>" + text;
}

}

QJsonObject newsDocument(const QJsonObject& request)
{
    const int first = request["offset"].toInt();
    const int count = request["count"].toInt();
    const QJsonArray entries =
        QJsonDocument::fromJson(contentOf(velmo::project::sourcePath("localworld/web/news.json"))).array();

    std::map<QString, int> categoryCounts;
    QJsonArray wanted;
    for (const QJsonValue& value : entries) {
        const QJsonObject entry = value.toObject();
        if (entry["type"] == "RETURNER" && !request["isreturner"].toBool())
            continue;
        const int index = categoryCounts[entry["category"].toString()]++;
        if (index >= first && index < first + count)
            wanted.append(QJsonObject{{"id", entry["id"]},
                                      {"index", index},
                                      {"category", entry["category"]},
                                      {"type", entry["type"]},
                                      {"headline", entry["headline"]},
                                      {"message", textOf(entry)},
                                      {"publishdate", publishDate(entry)}});
    }
    QJsonObject counts;
    for (const auto& [category, number] : categoryCounts)
        counts[category] = number;
    // Another number tells clients to forget what they know, so it only changes with the dates.
    return {{"maxeditdate", QDate::currentDate().startOfDay().toSecsSinceEpoch()},
            {"categorycounts", counts},
            {"gamenews", wanted}};
}

}

#include "news/newsdata.h"

#include "news/newestentries.h"
#include "shared/text/gametexts.h"
#include "shared/text/texts.h"
#include "shared/text/webmarkup.h"

#include <QJsonArray>

namespace velmo::news {

namespace {

/// In the order of ENewsType.
constexpr const char* TypeTexts[] = {"REGULAR", "TUTORIAL", "NEW CUSTOMER", "RETURNER"};
constexpr int CategoryCount = 5;

ENewsCategory categoryOf(const QString& text)
{
    for (int category = 0; category < CategoryCount; ++category) {
        if (text.compare(shared::newsCategoryText(category), Qt::CaseInsensitive) == 0)
            return ENewsCategory(category);
    }
    return ENewsCategory::UsefulInfo;
}

ENewsType typeOf(const QString& text)
{
    const auto found = std::ranges::find_if(
        TypeTexts, [&](const char* type) { return text.compare(QLatin1String(type), Qt::CaseInsensitive) == 0; });
    return found == std::end(TypeTexts) ? ENewsType::Regular : ENewsType(found - std::begin(TypeTexts));
}

/// Ids need all 32 bits.
quint32 toUnsigned(const QJsonValue& value)
{
    return quint32(qint64(value.toDouble()));
}

TNewsEntry readEntry(const QJsonObject& object)
{
    TNewsEntry entry;
    entry.id = toUnsigned(object["id"]);
    entry.index = object["index"].toInt();
    entry.category = categoryOf(object["category"].toString());
    entry.type = typeOf(object["type"].toString());
    entry.headline = shared::shownDescription(object["headline"].toString());
    entry.text = object["message"].toString();
    entry.displayFrom = QDateTime::fromSecsSinceEpoch(qint64(object["publishdate"].toDouble()), Qt::UTC);
    entry.campaignId = object["campaignid"].toInt();
    return entry;
}

QJsonObject writeEntry(const TNewsEntry& entry)
{
    return {{"id", qint64(entry.id)},
            {"index", entry.index},
            {"category", shared::newsCategoryText(int(entry.category))},
            {"type", TypeTexts[int(entry.type)]},
            {"headline", entry.headline},
            {"message", entry.text},
            {"publishdate", entry.displayFrom.toSecsSinceEpoch()},
            {"campaignid", entry.campaignId}};
}

}

QString TNewsEntry::shownText() const
{
    return shared::markupFromWeb(text);
}

TNewsData readNewsData(const QJsonObject& document)
{
    TNewsData data{.maxEditDate = toUnsigned(document["maxeditdate"]),
                   .idOfNewestReadEntry = toUnsigned(document["idOfNewestReadEntry"]),
                   .isReturner = document["isreturner"].toBool(),
                   .showRewardNews = document["showrewardnews"].toBool()};
    const QJsonObject counts = document["categorycounts"].toObject();
    for (auto count = counts.begin(); count != counts.end(); ++count)
        data.categoryCounts.try_emplace(categoryOf(count.key()), count->toInt());
    for (const QJsonValue& entry : newestEntries(document["gamenews"].toArray(), "publishdate")) {
        if (entry.toObject().contains("id"))
            data.news.push_back(readEntry(entry.toObject()));
    }
    return data;
}

QJsonObject writeNewsData(const TNewsData& data)
{
    QJsonObject counts;
    for (const auto& [category, count] : data.categoryCounts)
        counts[shared::newsCategoryText(int(category))] = count;
    QJsonArray news;
    for (const TNewsEntry& entry : data.news)
        news.append(writeEntry(entry));
    return {{"maxeditdate", qint64(data.maxEditDate)},
            {"idOfNewestReadEntry", qint64(data.idOfNewestReadEntry)},
            {"isreturner", data.isReturner},
            {"showrewardnews", data.showRewardNews},
            {"categorycounts", counts},
            {"gamenews", news}};
}

}

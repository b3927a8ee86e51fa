#include "config/installation.h"
#include "eventually.h"
#include "news/eventschedule.h"
#include "news/newsdiskio.h"
#include "news/newsstorage.h"
#include "news/newsuploaders.h"
#include "web/httpserver.h"

#include <gmock/gmock.h>
#include <QCoreApplication>
#include <QJsonArray>
#include <QJsonDocument>

using namespace velmo::news;

namespace {

TNewsEntry entry(TNewsEntryID id, int index, const char* date = "2026-12-01T00:00:00Z")
{
    TNewsEntry result;
    result.id = id;
    result.index = index;
    result.category = ENewsCategory::GameContents;
    result.displayFrom = QDateTime::fromString(date, Qt::ISODate);
    return result;
}

TNewsData page(quint32 editDate, const std::vector<TNewsEntry>& entries, int count)
{
    return {.maxEditDate = editDate, .categoryCounts = {{ENewsCategory::GameContents, count}}, .news = entries};
}

}

TEST(News, AreTheNewestWhenThereAreTooMany)
{
    constexpr int Count = 5000;
    QJsonArray news, events;
    for (int i = 0; i < Count; ++i) {
        const int date = i * 7919 % Count;
        news += QJsonObject{{"id", i + 1}, {"publishdate", date}};
        events += QJsonObject{{"startdate", date * 86400}, {"enddate", date * 86400}, {"name", ""},
                              {"description", ""},         {"colorlight", ""},        {"colordark", ""},
                              {"displaypriority", 0},      {"isseasonal", false}};
    }
    const TNewsData read = readNewsData({{"gamenews", news}});
    EXPECT_LT(read.news.size(), 1000);
    EXPECT_EQ(read.news.back().displayFrom.toSecsSinceEpoch(), Count - 1);

    const EventList schedule = parseEventSchedule(QJsonDocument(QJsonObject{{"eventlist", events}}));
    EXPECT_LT(schedule.size(), 1000);
    EXPECT_TRUE(std::ranges::is_sorted(schedule, {}, &TEventInformation::startDate));
    EXPECT_EQ(schedule.back().startDate, QDate(1970, 1, 1).addDays(Count - 1));
}

TEST(News, AreAskedForAgainOnceTheServiceIsBack)
{
    int requests = 0;
    QByteArray answer = "no JSON";
    localworld::THttpServer service([&](const auto&) { return ++requests, answer; });
    TNewsRequestUploader uploader(service.url("/"), std::make_shared<TNewsStorage>(),
                                  std::make_shared<velmo::shared::TJsonDocumentHttpPostSender>());
    const auto requestsForFiveQueries = [&] {
        requests = 0;
        for (int query = 0; query < 5; ++query) {
            uploader.sendQuery({.count = 4});
            EXPECT_TRUE(eventually([&] { return !uploader.isWaiting(); }));
        }
        return requests;
    };
    EXPECT_EQ(requestsForFiveQueries(), 5);
    answer = "{}";
    EXPECT_EQ(requestsForFiveQueries(), 3) << "a page that never comes is given up";
}

TEST(News, AreForgottenWhenTheServiceHasEditedThem)
{
    TNewsStorage storage;
    storage.applyNewsDataFromServer(page(1, {entry(7, 0), entry(6, 1)}, 2));
    storage.applyNewsDataFromServer(page(1, {entry(5, 2)}, 2));
    EXPECT_EQ(storage.entriesOfCategoryInRange(ENewsCategory::GameContents, 1, 5).size(), 2);
    storage.applyNewsDataFromServer(page(2, {entry(8, 0)}, 3));
    EXPECT_EQ(storage.getEntries().size(), 1);
    EXPECT_EQ(storage.categoryCount(ENewsCategory::GameContents), 3);
}

TEST(News, StayReadUntilTheyArePublishedAnew)
{
    TNewsStorage storage;
    storage.applyNewsDataFromServer(page(1, {entry(7, 0)}, 1));
    EXPECT_FALSE(storage.isKnownAsRead(entry(7, 0)));
    storage.markAllRead();
    EXPECT_TRUE(storage.isKnownAsRead(entry(7, 0)));
    EXPECT_FALSE(storage.isKnownAsRead(entry(7, 0, "2026-12-24T00:00:00Z")));
    EXPECT_FALSE(storage.isKnownAsRead(entry(9, 0)));
}

TEST(News, StayReadWhenTwoClientsClose)
{
    const TInstallation installation;
    const auto closeClient = [&](const TNewsStorage& storage) {
        TNewsDiskIO(installation.files).saveNewsDataAsync(storage.snapshot());
    };
    const auto startClient = [&](TNewsStorage& storage) {
        TNewsDiskIO disk(installation.files);
        QObject::connect(&disk, &TNewsDiskIO::loadingNewsDataSucceeded, &storage, &TNewsStorage::applyNewsDataFromDisk);
        disk.loadNewsDataAsync();
        disk.waitForDone();
        QCoreApplication::sendPostedEvents();
    };

    TNewsStorage reader, other, hasty, next;
    reader.applyNewsDataFromServer(page(1, {entry(7, 0), entry(8, 1)}, 2));
    reader.markAllRead();
    other.applyNewsDataFromServer(page(1, {entry(7, 0)}, 2));
    closeClient(reader);
    closeClient(other);
    closeClient(hasty); // before it has read the file
    startClient(next);
    EXPECT_TRUE(next.isKnownAsRead(entry(8, 1)));

    other.applyNewsDataFromServer(page(2, {entry(9, 0)}, 3));
    closeClient(other);
    closeClient(reader);
    TNewsStorage last;
    startClient(last);
    EXPECT_EQ(last.getEditMark(), 2);
    EXPECT_EQ(last.snapshot().idOfNewestReadEntry, 8);
    EXPECT_TRUE(last.getEntries().contains(9));
}

TEST(News, AreCachedUnlessTheFileIsBroken)
{
    const TInstallation installation;
    const auto& files = installation.files;
    TNewsDiskIO disk(files);
    std::vector<TNewsData> loaded;
    QObject::connect(&disk, &TNewsDiskIO::loadingNewsDataSucceeded, [&](const auto& data) { loaded.push_back(data); });
    const auto load = [&] {
        disk.loadNewsDataAsync();
        disk.waitForDone();
        QCoreApplication::sendPostedEvents();
    };

    load();
    EXPECT_TRUE(loaded.at(0).news.empty());
    disk.saveNewsDataAsync(page(4, {entry(4000000000u, 0)}, 1));
    load();
    EXPECT_EQ(loaded.at(1).news.at(0).id, 4000000000u);
    EXPECT_EQ(loaded[1].categoryCounts, (std::map<ENewsCategory, int>{{ENewsCategory::GameContents, 1}}));

    const QStringList written = files->cacheFolder().entryList(QDir::Files);
    ASSERT_EQ(written.size(), 1);
    QFile cache(files->cacheFolder().filePath(written[0]));
    ASSERT_TRUE(cache.resize(cache.size() / 2));
    load();
    EXPECT_TRUE(loaded.size() == 2 || loaded.back().news.empty()) << "half a file is no news";
}

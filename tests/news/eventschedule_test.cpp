#include "config/installation.h"
#include "eventually.h"
#include "manualclock.h"
#include "news/eventschedulepreview.h"
#include "news/eventsuploader.h"
#include "web/httpserver.h"

#include <gtest/gtest.h>
#include <QJsonArray>
#include <QJsonObject>
#include <QTest>

using namespace velmo::news;

namespace {

/// In January the server is one hour ahead.
QDateTime serverTime(int day, int hour, int minute = 0)
{
    return {QDate(2026, 1, day), QTime(hour, minute), Qt::OffsetFromUTC, 3600};
}

QJsonObject eventObject(const char* name)
{
    return {{"startdate", serverTime(6, 0, 30).toSecsSinceEpoch()},
            {"enddate", -5},
            {"name", name},
            {"description", "d"},
            {"colorlight", "#ff0000"},
            {"colordark", "nonsense"},
            {"displaypriority", -1},
            {"isseasonal", false}};
}

TEventInformation event(const char* name, int firstDay, int lastDay, int priority = 0)
{
    return {QDate(2026, 1, firstDay), QDate(2026, 1, lastDay), name, "about it", {}, {}, priority};
}

std::string names(const EventList& events)
{
    QStringList all;
    for (const TEventInformation& each : events)
        all += each.name;
    return all.join(' ').toStdString();
}

}

TEST(EventSchedule, TakesCompleteEventsInServerTime)
{
    QJsonObject nameless = eventObject("b");
    nameless.remove("description");
    QJsonObject mistyped = eventObject("c");
    mistyped["isseasonal"] = 1;
    const EventList events = parseEventSchedule(QJsonDocument(
        QJsonObject{{"eventlist", QJsonArray{eventObject("a"), nameless, 7, mistyped, eventObject("d")}}}));

    ASSERT_EQ(names(events), "a d");
    EXPECT_EQ(events[0].startDate, QDate(2026, 1, 6));
    EXPECT_EQ(events[0].endDate, QDate(1970, 1, 1));
    EXPECT_EQ(events[0].colorLight, QColor(Qt::red));
    EXPECT_EQ(events[0].displayPriority, 0);
}

TEST(EventSchedule, CutsTextsThatFillTheMemory)
{
    QJsonObject endless = eventObject("a");
    endless["name"] = endless["description"] = QString(1'000'000, 'a');
    const EventList events = parseEventSchedule(QJsonDocument(QJsonObject{{"eventlist", QJsonArray{endless}}}));
    EXPECT_LT(eventsTooltip(events).size(), 5000);
    EXPECT_GT(events.at(0).description.size(), 1000);
    EXPECT_LT(eventsTooltip(EventList(300, events.at(0))).size(), 30'000);
}

TEST(EventSchedule, TooltipsShowMarkupOfTheServiceAsText)
{
    EXPECT_EQ(eventsTooltip({event("<b>%2", 1, 2), event("B", 1, 2)}),
              "<u>&lt;b&gt;%2:</u><br>\nabout it<br><br>\n<u>B:</u><br>\nabout it");
}

TEST(EventSchedulePreview, TurnsOverAtTheServerSave)
{
    TEventInformation season = event("season", 1, 30);
    season.isSeasonal = true;
    const EventList schedule{season,
                             event("ends", 3, 10, 2),
                             event("long", 4, 20, 1),
                             event("starts", 10, 12, 1),
                             event("soon", 11, 12),
                             event("also", 11, 13),
                             event("far", 12, 13)};

    const TEventSchedulePreview before(schedule, serverTime(10, 9, 59));
    EXPECT_EQ(names(before.current.events), "long ends");
    EXPECT_EQ(names(before.upcoming.events), "starts");
    EXPECT_FALSE(before.newEventToday);
    EXPECT_TRUE(before.current.seasonalTooltip.contains("season"));
    EXPECT_FALSE(before.current.tooltip.contains("season"));

    const TEventSchedulePreview after(schedule, serverTime(10, 10));
    EXPECT_EQ(names(after.current.events), "long starts");
    EXPECT_EQ(names(after.upcoming.events), "also soon");
    EXPECT_TRUE(after.newEventToday);
}

TEST(EventsUploader, AsksOnlyWhileTheStoredScheduleIsOlderThanTodaysServerSave)
{
    int requests = 0;
    QByteArray answer = QJsonDocument(QJsonObject{{"eventlist", QJsonArray{eventObject("fair")}}}).toJson();
    localworld::THttpServer service([&](const auto&) { return ++requests, answer; });
    const TInstallation installation;
    const auto clock = std::make_shared<TManualClock>();
    TEventsUploader uploader(service.url("/"), std::make_shared<velmo::shared::TJsonDocumentHttpPostSender>(),
                             installation.files, clock);
    std::optional<std::string> announced;
    QObject::connect(&uploader, &TEventsUploader::updated, [&](const EventList& events) { announced = names(events); });

    const auto requestsAfterUpdateAt = [&](const QDateTime& time) {
        clock->milliseconds = time.toMSecsSinceEpoch();
        announced.reset();
        uploader.requestUpdate();
        EXPECT_TRUE(eventually([&] { return announced.has_value(); }));
        EXPECT_EQ(announced, "fair");
        return requests;
    };
    EXPECT_EQ(requestsAfterUpdateAt(serverTime(10, 9)), 1);
    EXPECT_EQ(requestsAfterUpdateAt(serverTime(10, 10, 1)), 2);
    EXPECT_EQ(requestsAfterUpdateAt(serverTime(10, 23)), 2);
    answer = "no JSON";
    EXPECT_EQ(requestsAfterUpdateAt(serverTime(11, 11)), 3);
}
